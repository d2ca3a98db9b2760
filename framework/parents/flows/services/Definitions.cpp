/*
 * Asks the platform's settings for the store's options and for the product's short identifier,
 * anew on each call.
 */
#include "framework/parents/flows/services/Definitions.h"

#include "framework/delivery/platform/PlatformSettings.h"
#include "framework/delivery/platform/ProductInfo.h"

using namespace engine;
using MirelPlatform::PlatformUtil;

namespace MirelStore {

Ref<MirelStoreOptions> MirelStoreOptionsUtil::GetCurrentOptions() {
  return PlatformUtil::GetSettings<MirelStoreOptions>();
}

std::string MirelStoreOptionsUtil::ShortIdentifier() {
  Ref<MirelPlatform::ProductInfo> info = PlatformUtil::GetSettings<MirelPlatform::ProductInfo>();
  // Without product info the result is an empty text, not an error.
  return info ? info->ShortIdentifier : std::string();
}

}  // namespace MirelStore
