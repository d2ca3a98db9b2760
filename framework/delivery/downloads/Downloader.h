#pragma once
// Fetches play modules ahead of use: one at a time, from a queue that outlives a lost connection.
#include <deque>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "framework/base/objects/Singleton.h"
#include "framework/delivery/downloads/DownloadItem.h"

namespace MirelContentDownloader {

// The app's side of the downloader; set before it is used. Without it downloads are never limited to Wi-Fi.
struct DownloaderAdaptor {
  static inline engine::Delegate<bool()> DownloadViaWiFiOnly;
  static bool IsDownloadViaWiFiOnly() { return DownloadViaWiFiOnly && DownloadViaWiFiOnly(); }
  static inline engine::Delegate<engine::Object*()>
      DebugContext;  // whose lines the downloads' are in the log
  static bool IsNetworkReachable();
  static bool IsDiskSpaceInsufficient();
};

class Downloader : public MirelCore::Singleton<Downloader> {
 public:
  static constexpr const char* kObjectName = "Downloader";

  engine::Event<DownloadError, const DownloadErrorInfo&, DownloadItem*> OnDownloaderDownloadError;
  engine::Event<DownloadItem*> OnDownloaderDownloadCancel, OnDownloaderDownloadStart;
  engine::Event<DownloadItem*, bool> OnDownloaderDownloadFinish;  // whether it succeeded

  // The item that is registered under the identifier, if there is one already.
  DownloadItem& CreateDownloadItem(std::unique_ptr<IDownloadable> downloadable);
  DownloadItem* GetDownloadItem(const std::string& identifier) const;  // none when there is none
  std::vector<DownloadItem*> GetAllDownloadItems() const;
  void RefreshAllAfterDelay(float seconds);

  void RequestDownload(DownloadItem& item);
  void CancelDownload(DownloadItem& item, bool forceReset);
  void RequestRefresh(DownloadItem& item);
  void CancelRefresh(DownloadItem& item);
  void RequestRemoval(DownloadItem& item, float delay);

  void OnStart() override { StartRoutine(Run()); }

 private:
  engine::Routine Run();
  engine::Routine WaitForConnection();
  engine::Routine Download(DownloadItem* item);
  engine::Routine Refresh(DownloadItem* item);
  engine::Routine Remove(DownloadItem* item, float delay);
  engine::Routine RefreshAll(float seconds);

  std::vector<std::unique_ptr<DownloadItem>> m_DownloadItems;
  std::deque<DownloadItem*> m_DownloadQueue;
  DownloadError m_DownloadError = DownloadError::None;
  engine::Routine m_RefreshAllDownloadItemsRoutine;
};

}  // namespace MirelContentDownloader
