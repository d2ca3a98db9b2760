/*
 * Connects the delivery options to the platform settings: once Init has run, whoever calls
 * GetCurrentOptionFunc gets the options that GetSettings returns at that moment.
 */
#include "framework/mirelbuild/assetbundles/CloudContentDeliveryPrefs.h"

#include "framework/mirelplatform/PlatformSettings.h"

namespace MirelBuild {

void CloudContentDeliveryPrefs::Init() {
  MirelCore::CloudContentDeliveryOptionsUtil::GetCurrentOptionFunc = &GetCurrentOptions;
}

engine::Ref<MirelCore::CloudContentDeliveryOptions> CloudContentDeliveryPrefs::GetCurrentOptions() {
  return MirelPlatform::PlatformUtil::GetSettings<MirelCore::CloudContentDeliveryOptions>();
}

}  // namespace MirelBuild
