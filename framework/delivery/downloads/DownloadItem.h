#pragma once
// One thing that can be downloaded, as the menu and the parents' list see it.
#include <memory>
#include <string>

#include "engine/core/Event.h"
#include "framework/delivery/downloads/Downloadable.h"

namespace MirelContentDownloader {

class Downloader;

class DownloadItem {
 public:
  DownloadItem(Downloader& downloader, std::unique_ptr<IDownloadable> downloadable);

  engine::Event<DownloadItem*> OnRefreshStateChange;   // a refresh has ended, or can't begin now
  engine::Event<DownloadItem*> OnDownloadStateChange;  // State has changed
  engine::Event<DownloadItem*> OnError;

  IDownloadable& Downloadable() const { return *m_Downloadable; }
  std::string Identifier() const { return m_Downloadable->Identifier(); }
  DownloadState State() const { return m_State; }
  DownloadError Error() const { return m_Error; }  // stays until ClearError
  void ClearError() { m_Error = DownloadError::None; }
  bool IsRemovable() const { return m_IsRemovable; }
  float DownloadProgress() const;

  void RequestDownload(const std::string& downloadContext = {});
  void CancelDownload(bool forceReset);  // a complete one only when forced
  void RequestRefresh();
  void CancelRefresh();
  void RemoveDownload(float delay);

 private:
  friend class Downloader;
  void SetState(DownloadState state);
  void SetError(DownloadError error);

  engine::Ref<Downloader> m_Downloader;
  std::unique_ptr<IDownloadable> m_Downloadable;
  DownloadState m_State = DownloadState::Unknown;
  DownloadError m_Error = DownloadError::None;
  bool m_IsRemovable = false;
  std::string m_DownloadContext;
  std::shared_ptr<IRefreshOperation> m_RefreshOperation;
  std::shared_ptr<IDownloadOperation> m_DownloadOperation;
  std::shared_ptr<Operation> m_RemoveOperation;
};

}  // namespace MirelContentDownloader
