/*
 * Shows lists of toys whose rows follow their downloads, with progress, errors, cancelling and a
 * hint about removal. AddRows makes a row for each model and links the model's news to it; the
 * news passes to DidChange and then to SwitchState, which fades from one look to the next. A tap
 * works the other way: the row takes the new look first, and the model is asked once that has
 * faded in. A row runs one routine at a time, so a new switch replaces the old. News that comes
 * while a row is hidden or shows an error is dropped, and the model is read again afterwards.
 */
#include "framework/parents/area/toys/ContentDownloadList.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/core/EnumNames.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/device/Preferences.h"
#include "engine/input/Input.h"
#include "engine/scene/World.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "framework/parents/area/ParentsAreaEvents.h"
#include "framework/parents/area/toys/ContentTexts.h"
#include "framework/parents/screens/widgets/SmallWidgets.h"
#include "framework/texts/LocalizationUtil.h"

using namespace engine;
using MirelLocalization::LocalizationUtil;
using State = MirelParentsArea::ContentDownloadState;

namespace MirelParentsArea {

// --- The hint at the first toy that can be removed

static constexpr const char* kIsShowing = "ParentsArea.IsShowingRemoveDownloadTooltip";
// Stays set once the hint has done its work, whereas the key above marks a hint in sight at the
// moment.
static constexpr const char* kHasShown = "ParentsArea.HasShownRemoveDownloadTooltip";
// Saves at once, so the mark isn't lost if the app is killed soon after.
static void Remember(const char* key, bool value) {
  Preferences::SetInt(key, value);
  Preferences::Save();
}

void RemoveDownloadComponent::Fields(FieldVisitor& f) {
  f("m_Button", m_Button), f("m_Tooltip", m_Tooltip);
  f("m_TooltipArrowRectTransform", m_TooltipArrowRectTransform);
  f("m_FadeAnimationLength", m_FadeAnimationLength), f("m_FadeAnimationCurve", m_FadeAnimationCurve);
  f("m_StandardOffset", m_StandardOffset), f("m_ShiftedOffset", m_ShiftedOffset);
}
// The tooltip starts hidden however the scene was saved. Listening lasts from here to OnDisable.
void RemoveDownloadComponent::OnEnable() {
  m_Tooltip->Owner().SetActive(false);
  heard_.To(m_Button->OnClick, this, &RemoveDownloadComponent::OnClick);
}
void RemoveDownloadComponent::OnDisable() {
  heard_.End();
  if (m_IsShowing) Remember(kIsShowing, false);  // it comes again
  m_IsShowing = false;
}

// Both marks live in the preferences, which all rows share: the first row to get here takes the
// hint, and the others return early. The mark must be set before the fade starts, or a second row
// could show its own.
void RemoveDownloadComponent::Show(bool isFirstViewElement) {
  Hide(false);
  if (Preferences::GetInt(kHasShown) > 0 || Preferences::GetInt(kIsShowing) > 0) return;
  Remember(kIsShowing, true);
  m_IsShowing = true;
  float offset = isFirstViewElement ? m_ShiftedOffset : m_StandardOffset;
  RectTransform& tooltip = *RectTransform::Of(&m_Tooltip->Owner());
  // The two move by the same amount in opposite directions: an offset of 40 puts the tooltip at y
  // -40 and its arrow at y 40. Their x stays.
  tooltip.SetAnchoredPosition({tooltip.AnchoredPosition().x, -offset});
  m_TooltipArrowRectTransform->SetAnchoredPosition(
      {m_TooltipArrowRectTransform->AnchoredPosition().x, offset});
  // Two fades at once would both write the tooltip's alpha.
  StopRoutine(m_FadeRoutine);
  m_FadeRoutine = StartRoutine(Fade(1));
}
// An animated hide of a visible hint counts as seen, and the hint won't return. For a row whose
// hint isn't showing it marks nothing, so the list may call it on every row. A plain hide doesn't
// cut off a running fade.
void RemoveDownloadComponent::Hide(bool animated) {
  if (animated && m_IsShowing) {
    Remember(kHasShown, true);
    StopRoutine(m_FadeRoutine);
    m_FadeRoutine = StartRoutine(Fade(0));
  } else if (!m_FadeRoutine.Running()) {
    m_Tooltip->Owner().SetActive(false);
  }
  m_IsShowing = false;
}

// Goes from the opposite end to `to`, so 1 fades in and 0 fades out. The object must be active for
// the fade to be seen, and is switched off again after fading out.
Routine RemoveDownloadComponent::Fade(float to) {
  m_Tooltip->Owner().SetActive(true);
  for (float elapsed = 0; elapsed < m_FadeAnimationLength; elapsed += Time::DeltaTime()) {
    float t = Clamp01(m_FadeAnimationCurve(elapsed / m_FadeAnimationLength));
    m_Tooltip->SetAlpha(Lerp(1 - to, to, t));
    co_await NextFrame();
  }
  // The loop stops short of the end: with a length of 0.5 and frames of 0.2 the last step is at
  // 0.4, or 80 percent. A length of 0 skips the loop, and its division, altogether.
  m_Tooltip->SetAlpha(to);
  m_Tooltip->Owner().SetActive(to > 0);
}

// --- Progress

void CircularProgressBarComponent::Fields(FieldVisitor& f) {
  f("m_Fill", m_Fill), f("m_FillRadius", m_FillRadius);
  f("m_CapStart", m_CapStart), f("m_CapEnd", m_CapEnd);
}

// Runs clockwise from the top, as x takes the sine and y the cosine. A radius of 50 and a share of
// 0.25 give a quarter turn and the point (50, 0). Caps are optional, and z is kept.
static void PlaceOnCircle(const Ref<SceneObject>& cap, float radius, float share) {
  if (!cap) return;
  float angle = share * 2 * std::numbers::pi_v<float>;
  cap->SetLocalPosition({radius * std::sin(angle), radius * std::cos(angle), cap->LocalPosition().z});
}

void CircularProgressBarComponent::OnFrame() {
  // Closes 10.4 percent of the gap in each frame, so jumps in the download look smooth. From 0
  // towards 1 it reaches 0.104, then about 0.197. The weights add up to 1, which keeps the value
  // between 0 and 1.
  m_SmoothedProgress = m_SmoothedProgress * 0.896f + Clamp01(Progress) * 0.104f;
  m_Fill->SetFillAmount(m_SmoothedProgress);
  PlaceOnCircle(m_CapStart, m_FillRadius, 0);
  // Follows the smoothed value, not Progress, or the cap would run ahead of the fill.
  PlaceOnCircle(m_CapEnd, m_FillRadius, m_SmoothedProgress);
}

// --- A row

void ContentDownloadViewElement::Look::Fields(FieldVisitor& f) {
  f("m_State", m_State), f("m_Group", m_Group);
}

void ContentDownloadViewElement::Fields(FieldVisitor& f) {
  f("m_GameIcon", m_GameIcon);
  f("m_GameNameText", m_GameNameText), f("m_GameSizeText", m_GameSizeText);
  f("m_Button", m_Button), f("m_CancelDownloadButton", m_CancelDownloadButton);
  f("m_ProgressBar", m_ProgressBar);
  f("m_RemoveDownloadComponent", m_RemoveDownloadComponent);
  f("m_States", m_States);
  f("m_FadeAnimationLength", m_FadeAnimationLength), f("m_FadeAnimationCurve", m_FadeAnimationCurve);
}

// Fills a fresh row and puts it into its first look without a fade. With Refreshing it goes
// straight on to the model's own state; with another state, such as AddContent, it stays there
// until a tap or news. The list connects the model's news after this returns.
void ContentDownloadViewElement::Show(std::shared_ptr<IContentModel> model, const std::string& size,
                                      bool isFirst, State state) {
  m_Model = std::move(model);
  m_IsFirst = isFirst;
  m_CurrentState = state;
  m_GameNameText->SetText(m_Model->LocalizedName());
  m_GameSizeText->SetText(size);
  MirelStore::UIGraphicalAsset icon = m_Model->AppIconGraphicalAsset();
  if (icon.Sprite) m_GameIcon->ApplyGraphic(icon.Sprite, 1);
  if (icon.Mesh) m_GameIcon->ApplyGraphic(icon.Mesh, 100);
  m_Button->OnClick.Add(this, &ContentDownloadViewElement::OnClick);
  m_Button->Get<MirelStore::ButtonLongPress>()->LongPressAction = {this,
                                                                   &ContentDownloadViewElement::OnLongPress};
  m_CancelDownloadButton->OnClick.Add(this, &ContentDownloadViewElement::OnCancel);
  m_CancelDownloadButton->Owner().SetActive(false);
  for (const Look& look : m_States) look.m_Group->Owner().SetActive(look.m_State == m_CurrentState);
  m_Model->ErrorDownloadContentStateAction = {this, &ContentDownloadViewElement::ShowErrorState};
  // A download that runs already has no news until its end.
  if (state == State::Refreshing) SwitchState(m_Model->DownloadState());
}

// The model is shared and may outlive the row, so both of its actions are emptied, also the one
// that the list had set. A row destroyed before Show has no model.
void ContentDownloadViewElement::OnDestroy() {
  if (!m_Model) return;
  m_Model->UpdateDownloadContentStateAction = {};
  m_Model->ErrorDownloadContentStateAction = {};
}

// Who leaves while the answer to a tap still fades in has asked all the same.
void ContentDownloadViewElement::OnDisable() {
  // Switch sets m_CurrentState before it fades, so it already names what the tap was for. Request
  // compares it with the download's own state, so nothing is asked twice once the download has
  // moved on.
  if (m_Model) Request(m_CurrentState);
}

void ContentDownloadViewElement::ForceHideRemoveDownloadTooltip() { m_RemoveDownloadComponent->Hide(true); }

// Catches up with what happened while its tab was hidden.
void ContentDownloadViewElement::OnEnable() {
  // Restart below drops an error display that was cut off, and with it the step that would clear
  // this flag. Left set, it would block all later switches.
  m_IsShowingError = false;
  // Instantiate can enable the row before Show has given it a model.
  if (!m_Model) return;
  State state = m_Model->DownloadState();
  Log::Info(Format("[Parents Area] {0} shows: {1}", OwnerName(), NameOf(state)));
  // Bypasses SwitchState, which would ignore an unchanged state and could leave a look half faded.
  Restart(Switch(state));
}

CanvasGroup* ContentDownloadViewElement::LookOf(State state) const {
  for (const Look& look : m_States)
    if (look.m_State == state) return look.m_Group.Get();
  // States without a look of their own share the one for RemoveDownloadDisabled. The test stops
  // the recursion if that one is missing too; the result is then null, and Switch just clears the
  // row.
  return state == State::RemoveDownloadDisabled ? nullptr : LookOf(State::RemoveDownloadDisabled);
}

// Skipped news isn't lost: OnEnable and the end of ShowError both read the state from the model.
void ContentDownloadViewElement::SwitchState(State state) {
  if (Owner().IsActive() && !m_IsShowingError && state != m_CurrentState) Restart(Switch(state));
}

// Stopping the old routine first keeps two of them from writing the same groups.
void ContentDownloadViewElement::Restart(Routine routine) {
  StopRoutine(m_SwitchRoutine);
  m_SwitchRoutine = StartRoutine(std::move(routine));
}

// The group is taken by value, as a reference could dangle across the waits, and it is tested in
// each round because the row may be destroyed meanwhile.
Routine ContentDownloadViewElement::Fade(Ref<CanvasGroup> group, float to) {
  for (float elapsed = 0; elapsed < m_FadeAnimationLength && group; elapsed += Time::DeltaTime()) {
    group->SetAlpha(Lerp(1 - to, to, Clamp01(m_FadeAnimationCurve(elapsed / m_FadeAnimationLength))));
    co_await NextFrame();
  }
  if (group) group->SetAlpha(to);
}

// A switch may interrupt another one: whatever else is still in sight goes first.
Routine ContentDownloadViewElement::Switch(State state) {
  Ref<CanvasGroup> next(LookOf(state));
  bool wasThere = next && next->Owner().ActiveSelf();
  // Set before the first wait, so taps, OnFrame and OnDisable go by the new state during the
  // fades.
  m_CurrentState = state;
  // The button belonged to the state being left; a long press brings it back.
  m_CancelDownloadButton->Owner().SetActive(false);
  for (const Look& look : m_States) {
    // Looks fade out one after the other. The next look is spared, as two states may share it.
    if (!look.m_Group->Owner().ActiveSelf() || look.m_Group == next) continue;
    co_await Fade(look.m_Group, 0);
    look.m_Group->Owner().SetActive(false);
  }
  if (next && !wasThere) {
    next->Owner().SetActive(true);
    co_await Fade(next, 1);
  } else if (next) {
    // An interrupted fade may have left this look half transparent, so it is made whole without
    // fading in again.
    next->SetAlpha(1);
  }
  DidFadeIn(state);
}

// Only a tap takes a row ahead of its download, and only until the download knows.
void ContentDownloadViewElement::Request(State state) {
  // After a tap the row says InDownloadQueue while the model still says DownloadRequired, so the
  // download is asked for. When the model itself reported the queue, the two don't differ in that
  // way and nothing is sent.
  State now = m_Model->DownloadState();
  if (state == State::InDownloadQueue && now == State::DownloadRequired) m_Model->RequestContentDownload();
  if (state == State::RemovingDownload && now == State::RemoveDownload) m_Model->RequestContentRemoval();
}

// Reached just when a switch runs to its end; an interrupted one asks for nothing here and shows
// no hint.
void ContentDownloadViewElement::DidFadeIn(State state) {
  Request(state);
  if (state == State::RemoveDownload) m_RemoveDownloadComponent->Show(m_IsFirst);
}

// --- Errors

void ContentDownloadViewElement::ShowErrorState() {
  // A second error during the display neither restarts nor prolongs it.
  if (!Owner().IsActive() || m_IsShowingError) return;
  m_IsShowingError = true;
  Restart(ShowError());
}

// The flag stays set through the fade and the three seconds, so news can't wipe the error away. It
// is cleared before the last switch, which news may interrupt again, and the state is read from
// the model to make up for what was dropped.
Routine ContentDownloadViewElement::ShowError() {
  co_await Switch(State::DownloadError);
  co_await Seconds(3);
  m_IsShowingError = false;
  co_await Switch(m_Model->DownloadState());
}

// --- Fingers

void ContentDownloadViewElement::OnClick() {
  // Covers the error display too, since it runs in the same routine.
  if (m_SwitchRoutine.Running()) return;
  // Each step tests the state it is meant for, and none leads into the next one's state, so a tap
  // does one thing: add, download or remove.
  AddContent();
  if (m_CurrentState == State::DownloadRequired) SwitchState(State::InDownloadQueue);
  if (m_CurrentState != State::RemoveDownload) return;
  // Tells the list, not just this row, that removal has been discovered, so the hint is used up
  // wherever it shows.
  UpdateRemoveDownloadTooltipAction();
  SwitchState(State::RemovingDownload);
}

// Does nothing in other states, so RequestAddAll can call it on rows that were added before. The
// model is asked at once here, without waiting for the fade.
void ContentDownloadViewElement::AddContent() {
  if (m_CurrentState != State::AddContent) return;
  m_Model->RequestContentAddAction();
  SwitchState(State::AddedContent);
}

// Offers cancelling just while there is something to cancel.
void ContentDownloadViewElement::OnLongPress() {
  if (m_CurrentState == State::InDownloadQueue || m_CurrentState == State::Downloading)
    m_CancelDownloadButton->Owner().SetActive(true);
}

// The row keeps its look until the model reports a new state.
void ContentDownloadViewElement::OnCancel() {
  m_CancelDownloadButton->Owner().SetActive(false);
  m_Model->RequestCancelContent();
}

void ContentDownloadViewElement::HideCancelWhenTouchedBeside() {
  if (!m_CancelDownloadButton->Owner().IsActive() || Input::Touches().empty()) return;
  const Touch& touch = Input::Touches().front();
  const Canvas* canvas = m_CancelDownloadButton->GetCanvas();
  bool isBeside = !m_CancelDownloadButton->GetRectTransform().ContainsScreenPoint(
      touch.position, canvas ? canvas->GetCamera().Get() : nullptr);
  // Just a new touch counts: the finger still resting from the long press doesn't hide the button,
  // and a touch on it is left to OnCancel.
  if (touch.phase == TouchPhase::kBegan && isBeside) m_CancelDownloadButton->Owner().SetActive(false);
}

void ContentDownloadViewElement::OnFrame() {
  if (!m_Model) return;
  HideCancelWhenTouchedBeside();
  // Progress is polled, as the model's news carries states and no amounts.
  if (m_CurrentState == State::Downloading) m_ProgressBar->Progress = m_Model->DownloadProgress();
}

// --- Lists

void ContentListModule::Fields(FieldVisitor& f) {
  TextViewElement::Fields(f);
  f("m_DownloadListViewElement", m_DownloadListViewElement);
  f("m_DownloadSize", m_DownloadSize);
}

// Sorts its own copy of the list, so the project's order stays as it was; toys with equal names
// keep that order.
void ContentListModule::AddRows(IProjectContentModel::List models, State first) {
  std::stable_sort(models.begin(), models.end(),
                   [](const auto& a, const auto& b) { return a->LocalizedName() < b->LocalizedName(); });
  for (const std::shared_ptr<IContentModel>& model : models) {
    Ref<ContentDownloadViewElement> row = Instantiate(m_DownloadListViewElement, &Container());
    row->Owner().SetName("Row " + model->Identifier());
    std::string size =
        m_DownloadSize ? LocalizationUtil::GetStringFormat(
                             m_DownloadSize->Key(), m_DownloadSize->DefaultValue(), {model->DownloadSize()})
                       : "";
    // True for the first row alone, as the row is added to the list further down. It decides the
    // offset of the removal hint.
    row->Show(model, size, m_ViewElementList.empty(), first);
    row->UpdateRemoveDownloadTooltipAction = {this, &ContentListModule::UpdateRemoveDownloadTooltip};
    // DidChange comes first and doesn't depend on the row, so the counts are updated even when the
    // row is hidden or gone. The row is tested because the model may call after it was destroyed.
    model->UpdateDownloadContentStateAction = {this, [this, row](State state) {
                                                 DidChange(state);
                                                 if (row) row->SwitchState(state);
                                               }};
    m_ViewElementList.push_back(row);
  }
}

void ContentListModule::UpdateRemoveDownloadTooltip() {
  for (const Ref<ContentDownloadViewElement>& row : m_ViewElementList) row->ForceHideRemoveDownloadTooltip();
}

// Rows are made before the base repaints. Without a project model the list stays empty, but the
// complete action is still passed on.
void ContentDownloadListModule::Repaint(Action completeAction) {
  if (IProjectContentModel* project = ParentsAreaConfig::ContentModel())
    AddRows(project->DisclosedContent(), State::Refreshing);
  TextViewElement::Repaint(completeAction);
}

// Footers count anew when a toy has come or gone.
void ContentDownloadListModule::DidChange(State state) {
  // Just the two ends matter: DownloadRequired means a toy isn't there, IsDownloaded that it is.
  // States on the way between them change no count.
  if (state != State::DownloadRequired && !IsDownloaded(state)) return;
  IProjectContentModel* model = ParentsAreaConfig::ContentModel();
  Ref<EventSenderProxy> proxy = Provider<EventSenderProxy>();
  if (!model || !proxy) return;
  // Sends totals read at this moment, not differences, so a listener that missed an event is right
  // again after the next.
  proxy->SendEvent(DownloadedContentCountChangedEvent{model->GetTotalContentCount(),
                                                      model->GetDownloadedContentCount(),
                                                      model->GetTotalDownloadedContentSize()});
}

void ContentProgressiveDisclosureListModule::Fields(FieldVisitor& f) {
  ContentListModule::Fields(f);
  f("m_InfoButton", m_InfoButton), f("m_AddAllButton", m_AddAllButton);
}

// Rows start at AddContent whatever the download says, since these toys must first be added to the
// parents' list.
void ContentProgressiveDisclosureListModule::Repaint(Action completeAction) {
  if (IProjectContentModel* project = ParentsAreaConfig::ContentModel())
    AddRows(project->UndisclosedContent(), State::AddContent);
  Bind(m_InfoButton, {this, &ContentProgressiveDisclosureListModule::RequestInfo});
  Bind(m_AddAllButton, {this, &ContentProgressiveDisclosureListModule::RequestAddAll});
  TextViewElement::Repaint(completeAction);
}

void ContentProgressiveDisclosureListModule::RequestInfo() {
  if (Ref<IButtonDataProvider> provider = Provider<IButtonDataProvider>()) provider->OnClick();
}

void ContentProgressiveDisclosureListModule::RequestAddAll() {
  // With three rows, one of them added, a tap adds the other two, and AddContent passes over the
  // third. Once no row is left in AddContent, a tap calls OnAllAdded instead; an empty list does
  // so right away.
  bool isAnyLeft = std::any_of(ViewElementList().begin(), ViewElementList().end(), [](const auto& row) {
    return row->CurrentContentDownloadState() == State::AddContent;
  });
  if (isAnyLeft)
    for (const Ref<ContentDownloadViewElement>& row : ViewElementList()) row->AddContent();
  else if (auto provider = Provider<IProgressiveDisclosureAllAddedButtonDataProvider>())
    provider->OnAllAdded();
}

}  // namespace MirelParentsArea
