#include "framework/delivery/sources/HostedAssetBundleOrCloudContentDeliveryAdaptor.h"

#include "framework/delivery/bundles/AssetBundleCache.h"
#include "framework/delivery/sources/CloudContentDeliveryAdaptor.h"
#include "framework/delivery/sources/DownloadRegionService.h"
#include "framework/delivery/sources/HostedAssetBundleAdaptor.h"

using namespace engine;
using MirelCore::DownloadRegion::DownloadRegionOperation;
using MirelCore::DownloadRegion::DownloadRegionService;

namespace MirelCore {

Routine HostedAssetBundleOrCloudContentDeliveryAdaptor::Work() {
  if (std::string missing = MissingIn(m_Metadata); !missing.empty()) {
    Fail("[HABorCCD] " + missing, 0);
    co_return;
  }
  m_IsCached = AssetBundleCache::IsAssetBundleCached(m_Metadata.Name, m_Metadata.VersionHash);
  bool hosted = m_IsCached;  // nothing has to come from anywhere
  if (!hosted) {
    std::shared_ptr<DownloadRegionOperation> region =
        DownloadRegionService::Instance()->DownloadRegionOperation();
    co_await region;
    hosted = region->Result() == DownloadRegionOperation::DownloadRegion::NotRestricted;
  }
  if (hosted)
    m_Chosen = std::make_unique<HostedAssetBundleAdaptor>(m_Metadata, m_DownloadOnly);
  else
    m_Chosen = std::make_unique<CloudContentDeliveryAdaptor>(m_Metadata, m_DownloadOnly);
  m_AdaptorType = m_Chosen->AdaptorType();
  while (m_Chosen->KeepWaiting()) {
    m_Progress = m_Chosen->Progress();
    co_await NextFrame();
  }
  m_AssetBundle = m_Chosen->AssetBundle();
  m_Error = m_Chosen->Error();
  m_Progress = m_Chosen->Progress();
  m_KeepWaiting = false;
  m_OnComplete(*this);
}

}  // namespace MirelCore
