#include "engine/core/Type.h"
#include "framework/delivery/platform/PlatformSettings.h"
#include "framework/delivery/platform/ProductInfo.h"

using engine::Types;

TYPES {
  Types::Add<MirelPlatform::PlatformVariant>("MirelPlatform.PlatformVariant");
  Types::Add<MirelPlatform::PlatformVariantManager>("MirelPlatform.PlatformVariantManager");
  Types::Add<MirelPlatform::PlatformSettingsPrefab>("MirelPlatform.PlatformSettingsPrefab");
  Types::Add<MirelPlatform::PlatformSettingsMultiplexer>("MirelPlatform.PlatformSettingsMultiplexer");
  Types::Add<MirelPlatform::PlexaConnectOptions>("MirelPlatform.PlexaConnectOptions");
  Types::Add<MirelPlatform::ProductInfo>("MirelPlatform.ProductInfo");
  Types::Add<MirelPlatform::AndroidProductInfo>("MirelPlatform.AndroidProductInfo");
  Types::Add<MirelPlatform::GooglePlayProductInfo>("MirelPlatform.GooglePlayProductInfo");
}
