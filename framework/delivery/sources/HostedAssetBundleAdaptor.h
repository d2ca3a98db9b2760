#pragma once
// Bundles from the makers' own host, which a configuration service names.
#include "framework/delivery/sources/HostedAssetBundleHostProvider.h"
#include "framework/delivery/sources/WebAssetBundleAdaptor.h"

namespace MirelCore {

class HostedAssetBundleAdaptor : public WebAssetBundleAdaptor {
 public:
  HostedAssetBundleAdaptor(const AssetBundleMetadata& metadata, bool downloadOnly)
      : WebAssetBundleAdaptor(metadata, downloadOnly, "HAB", "HostedAssetBundleAdaptor") {
    Start(Work());
  }
  AssetBundleAdaptorType AdaptorType() const override { return AssetBundleAdaptorType::HostedAssetBundle; }

  // All hosted bundles share one look-up until its answer expires.
  static std::shared_ptr<HostedAssetBundleHostProvider> GetHostProvider(engine::Component& runner);

 private:
  engine::Routine FindBaseUrl() override;
};

}  // namespace MirelCore
