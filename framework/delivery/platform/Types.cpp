/*
 * Registers the component and asset classes of the platform settings with the engine, derived
 * product infos as well as their base.
 */
#include "engine/core/Type.h"
#include "framework/delivery/platform/PlatformSettings.h"
#include "framework/delivery/platform/ProductInfo.h"

using engine::Types;

namespace MirelPlatform {

TYPES {
  Types::Add<PlatformVariant, PlatformVariantManager, PlatformSettingsPrefab, PlatformSettingsMultiplexer,
             PlexaConnectOptions, ProductInfo, AndroidProductInfo, GooglePlayProductInfo>();
}

}  // namespace MirelPlatform
