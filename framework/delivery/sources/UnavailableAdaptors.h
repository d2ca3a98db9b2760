#pragma once
// Deliveries of other platforms. Here there are neither store packs nor on-demand resources: nothing is ever
// downloaded.
#include <stdexcept>

#include "framework/delivery/sources/WorkingAssetBundleAdaptor.h"

namespace MirelCore {

class PlayAssetDeliveryAdaptor : public WorkingAssetBundleAdaptor {
 public:
  PlayAssetDeliveryAdaptor(const std::string& name, bool downloadOnly)
      : WorkingAssetBundleAdaptor(name, downloadOnly) {
    m_IsCached = false;
    if (name.empty())
      Fail("[PlayAssetDelivery] Missing asset bundle name");
    else
      Fail("[PlayAssetDelivery] There are no store asset packs on the current platform: " + name);
  }
  AssetBundleAdaptorType AdaptorType() const override { return AssetBundleAdaptorType::PlayAssetDelivery; }
};

class OnDemandResourcesAdaptor : public WorkingAssetBundleAdaptor {
 public:
  OnDemandResourcesAdaptor(const std::string& name, bool downloadOnly)
      : WorkingAssetBundleAdaptor(name, downloadOnly) {
    if (name.empty()) throw std::invalid_argument("assetBundleName");
    Fail("OnDemandResources is not available on the current platform: Android");
  }
  AssetBundleAdaptorType AdaptorType() const override { return AssetBundleAdaptorType::OnDemandResources; }
};

}  // namespace MirelCore
