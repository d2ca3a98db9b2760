/*
 * Keeps the state and error of one downloadable and passes requests on to the downloader, which
 * changes them through SetState and SetError. Requests do nothing when the downloader reference is
 * empty.
 */
#include "framework/delivery/downloads/DownloadItem.h"

#include "framework/delivery/downloads/Downloader.h"

namespace MirelContentDownloader {

DownloadItem::DownloadItem(Downloader& downloader, std::unique_ptr<IDownloadable> downloadable)
    : m_Downloader(&downloader), m_Downloadable(std::move(downloadable)) {}

// With no operation at hand only the state counts: 1 when complete, otherwise 0, also while
// queued.
float DownloadItem::DownloadProgress() const {
  if (m_DownloadOperation) return m_DownloadOperation->Progress();
  return m_State == DownloadState::Complete ? 1 : 0;
}

void DownloadItem::SetState(DownloadState state) {
  if (std::exchange(m_State, state) != state) OnDownloadStateChange(this);
}
// The same error twice running fires one event, unless ClearError or a None comes between; None
// itself is silent.
void DownloadItem::SetError(DownloadError error) {
  if (std::exchange(m_Error, error) != error && error != DownloadError::None) OnError(this);
}

void DownloadItem::RequestDownload(const std::string& context) {
  m_DownloadContext = context;
  if (m_Downloader) m_Downloader->RequestDownload(*this);
}
void DownloadItem::CancelDownload(bool forceReset) {
  if (m_Downloader) m_Downloader->CancelDownload(*this, forceReset);
}
void DownloadItem::RequestRefresh() {
  if (m_Downloader) m_Downloader->RequestRefresh(*this);
}
void DownloadItem::CancelRefresh() {
  if (m_Downloader) m_Downloader->CancelRefresh(*this);
}
void DownloadItem::RemoveDownload(float delay) {
  if (m_Downloader) m_Downloader->RequestRemoval(*this, delay);
}

}  // namespace MirelContentDownloader
