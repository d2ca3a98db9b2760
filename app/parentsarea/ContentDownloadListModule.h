/*
 * Declares a list that creates one row per module with a download item, and the row itself. A row
 * is inert until Show gives it an item; afterwards the item's events and the parent's taps both
 * lead to SwitchState. StateOf translates the item's state into the row's, and m_States maps that
 * to the group of UI elements to fade in.
 */
#pragma once
// The parents' list of the play modules: what is on the device, what can be fetched, and what can make room.
#include <vector>

#include "framework/mirelcontentdownloader/DownloadItem.h"
#include "framework/mirelparentsarea/ViewElements.h"

namespace engine {
class CanvasGroup;
class Image;
}  // namespace engine

namespace VornaletBundle {

class MenuModuleLibraryInfo;

// What a row shows. It may run ahead of the download itself: a tap answers at once.
enum class ContentDownloadState {
  Refreshing,
  DownloadRequired,
  InDownloadQueue,
  Downloading,
  DownloadError,
  RemoveDownload,
  RemovingDownload,
  RemoveDownloadDisabled,
};
// The numbers repeat the enum's implicit values, 0 to 7, so inserting or moving a state means
// changing both lists.
inline std::span<const engine::EnumName> EnumNames(ContentDownloadState) {
  static constexpr engine::EnumName names[] = {
      {"Refreshing", 0},    {"DownloadRequired", 1}, {"InDownloadQueue", 2},  {"Downloading", 3},
      {"DownloadError", 4}, {"RemoveDownload", 5},   {"RemovingDownload", 6}, {"RemoveDownloadDisabled", 7}};
  return names;
}
ContentDownloadState StateOf(const MirelContentDownloader::DownloadItem& item);

class ContentDownloadViewElement : public engine::Component {
 public:
  using Item = MirelContentDownloader::DownloadItem;
  void Fields(engine::FieldVisitor& f) override;
  void Show(Item& item, const std::string& name, const std::string& size,
            engine::Ref<engine::SceneObject> icon);
  void OnFrame() override;
  void OnDestroy() override;
  void OnEnable() override;

 private:
  // One state and the group shown for it. A state without an entry is allowed: Switch then fades
  // the others out and shows none.
  struct Look {
    ContentDownloadState m_State = ContentDownloadState::Refreshing;
    engine::Ref<engine::CanvasGroup> m_Group;
    void Fields(engine::FieldVisitor& f);
  };
  engine::CanvasGroup* LookOf(ContentDownloadState state) const;
  // While an error is displayed changes are dropped here; ShowError catches up at its end.
  void OnItemChanged(Item*) {
    if (!m_IsShowingError) SwitchState(StateOf(*m_Item));
  }
  void OnItemFailed(Item*);
  void SwitchState(ContentDownloadState state);
  engine::Routine Switch(ContentDownloadState state);
  engine::Routine ShowError();
  void DidShow(ContentDownloadState state);
  void OnClick();
  void OnCancel();

  engine::Ref<engine::Image> m_GameIconImage, m_ProgressImage;
  engine::Ref<engine::Text> m_GameNameText, m_GameSizeText;
  engine::Ref<engine::Button> m_Button, m_CancelDownloadButton;
  std::vector<Look> m_States;
  float m_FadeAnimationLength = 0.3f, m_LongPressDuration = 3;

  // Not owned, and null until Show is called, which OnEnable, OnFrame and OnDestroy allow for.
  Item* m_Item = nullptr;
  ContentDownloadState m_CurrentState = ContentDownloadState::Refreshing;
  bool m_IsShowingError = false;
  // Both restart at 0 whenever a switch reaches its new state.
  float m_HeldSeconds = 0, m_SmoothedProgress = 0;
};

class ContentDownloadListModule : public MirelParentsArea::TextViewElement {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Repaint(engine::Action completeAction) override;

 private:
  engine::Ref<MenuModuleLibraryInfo> m_MenuModuleLibrary;
  engine::Ref<ContentDownloadViewElement> m_DownloadListViewElement;
};

}  // namespace VornaletBundle
