/*
 * Runs downloads one at a time from a queue, and refreshes and removes items in routines of their
 * own. RequestDownload queues an item, Run takes the first one, and Download waits for its
 * operation and settles state, error and events. Download tells Run of a failure through
 * m_DownloadError: a full disk empties the queue, a lost connection puts the item back in front,
 * and another error ends only that item. Cancelling disposes the operation, so the routines check
 * IsDisposed after their wait before they change the item.
 */
#include "framework/delivery/downloads/Downloader.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "framework/delivery/sources/LowDiskSpaceAssetBundleAdaptor.h"

using namespace engine;
using Error = MirelContentDownloader::DownloadError;
using ItemState = MirelContentDownloader::DownloadState;

namespace MirelContentDownloader {

static constexpr float kConnectionCheckDelay = 0.5f;

// A carrier network counts as unreachable when downloads are set to WiFi only.
bool DownloaderAdaptor::IsNetworkReachable() {
  Network network = Device::Network();
  return network != Network::kNone && !(network == Network::kCarrier && IsDownloadViaWiFiOnly());
}

bool DownloaderAdaptor::IsDiskSpaceInsufficient() {
  const auto& low = MirelCore::LowDiskSpaceAssetBundleAdaptor::IsDiskSpaceLow;
  return low && low();
}

static Error UnreachableError() {
  return DownloaderAdaptor::IsDownloadViaWiFiOnly() ? Error::NoWifi : Error::NoInternet;
}
static bool IsLost(Error error) { return error == Error::LostInternet || error == Error::LostWifi; }

// --- Items

DownloadItem& Downloader::CreateDownloadItem(std::unique_ptr<IDownloadable> downloadable) {
  // A known identifier gives back the existing item, and the downloadable passed in is destroyed
  // with the argument.
  if (DownloadItem* known = GetDownloadItem(downloadable->Identifier())) return *known;
  // Items are allocated one by one because the queue and the routines keep their addresses while
  // this list grows.
  m_DownloadItems.push_back(std::make_unique<DownloadItem>(*this, std::move(downloadable)));
  return *m_DownloadItems.back();
}

DownloadItem* Downloader::GetDownloadItem(const std::string& identifier) const {
  for (const auto& item : m_DownloadItems)
    if (item->Identifier() == identifier) return item.get();
  return nullptr;
}

std::vector<DownloadItem*> Downloader::GetAllDownloadItems() const {
  std::vector<DownloadItem*> items;
  for (const auto& item : m_DownloadItems) items.push_back(item.get());
  return items;
}

// --- Downloads

void Downloader::RequestDownload(DownloadItem& item) {
  // Only an Unknown item is taken, so one already queued or downloading doesn't enter the queue
  // twice.
  if (item.State() != ItemState::Unknown) return;
  if (DownloaderAdaptor::IsDiskSpaceInsufficient()) return item.SetError(Error::InsufficientDiskSpace);
  if (!DownloaderAdaptor::IsNetworkReachable()) return item.SetError(UnreachableError());
  m_DownloadQueue.push_back(&item);
  item.SetState(ItemState::Queued);
}

void Downloader::CancelDownload(DownloadItem& item, bool forceReset) {
  if (item.State() == ItemState::Complete && !forceReset) return;
  bool wasDownloading = item.State() == ItemState::Downloading;
  if (item.m_DownloadOperation) item.m_DownloadOperation->Dispose();
  item.m_DownloadOperation.reset();
  std::erase(m_DownloadQueue, &item);
  item.SetState(ItemState::Unknown);
  if (wasDownloading) OnDownloaderDownloadCancel(&item);
}

Routine Downloader::Run() {
  for (;;) {
    co_await Until([this] { return !m_DownloadQueue.empty(); });
    m_DownloadError = Error::None;
    co_await WaitForConnection();
    while (!m_DownloadQueue.empty()) {
      DownloadItem* item = m_DownloadQueue.front();
      m_DownloadQueue.pop_front();
      co_await Download(item);
      if (m_DownloadError == Error::RunOutOfDiskSpace) {
        // The queue is swapped out first: a listener may ask again once its item is Unknown, and
        // that request goes into the new queue.
        for (DownloadItem* queued : std::exchange(m_DownloadQueue, {})) {
          queued->SetError(Error::RunOutOfDiskSpace);
          queued->SetState(ItemState::Unknown);
        }
      } else if (IsLost(m_DownloadError)) {
        m_DownloadQueue.push_front(item);
        item->SetState(ItemState::Queued);
        // m_DownloadError still holds the lost connection here, so the wait doesn't report the
        // same outage a second time.
        co_await WaitForConnection();
      }
      m_DownloadError = Error::None;  // another error ends its own download only
      co_await NextFrame();
    }
  }
}

Routine Downloader::WaitForConnection() {
  // Also ends when cancelling has emptied the queue.
  while (!m_DownloadQueue.empty() && !DownloaderAdaptor::IsNetworkReachable()) {
    if (m_DownloadError == Error::None) {
      m_DownloadError = UnreachableError();
      DownloadItem* first = m_DownloadQueue.front();
      // Goes over a copy, since a listener may cancel its item and so change the queue.
      for (DownloadItem* item : std::deque<DownloadItem*>(m_DownloadQueue)) item->SetError(m_DownloadError);
      OnDownloaderDownloadError(m_DownloadError,
                                {NameOf(m_DownloadError), "", "", "Internet is not reachable."}, first);
    }
    co_await UnscaledSeconds(kConnectionCheckDelay);
  }
  m_DownloadError = Error::None;
}

Routine Downloader::Download(DownloadItem* item) {
  OnDownloaderDownloadStart(item);
  if (item->m_DownloadOperation) item->m_DownloadOperation->Dispose();
  std::shared_ptr<IDownloadOperation> operation = item->Downloadable().CreateDownloadOperation(*this);
  item->m_DownloadOperation = operation;
  item->SetState(ItemState::Downloading);
  co_await operation;
  if (operation->IsDisposed()) {  // cancelled
    OnDownloaderDownloadFinish(item, false);
    co_return;
  }
  Error error = operation->DownloadError();
  DownloadErrorInfo info = operation->ErrorInfo();
  if (error == Error::None) {
    // Release drops older references, then Retain picks up the ones just downloaded. This must
    // come before the operation is disposed, because its hold keeps them in the map meanwhile.
    item->Downloadable().Release();
    item->Downloadable().Retain();
  }
  operation->Dispose();
  // A finished operation can report progress 0, so it is dropped before the state is announced,
  // and listeners read 1 from Complete.
  item->m_DownloadOperation.reset();
  if (error != Error::None) {
    m_DownloadError = error;
    item->SetError(error);
  }
  item->SetState(error == Error::None ? ItemState::Complete : ItemState::Unknown);
  if (error != Error::None) OnDownloaderDownloadError(error, info, item);
  OnDownloaderDownloadFinish(item, error == Error::None);
}

// --- Refreshes

void Downloader::RequestRefresh(DownloadItem& item) {
  if (item.State() == ItemState::Unknown || item.State() == ItemState::Complete)
    StartRoutine(Refresh(&item));
  else
    item.OnRefreshStateChange(&item);
}

void Downloader::CancelRefresh(DownloadItem& item) {
  if (item.m_RefreshOperation) item.m_RefreshOperation->Dispose();
  item.m_RefreshOperation.reset();
  if (item.State() == ItemState::Refreshing) item.SetState(ItemState::Unknown);
}

Routine Downloader::Refresh(DownloadItem* item) {
  if (item->m_RefreshOperation) item->m_RefreshOperation->Dispose();
  std::shared_ptr<IRefreshOperation> operation = item->Downloadable().CreateRefreshOperation(*this);
  item->m_RefreshOperation = operation;
  item->SetState(ItemState::Refreshing);
  co_await operation;
  // Cancelled: CancelRefresh or a newer refresh has taken over the item, so nothing here may
  // change it.
  if (operation->IsDisposed()) co_return;
  item->SetState(operation->IsDownloaded ? ItemState::Complete : ItemState::Unknown);
  item->m_IsRemovable = operation->IsRemovable;
  if (operation->IsDownloaded)
    item->Downloadable().Retain();
  else
    item->Downloadable().Release();
  operation->Dispose();
  item->m_RefreshOperation.reset();
  // Comes last, when the state, the removable flag and the references are settled.
  item->OnRefreshStateChange(item);
}

void Downloader::RefreshAllAfterDelay(float seconds) {
  if (m_RefreshAllDownloadItemsRoutine.Running())
    return Log::Error("[Downloader] RefreshAllDownloadItemsAfterDelay-> Refresh already in progress.",
                      DownloaderAdaptor::DebugContext());
  m_RefreshAllDownloadItemsRoutine = StartRoutine(RefreshAll(seconds));
}

Routine Downloader::RefreshAll(float seconds) {
  co_await Seconds(seconds);
  // The list is taken after the delay, so items made meanwhile are included; busy ones only get
  // their event.
  for (DownloadItem* item : GetAllDownloadItems()) RequestRefresh(*item);
}

// --- Removal

void Downloader::RequestRemoval(DownloadItem& item, float delay) {
  // The removable flag comes from the last refresh, so an item that was never refreshed isn't
  // removed.
  if (!item.IsRemovable() || item.State() != ItemState::Complete) return;
  CancelRefresh(item);
  // Set before the delay, so that downloads, refreshes and second removals are turned away while
  // it runs.
  item.SetState(ItemState::Removal);
  StartRoutine(Remove(&item, delay));
}

Routine Downloader::Remove(DownloadItem* item, float delay) {
  co_await Seconds(delay);
  std::shared_ptr<Operation> operation = item->Downloadable().CreateRemoveOperation(*this);
  item->m_RemoveOperation = operation;
  co_await operation;
  if (operation->IsDisposed()) co_return;
  item->Downloadable().Release();
  item->m_RemoveOperation.reset();
  item->SetState(ItemState::Unknown);
}

}  // namespace MirelContentDownloader
