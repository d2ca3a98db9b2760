/*
 * Turns a list of bundle names into refresh, download and removal operations, and holds references
 * to the bundles. A download takes the names in order, waits for each reference in turn and stops
 * at the first error, which KindOf sorts into the kinds the downloader acts on. The operation and
 * the downloadable hold references separately, so bundles can pass from one to the other without
 * their count reaching zero.
 */
#include "framework/delivery/downloads/AssetBundleDownloadable.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "framework/delivery/bundles/AssetBundleCache.h"
#include "framework/delivery/bundles/AssetBundleMap.h"
#include "framework/delivery/bundles/RefreshAssetBundlesOperation.h"
#include "framework/delivery/downloads/Downloader.h"
#include "framework/delivery/sources/LowDiskSpaceAssetBundleAdaptor.h"

using namespace engine;
using namespace MirelCore;
using Names = std::vector<std::string>;

namespace MirelContentDownloader {

namespace {

// The order matters: a full disk is told first, and after that any error counts as a lost
// connection while the network is unreachable. With downloads set to WiFi only, a failure on a
// carrier network gives LostWifi, and the downloader queues the item again.
DownloadError KindOf(const std::string& error) {
  if (error == LowDiskSpaceAssetBundleAdaptor::LowDiskSpaceError) return DownloadError::RunOutOfDiskSpace;
  if (error == AssetBundleAdaptorError::NoInternet || !DownloaderAdaptor::IsNetworkReachable())
    return DownloaderAdaptor::IsDownloadViaWiFiOnly() ? DownloadError::LostWifi : DownloadError::LostInternet;
  return DownloadError::UnknownError;
}

class BundlesDownload : public IDownloadOperation {
 public:
  BundlesDownload(Component& component, const Names& names) : m_Count(names.size()) {
    Run(component, Download(names));
  }
  ~BundlesDownload() override { GiveBack(); }
  void Dispose() override {
    IDownloadOperation::Dispose();
    GiveBack();
  }
  // Finished bundles count whole, the current one by its own share. With 4 bundles and the second
  // at 0.5, that is 1/4 + 0.5/4 = 0.375. A failed bundle's -1 is clamped to 0, and the empty check
  // keeps a count of zero from being divided by.
  float Progress() const override {
    if (IsDone() || m_AssetBundles.empty()) return 0;
    auto count = static_cast<float>(m_Count);
    return static_cast<float>(m_AssetBundles.size() - 1) / count +
           Clamp01(m_AssetBundles.back()->Progress() / count);
  }
  MirelContentDownloader::DownloadError DownloadError() const override { return m_Error; }
  DownloadErrorInfo ErrorInfo() const override { return m_Info; }

 private:
  // Takes the names by value: the routine goes on after the constructor's argument may be gone.
  Routine Download(Names names) {
    for (const std::string& name : names) {
      Log::Info("AssetBundleDownloader-> Finding or creating reference to asset bundle: " + name,
                DownloaderAdaptor::DebugContext());
      auto bundle = AssetBundleReference::FindOrCreateReference(name, BundleUse::Download);
      // Without this hold the reference could be disposed once its load ends, and its error
      // cleared before it is read below.
      bundle->Retain();
      m_AssetBundles.push_back(bundle);
      co_await bundle;
      Log::Info("AssetBundleDownloader-> Completed finding or creating reference to asset bundle: " + name,
                DownloaderAdaptor::DebugContext());
      if (bundle->Error().empty()) continue;
      Log::Error(bundle->Error(), DownloaderAdaptor::DebugContext());
      m_Error = KindOf(bundle->Error());
      m_Info = {NameOf(m_Error), name, NameOf(bundle->ErrorAdaptorType()), bundle->Error()};
      break;
    }
    Complete();
  }
  // Also after it has ended: a bundle that failed is then dropped, and the next try downloads again.
  void GiveBack() {
    // The list is emptied first, so Dispose followed by the destructor releases each reference
    // once.
    for (const auto& bundle : std::exchange(m_AssetBundles, {})) bundle->Release();
  }

  size_t m_Count;
  std::vector<AssetBundleReference::Pointer> m_AssetBundles;
  MirelContentDownloader::DownloadError m_Error = MirelContentDownloader::DownloadError::None;
  DownloadErrorInfo m_Info;
};

class BundlesRefresh : public IRefreshOperation {
 public:
  BundlesRefresh(Component& component, const Names& names) { Run(component, Refresh(&component, names)); }

 private:
  Routine Refresh(Component* component, Names names) {
    auto refresh = RefreshAssetBundlesOperation::Start(component, names);
    co_await refresh;
    IsRemovable = refresh->HasRemovableAssetBundles();
    // The state is checked too, because a refresh that ended in an error also has nothing to
    // download.
    IsDownloaded =
        refresh->AssetBundleOperationState() == RefreshAssetBundlesOperation::OperationState::Complete &&
        !refresh->HasAssetBundlesToDownload();
    Complete();
  }
};

class BundlesRemoval : public Operation {
 public:
  BundlesRemoval(Component& component, const Names& names) { Run(component, Remove(names)); }

 private:
  Routine Remove(Names names) {
    for (const std::string& name : names) {
      Log::Info("AssetBundleDownloader-> Removing asset bundle: " + name, DownloaderAdaptor::DebugContext());
      AssetBundleCache::Remove(name);
      co_await NextFrame();
    }
    Complete();
  }
};

}  // namespace

// Names already held are skipped, so repeated calls and duplicate names add no second hold. A
// failed reference still held counts as well, so Release must come first to get a new one.
void AssetBundleDownloadable::Retain() {
  for (const std::string& name : m_AssetBundleNames) {
    bool held = std::any_of(m_AssetBundles.begin(), m_AssetBundles.end(),
                            [&](const auto& bundle) { return bundle->AssetBundleName() == name; });
    if (held) continue;
    m_AssetBundles.push_back(AssetBundleReference::FindOrCreateReference(name, BundleUse::Download));
    m_AssetBundles.back()->Retain();
  }
}

void AssetBundleDownloadable::Release() {
  for (const auto& bundle : std::exchange(m_AssetBundles, {})) bundle->Release();
}

std::shared_ptr<IRefreshOperation> AssetBundleDownloadable::CreateRefreshOperation(Component& component) {
  return std::make_shared<BundlesRefresh>(component, m_AssetBundleNames);
}
std::shared_ptr<IDownloadOperation> AssetBundleDownloadable::CreateDownloadOperation(Component& component) {
  return std::make_shared<BundlesDownload>(component, m_AssetBundleNames);
}
std::shared_ptr<Operation> AssetBundleDownloadable::CreateRemoveOperation(Component& component) {
  return std::make_shared<BundlesRemoval>(component, m_AssetBundleNames);
}

// Unknown sizes (-1) count as 0, and the sum is rounded up, not each bundle. 1.5 MB plus an
// unknown size gives (1572864 + 1048575) / 1048576 = 2; no bytes at all give 0.
int AssetBundleDownloadable::GetDownloadSize() const {
  int64_t bytes = 0;
  for (const std::string& name : m_AssetBundleNames)
    bytes += std::max<int64_t>(0, AssetBundleMap::Instance().GetFileSize(name));
  constexpr int64_t kMegabyte = 1024 * 1024;
  return static_cast<int>((bytes + kMegabyte - 1) / kMegabyte);
}

}  // namespace MirelContentDownloader
