#include "framework/delivery/sources/WebAssetBundleAdaptor.h"

#include "engine/content/Bundle.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/net/WebRequest.h"
#include "framework/delivery/bundles/AssetBundleCache.h"

using namespace engine;

namespace MirelCore {

std::string MissingIn(const AssetBundleMetadata& metadata) {
  if (metadata.Name.empty()) return "Missing asset bundle name";
  const bool isComplete = !metadata.Hash.Empty() && metadata.Crc != 0 && !metadata.Sha256.empty();
  return isComplete ? "" : "Missing asset bundle hash or crc";
}

std::string WebAssetBundleAdaptor::CombineUrl(std::initializer_list<std::string> parts) {
  std::string url;
  for (const std::string& part : parts) {
    if (part.empty()) continue;
    if (url.empty())
      url = part;
    else
      url = url.substr(0, url.find_last_not_of('/') + 1) + "/" +
            part.substr(std::min(part.find_first_not_of('/'), part.size()));
  }
  return url;
}

void WebAssetBundleAdaptor::FailAs(const std::string& error, float progress) {
  Fail(Format("[{0}] {1}", m_ShortName, error), progress);
}

Routine WebAssetBundleAdaptor::Work() {
  if (std::string missing = MissingIn(m_Metadata); !missing.empty()) {
    FailAs(missing, 0);
    co_return;
  }
  m_IsCached = AssetBundleCache::IsAssetBundleCached(m_Metadata.Name, m_Metadata.VersionHash);
  if (!m_IsCached) co_await Download();
  if (!m_KeepWaiting) co_return;
  if (m_DownloadOnly) {
    Log::Info(Format("[{0}] Bundle loading skipped : {1}", m_LongName, m_Metadata.Name));
  } else {
    co_await OpenCached();
    if (!m_AssetBundle && m_IsCached) {  // it is damaged, or another one
      AssetBundleCache::Remove(m_Metadata.Name);
      m_IsCached = false;
      co_await Download();
      if (!m_KeepWaiting) co_return;
      co_await OpenCached();
    }
    if (!m_AssetBundle) {
      AssetBundleCache::Remove(m_Metadata.Name);
      Log::Info(Format("[{0}] Asset Bundle cannot be loaded.", m_LongName));
      FailAs("Asset Bundle cannot be loaded");
      co_return;
    }
  }
  if (!AssetBundleCache::RemoveOtherVersions(m_Metadata.Name, m_Metadata.VersionHash))
    Log::Warning(Format("[{0}] Failed to clear cache for asset bundle name = {1}, hash = {2}", m_LongName,
                        m_Metadata.Name, m_Metadata.VersionHash.ToText()));
  Finish();
}

// What lies there may be whole, but not what it should be.
Routine WebAssetBundleAdaptor::OpenCached() {
  co_await Open(AssetBundleCache::PathOf(m_Metadata.Name, m_Metadata.VersionHash));
  if (m_AssetBundle && m_AssetBundle->Hash() != m_Metadata.Hash) m_AssetBundle = nullptr;
}

Routine WebAssetBundleAdaptor::Download() {
  co_await FindBaseUrl();
  if (m_BaseUrl.empty()) {
    FailAs("There is no address to fetch asset bundles from");
    co_return;
  }
  std::string url = CombineUrl({m_BaseUrl, m_Metadata.Path, m_Metadata.Name});
  if (!WebRequest::IsSecure(url)) {
    FailAs("Asset bundles come by https only");
    co_return;
  }
  Log::Info(Format("[{0}] PlexaWebRequest for url {1}", m_LongName, url));
  m_WebRequest = AssetBundleCache::Fetch(m_Metadata, url);
  while (m_WebRequest->KeepWaiting()) {
    m_Progress = m_WebRequest->Progress();
    co_await NextFrame();
  }
  if (!m_WebRequest->Succeeded()) FailAs(m_WebRequest->Error());
  m_WebRequest = nullptr;
}

}  // namespace MirelCore
