#include "framework/delivery/sources/HostedAssetBundleAdaptor.h"

#include "framework/delivery/bundles/AssetBundleReference.h"

using namespace engine;

namespace MirelCore {

std::shared_ptr<HostedAssetBundleHostProvider> HostedAssetBundleAdaptor::GetHostProvider(Component& runner) {
  static std::shared_ptr<HostedAssetBundleHostProvider> shared;
  if (!shared || shared->HasExpiredData())
    shared = HostedAssetBundleHostProvider::Start(
        runner, HostedAssetBundleHostProvider::GetRequestUrl(
                    HostedAssetBundlePrefs_Generated::Instance()->HostProviderUrl()));
  return shared;
}

Routine HostedAssetBundleAdaptor::FindBaseUrl() {
  std::shared_ptr<HostedAssetBundleHostProvider> provider = GetHostProvider(*AssetBundleLoader::Instance());
  co_await provider;
  m_BaseUrl = provider->HostName();
  if (m_BaseUrl.empty()) m_BaseUrl = HostedAssetBundlePrefs_Generated::Instance()->DefaultHost();
}

}  // namespace MirelCore
