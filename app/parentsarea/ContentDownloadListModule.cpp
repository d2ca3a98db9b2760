/*
 * Builds the list of downloadable modules and runs its rows. Repaint creates the rows and ties
 * each to its download item; from then on the item's events drive the row through SwitchState.
 * Switch fades the old look out and the new one in, and DidShow then starts the download or
 * removal that a tap asked for. Switches and the error display share the routine name \"Switch\",
 * so a new one replaces whatever is under way.
 */
#include "app/parentsarea/ContentDownloadListModule.h"

#include <algorithm>

#include "app/menu/library/MenuModuleLibraryInfo.h"
#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "framework/mirelcontentdownloader/Downloader.h"
#include "framework/mirellocalization/LocalizationUtil.h"

using namespace engine;
using MirelContentDownloader::DownloadItem;
using MirelContentDownloader::DownloadState;
using MirelLocalization::LocalizationUtil;
using State = VornaletBundle::ContentDownloadState;

namespace VornaletBundle {

// An item in state Unknown that cannot be removed is shown as RemoveDownloadDisabled, the same as
// a complete one that cannot be removed; it is not offered for download.
State StateOf(const DownloadItem& item) {
  switch (item.State()) {
    case DownloadState::Refreshing:
      return State::Refreshing;
    case DownloadState::Queued:
      return State::InDownloadQueue;
    case DownloadState::Downloading:
      return State::Downloading;
    case DownloadState::Removal:
      return State::RemovingDownload;
    case DownloadState::Complete:
      return item.IsRemovable() ? State::RemoveDownload : State::RemoveDownloadDisabled;
    case DownloadState::Unknown:
      break;
  }
  return item.IsRemovable() ? State::DownloadRequired : State::RemoveDownloadDisabled;
}

// --- A row

void ContentDownloadViewElement::Look::Fields(FieldVisitor& f) {
  f("m_State", m_State), f("m_Group", m_Group);
}

void ContentDownloadViewElement::Fields(FieldVisitor& f) {
  f("m_GameIconImage", m_GameIconImage);
  f("m_ProgressImage", m_ProgressImage);
  f("m_GameNameText", m_GameNameText);
  f("m_GameSizeText", m_GameSizeText);
  f("m_Button", m_Button);
  f("m_CancelDownloadButton", m_CancelDownloadButton);
  f("m_States", m_States);
  f("m_FadeAnimationLength", m_FadeAnimationLength);
  f("m_LongPressDuration", m_LongPressDuration);
}

void ContentDownloadViewElement::Show(Item& item, const std::string& name, const std::string& size,
                                      Ref<SceneObject> icon) {
  // The row keeps a bare pointer, so the item must outlive it or at least last until OnDestroy has
  // taken the listeners off.
  m_Item = &item;
  m_GameNameText->SetText(name);
  m_GameSizeText->SetText(size);
  Ref<SpriteRenderer> picture = icon ? icon->GetBelow<SpriteRenderer>(Inactive::kInclude) : nullptr;
  if (picture) m_GameIconImage->SetSprite(picture->GetSprite());
  m_Button->OnClick.Add(this, &ContentDownloadViewElement::OnClick);
  m_CancelDownloadButton->OnClick.Add(this, &ContentDownloadViewElement::OnCancel);
  m_CancelDownloadButton->Owner().SetActive(false);
  // Before the first switch m_CurrentState is Refreshing, so that look is the one in sight while
  // the item answers.
  for (const Look& look : m_States) look.m_Group->Owner().SetActive(look.m_State == m_CurrentState);
  item.OnRefreshStateChange.Add(this, &ContentDownloadViewElement::OnItemChanged);
  item.OnDownloadStateChange.Add(this, &ContentDownloadViewElement::OnItemChanged);
  item.OnError.Add(this, &ContentDownloadViewElement::OnItemFailed);
  // Asked for last, when the listeners are in place, so that even an immediate answer is heard.
  item.RequestRefresh();
}

void ContentDownloadViewElement::OnDestroy() {
  if (!m_Item) return;
  m_Item->OnRefreshStateChange.Remove(this, &ContentDownloadViewElement::OnItemChanged);
  m_Item->OnDownloadStateChange.Remove(this, &ContentDownloadViewElement::OnItemChanged);
  m_Item->OnError.Remove(this, &ContentDownloadViewElement::OnItemFailed);
}

// Catches up with what happened while its tab was hidden.
void ContentDownloadViewElement::OnEnable() {
  // Hiding the row may have ended ShowError before it lowered this flag, and a raised flag would
  // block later state changes.
  m_IsShowingError = false;
  if (m_Item) SwitchState(StateOf(*m_Item));
}

CanvasGroup* ContentDownloadViewElement::LookOf(State state) const {
  for (const Look& look : m_States)
    if (look.m_State == state) return look.m_Group.Get();
  return nullptr;
}

void ContentDownloadViewElement::SwitchState(State state) {
  // An inactive row skips the switch; OnEnable reads the item's state again.
  if (!Owner().IsActive()) return;
  StopRoutine("Switch");
  StartRoutine(Switch(state), "Switch");
}

static Routine Fade(Ref<CanvasGroup> group, float to, float length) {
  // This makes 0 and 1 the two valid targets. Fading to 1 over 0.3 seconds, the alpha is 0.5 after
  // 0.15 seconds.
  float from = 1 - to;
  // The group is tested again each frame, since it may be destroyed while the routine waits.
  for (float elapsed = 0; elapsed < length && group; elapsed += Time::DeltaTime()) {
    group->SetAlpha(from + (to - from) * elapsed / length);
    co_await NextFrame();
  }
  if (group) group->SetAlpha(to);
}

// A switch may interrupt another one: whatever else is still in sight goes first.
Routine ContentDownloadViewElement::Switch(State state) {
  Ref<CanvasGroup> next(LookOf(state));
  for (const Look& look : m_States) {
    if (!look.m_Group->Owner().ActiveSelf() || look.m_Group == next) continue;
    co_await Fade(look.m_Group, 0, m_FadeAnimationLength);
    look.m_Group->Owner().SetActive(false);
  }
  // Set after the old looks are gone, so until then taps and OnFrame still go by the previous
  // state.
  m_CurrentState = state;
  m_HeldSeconds = m_SmoothedProgress = 0;
  m_CancelDownloadButton->Owner().SetActive(false);
  if (next && !next->Owner().ActiveSelf()) {
    next->Owner().SetActive(true);
    co_await Fade(next, 1, m_FadeAnimationLength);
  } else if (next) {
    // The look was already switched on, perhaps by a switch that was cut short in mid-fade, so its
    // alpha is brought to full.
    next->SetAlpha(1);
  }
  DidShow(state);
}

void ContentDownloadViewElement::DidShow(State state) {
  // Unknown means that the queue look came from a tap and nothing was requested yet. When the item
  // itself reported Queued, the request exists and must not be repeated. A switch interrupted
  // before this point requests nothing.
  if (state == State::InDownloadQueue && m_Item->State() == DownloadState::Unknown) {
    m_Item->ClearError();  // the same refusal is told again
    m_Item->RequestDownload("Parents Area");
  }
  if (state == State::RemovingDownload && m_Item->State() == DownloadState::Complete)
    m_Item->RemoveDownload(2);
}

void ContentDownloadViewElement::OnItemFailed(Item*) {
  if (!Owner().IsActive() || m_IsShowingError) return;
  m_IsShowingError = true;
  StopRoutine("Switch");
  StartRoutine(ShowError(), "Switch");
}

Routine ContentDownloadViewElement::ShowError() {
  co_await Switch(State::DownloadError);
  co_await Seconds(3);
  // Lowered before the last switch, so that a change arriving during that fade can replace it.
  // Changes during the error were ignored, which is why the state is read afresh.
  m_IsShowingError = false;
  co_await Switch(StateOf(*m_Item));
}

// --- Fingers

void ContentDownloadViewElement::OnClick() {
  // Here just the look changes; DidShow makes the request once the new look is in place. States
  // other than these two ignore the tap.
  if (m_CurrentState == State::DownloadRequired) SwitchState(State::InDownloadQueue);
  if (m_CurrentState == State::RemoveDownload) SwitchState(State::RemovingDownload);
}

void ContentDownloadViewElement::OnCancel() {
  m_CancelDownloadButton->Owner().SetActive(false);
  m_Item->CancelDownload(false);
}

void ContentDownloadViewElement::OnFrame() {
  if (!m_Item) return;
  bool canBeCancelled = m_CurrentState == State::InDownloadQueue || m_CurrentState == State::Downloading;
  // Letting go or leaving these two states sets the count back to 0. Once shown, the cancel button
  // stays after the finger is lifted, until it is pressed or a switch hides it.
  m_HeldSeconds = canBeCancelled && m_Button->IsPressed() ? m_HeldSeconds + Time::DeltaTime() : 0;
  if (m_HeldSeconds >= m_LongPressDuration) m_CancelDownloadButton->Owner().SetActive(true);
  if (m_CurrentState != State::Downloading) return;
  static constexpr float kShare = 0.104f;  // of the way that is left, a frame
  // Towards a progress of 0.5 the bar goes from 0 to 0.052, then to about 0.099: the steps shrink
  // as the gap closes.
  m_SmoothedProgress += (Clamp01(m_Item->DownloadProgress()) - m_SmoothedProgress) * kShare;
  m_ProgressImage->SetFillAmount(m_SmoothedProgress);
}

// --- The list

void ContentDownloadListModule::Fields(FieldVisitor& f) {
  TextViewElement::Fields(f);
  f("m_MenuModuleLibrary", m_MenuModuleLibrary);
  f("m_DownloadListViewElement", m_DownloadListViewElement);
}

void ContentDownloadListModule::Repaint(Action completeAction) {
  struct Entry {
    std::string name;
    const ContentMenuModuleInfo* module;
  };
  std::vector<Entry> entries;
  for (const Ref<MenuModuleInfo>& visible : m_MenuModuleLibrary->VisibleModules()) {
    auto* module = dynamic_cast<ContentMenuModuleInfo*>(visible.Get());
    if (!module || !MirelContentDownloader::Downloader::Instance()->GetDownloadItem(module->Identifier()))
      continue;
    const auto& name = module->LocalizedContentName();
    entries.push_back(
        {name ? LocalizationUtil::GetString(name->Key(), name->DefaultValue()) : module->Identifier(),
         module});
  }
  // Names are gathered before rows are made, because rows appear in creation order. The comparison
  // goes by character codes, so \"Zoo\" comes before \"apple\"; equal names keep the library's
  // order.
  std::stable_sort(entries.begin(), entries.end(),
                   [](const Entry& a, const Entry& b) { return a.name < b.name; });
  for (const Entry& entry : entries) {
    // Dereferenced without a test, as entries hold just modules whose item was found above.
    DownloadItem& item =
        *MirelContentDownloader::Downloader::Instance()->GetDownloadItem(entry.module->Identifier());
    Ref<ContentDownloadViewElement> row = Instantiate(m_DownloadListViewElement, &Container());
    row->Owner().SetName("Row " + entry.module->Identifier());
    std::string size = LocalizationUtil::GetStringFormat("ParentsArea.DownloadSize", "{0} MB",
                                                         {item.Downloadable().GetDownloadSize()});
    row->Show(item, entry.name, size, entry.module->ViewAssets().m_IconPrefab);
  }
  TextViewElement::Repaint(completeAction);
}

}  // namespace VornaletBundle
