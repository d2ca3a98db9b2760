#pragma once
// Chooses by the device's region between the makers' own host and the content-delivery service.
#include "framework/delivery/bundles/AssetBundleMap.h"
#include "framework/delivery/sources/WorkingAssetBundleAdaptor.h"

namespace MirelCore {

class HostedAssetBundleOrCloudContentDeliveryAdaptor : public WorkingAssetBundleAdaptor {
 public:
  using Callback = engine::Delegate<void(const IAssetBundleAdaptor&)>;
  HostedAssetBundleOrCloudContentDeliveryAdaptor(const AssetBundleMetadata& metadata, bool downloadOnly,
                                                 Callback onComplete)
      : WorkingAssetBundleAdaptor(metadata.Name, downloadOnly),
        m_Metadata(metadata),
        m_OnComplete(std::move(onComplete)) {
    Start(Work());
  }
  AssetBundleAdaptorType AdaptorType() const override { return m_AdaptorType; }  // Unknown until it is chosen

 private:
  engine::Routine Work();
  AssetBundleMetadata m_Metadata;
  Callback m_OnComplete;
  AssetBundleAdaptorType m_AdaptorType = AssetBundleAdaptorType::Unknown;
  std::unique_ptr<IAssetBundleAdaptor> m_Chosen;
};

}  // namespace MirelCore
