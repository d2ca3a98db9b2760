/*
 * Connects the adaptor to the store's settings: after Init, each request for options looks them up
 * anew for the active environment and variant.
 */
#include "framework/delivery/sources/CloudContentDeliveryPrefs.h"

#include "framework/delivery/platform/PlatformSettings.h"

namespace MirelBuild {

void CloudContentDeliveryPrefs::Init() {
  MirelCore::CloudContentDeliveryOptionsUtil::GetCurrentOptionFunc = &GetCurrentOptions;
}

engine::Ref<MirelCore::CloudContentDeliveryOptions> CloudContentDeliveryPrefs::GetCurrentOptions() {
  return MirelPlatform::PlatformUtil::GetSettings<MirelCore::CloudContentDeliveryOptions>();
}

}  // namespace MirelBuild
