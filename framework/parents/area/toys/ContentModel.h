#pragma once
// The play modules as the parents' area knows them. The app makes the models; lists, footers and switches
// read them.
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "framework/parents/screens/widgets/Graphics.h"

namespace MirelParentsArea {

// What a row shows. It may run ahead of the download itself: a tap answers at once.
enum class ContentDownloadState {
  Unknown,
  Refreshing,
  DownloadRequired,
  InDownloadQueue,
  Downloading,
  DownloadError,
  RemoveDownload,  // it is there, and can make room
  RemovingDownload,
  RemoveDownloadDisabled,  // it is there, and stays
  AddContent,
  AddedContent,
};

class IContentModel {
 public:
  virtual ~IContentModel() = default;
  virtual const std::string& Identifier() const = 0;
  virtual std::string LocalizedName() const = 0;
  virtual int DownloadSize() const = 0;  // whole mebibytes, rounded up
  virtual MirelStore::UIGraphicalAsset AppIconGraphicalAsset() const = 0;
  virtual ContentDownloadState DownloadState() const = 0;
  virtual float DownloadProgress() const = 0;
  virtual void RequestContentDownload() = 0;
  virtual void RequestContentRemoval() = 0;
  virtual void RequestCancelContent() = 0;

  // The row that shows it.
  engine::Delegate<void(ContentDownloadState)> UpdateDownloadContentStateAction;
  engine::Action ErrorDownloadContentStateAction;
  engine::Action RequestContentAddAction;  // for what parents may still add to the app
};

// A toy that a "Play" button may lead to.
struct ContentDefinition {
  std::string Identifier, DisplayName;
};

class IProjectContentModel {
 public:
  using List = std::vector<std::shared_ptr<IContentModel>>;
  virtual ~IProjectContentModel() = default;
  // Under which preferences the area's choices are kept.
  virtual const char* DownloadOverWifiOnlyKey() const = 0;
  virtual const char* ShowBundlePromosKey() const = 0;
  virtual const char* HasShownReviewUsKey() const = 0;

  virtual const List& DisclosedContent() = 0;  // the same models until Deinit
  virtual const List& UndisclosedContent() = 0;
  virtual std::vector<ContentDefinition> ContentDefinitions() const = 0;  // also what is hidden today
  virtual void Deinit() = 0;                                              // the area closes

  int GetTotalContentCount() { return static_cast<int>(DisclosedContent().size()); }
  int GetDownloadedContentCount();
  int GetTotalDownloadedContentSize();
  void ClearPlayerPrefs() const;  // but what was reviewed stays so
};

// On the root of the configuration.
class IProjectContentModelDataProvider {
 public:
  virtual ~IProjectContentModelDataProvider() = default;
  virtual IProjectContentModel& ProjectContentModel() = 0;
};

inline bool IsDownloaded(ContentDownloadState state) {
  return state == ContentDownloadState::RemoveDownload ||
         state == ContentDownloadState::RemoveDownloadDisabled;
}

// How much is on the device has changed.
struct DownloadedContentCountChangedEvent {
  int TotalContentCount = 0, DownloadedContentCount = 0, TotalDownloadedContentSize = 0;
};

}  // namespace MirelParentsArea
