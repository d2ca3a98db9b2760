/*
 * Keeps a list of options, each with its icon in the row and, while shown, its preview.
 * InitializeOptions builds the list and must come before the calls that take an identifier, as
 * those look it up there. A tap goes out as an event; the listener answers with SetSelectedOption,
 * which marks the icon, and ShowHighlight, which swaps the preview. The identifier of the shown
 * preview links these steps: it is the previous value in DidSelectOption and tells a reselection
 * from a change.
 */
#include "app/menu/view/MenuView.h"

#include <algorithm>

#include "app/menu/controls/Attach.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Fields.h"
#include "engine/core/Log.h"
#include "engine/scene/World.h"

using namespace engine;

namespace VornaletBundle {

// The incoming preview is drawn above those that go.
static constexpr int kIncomingLayer = 10, kOutgoingLayer = 11;
static constexpr float kIncomingDepth = 5, kOutgoingDepth = 3;

void MenuView::Fields(FieldVisitor& f) {
  f("m_IconBarScroller", m_IconBarScroller);
  f("m_IconRootPrefab", m_IconRootPrefab);
  f("m_IntroAnimationInitialDelay", m_IntroAnimationInitialDelay);
  f("m_IntroAnimationDelayStep", m_IntroAnimationDelayStep);
  f("m_HighlightLayer", m_HighlightLayer);
  f("m_HighlightTransitionDuration", m_HighlightTransitionDuration);
  f("m_HighlightTouchAreaObserver", m_HighlightTouchAreaObserver);
  f("m_ParentsAreaButtonController", m_ParentsAreaButtonController);
  f("m_Camera", m_Camera);
  f("m_AudioSet", m_AudioSet);
  f("m_AlphaBlocker", m_AlphaBlocker);
}

static void SetShown(const Ref<SceneObject>& object, bool shown) {
  if (object) object->SetActive(shown);
}

void MenuView::OnEnable() {
  // Assigned rather than added, so enabling again replaces the handler. The touch observer below
  // is listened to through heard_, which OnDisable ends.
  if (m_ParentsAreaButtonController)
    m_ParentsAreaButtonController->ClickedAction = {this, &MenuView::OnParentsAreaClicked};
  if (m_HighlightTouchAreaObserver)
    heard_.To(m_HighlightTouchAreaObserver->TouchUpDelegate, this, &MenuView::OnHighlightTouchUp);
  SetShown(m_AlphaBlocker, false);
}
void MenuView::OnDisable() { heard_.End(); }

// --- The row

MenuView::Option* MenuView::Find(const std::string& identifier) {
  auto found = std::find_if(m_Options.begin(), m_Options.end(),
                            [&](const Option& o) { return o.Data.Identifier == identifier; });
  // An empty identifier finds nothing, even if an option should carry one. The pointer is good
  // until m_Options changes.
  return found == m_Options.end() || identifier.empty() ? nullptr : &*found;
}

void MenuView::Clear() {
  // The preview that is shown goes with its option; nothing of it may run on below the next one.
  for (Option& option : m_Options)
    if (option.Highlight) option.Highlight->TransitionOut(0, {0.5f, 0.5f}, kOutgoingLayer, kOutgoingDepth);
  rowHeard_.End();
  if (m_IconBarScroller) m_IconBarScroller->Clear();
  m_Options.clear();
  m_HighlightedOptionIdentifier.clear();
}

void MenuView::InitializeOptions(std::vector<MenuViewOptionSetupData> options) {
  // The old options go first, with their previews and the row's listener, so nothing refers to
  // icons that are replaced.
  Clear();
  std::vector<Ref<SceneObject>> icons;
  for (MenuViewOptionSetupData& data : options) {
    Ref<SceneObject> icon = m_IconRootPrefab ? Instantiate(m_IconRootPrefab) : SceneObject::Create("Icon");
    icon->SetName("Icon-" + data.Identifier);
    icon->SetActive(true);
    icon->GetOrAdd<MenuViewIcon>()->SetOptionContent(*data.IconContent);
    icons.push_back(icon);
    // The data is moved away here, so the name and the content have to be read above.
    m_Options.push_back({std::move(data), icon, {}});
  }
  // One step past the start of the last icon when each option is seen once. With the default times
  // and 8 options: 0.85 + 10 * 0.06 = 1.45 seconds, while the eighth icon starts at 0.97 + 7 *
  // 0.06 = 1.39.
  m_TotalIconBarIntroAnimationTime =
      m_IntroAnimationInitialDelay + static_cast<float>(m_Options.size() + 2) * m_IntroAnimationDelayStep;
  if (!m_IconBarScroller) return;
  m_IconBarScroller->SetItems(icons);
  rowHeard_.To(m_IconBarScroller->WasTapped, this, &MenuView::OnIconTapped);
}

void MenuView::UpdateView() {
  if (m_IconBarScroller) m_IconBarScroller->UpdateWrappedScroller();
}

// Goes through the scroller, because the row may show a copy and an animation on the original
// wouldn't be seen. Null when the icon isn't on screen.
MenuViewIcon* MenuView::IconOnScreen(const Option& option) const {
  ScrollerItem* item = m_IconBarScroller ? m_IconBarScroller->OnScreen(option.Icon.Get()) : nullptr;
  return item && item->Content() ? item->Content()->Get<MenuViewIcon>().Get() : nullptr;
}

// One icon after the other, from left to right as they are seen.
void MenuView::PlayIconBarIntroAnimation() {
  if (!m_IconBarScroller) return;
  // With the default times the first icon starts after 0.85 + 0.12 = 0.97 seconds, the second
  // after 1.03.
  float delay = m_IntroAnimationInitialDelay + 2 * m_IntroAnimationDelayStep;
  for (ScrollerItem* item : m_IconBarScroller->VisibleItems()) {
    if (Ref<MenuViewIcon> icon = item->Content()->Get<MenuViewIcon>()) icon->PlayAnimation(delay);
    delay += m_IntroAnimationDelayStep;
  }
}

void MenuView::PlayIconReflectionStripAnimation(const std::string& identifier) {
  const Option* option = Find(identifier);
  if (MenuViewIcon* icon = option ? IconOnScreen(*option) : nullptr) icon->PlayReflectionStripAnimation();
}

// For an unknown identifier or without a row, onCompleted isn't called.
void MenuView::PlayIconBarScrollingAnimation(const std::string& identifier, Action onCompleted) {
  const Option* option = Find(identifier);
  if (option && m_IconBarScroller)
    m_IconBarScroller->PlayScrollingAnimation(option->Icon.Get(), std::move(onCompleted));
}

// False for an unknown identifier too, so false doesn't prove that the icon can be seen.
bool MenuView::IsIconOffScreen(const std::string& identifier) const {
  const Option* option = Find(identifier);
  return option && m_IconBarScroller && m_IconBarScroller->IsOffScreen(option->Icon.Get());
}

void MenuView::OnIconTapped(SceneObject* icon) {
  for (const Option& option : m_Options) {
    // Compares with the original icon, so the scroller has to report that one and not the copy
    // that was touched.
    if (!(option.Icon == icon)) continue;
    if (m_AudioSet) m_AudioSet->Play("IconTap");
    // Hands out a copy and leaves the loop at once: a listener may rebuild m_Options, which would
    // end both the string and the iteration.
    return IconWasTapped(std::string(option.Data.Identifier));
  }
  Log::Warning("[MenuView] Failed to find tapped icon " + icon->Name(), icon);
}

// --- Selection and preview

void MenuView::SetSelectedOption(const std::string& identifier, bool animated) {
  if (identifier.empty()) return;
  Option* option = Find(identifier);
  if (!option) return Log::Warning("[MenuView] Failed to locate option " + identifier, this);
  if (m_IconBarScroller) m_IconBarScroller->Select(option->Icon.Get(), animated);
  // Marks and reports, but leaves the preview alone. The first argument is the option whose
  // preview is shown, which can differ from the one marked before.
  DidSelectOption(std::string(m_HighlightedOptionIdentifier), std::string(identifier));
}

// Puts the mark back on the option whose preview is shown, without animation and without an event.
void MenuView::MarkShownOption() {
  if (Option* option = Find(m_HighlightedOptionIdentifier); option && m_IconBarScroller)
    m_IconBarScroller->Select(option->Icon.Get(), false);
}

// The point in the viewport that a preview grows from or shrinks to. The middle stands in when the
// icon is off screen or there is no camera.
Vector2 MenuView::FocusOf(const Option* option) const {
  const MenuViewIcon* icon = option ? IconOnScreen(*option) : nullptr;
  return icon && m_Camera ? m_Camera->WorldToViewport(icon->Owner().Position()).XY() : Vector2(0.5f, 0.5f);
}

void MenuView::ShowHighlight(const std::string& identifier, bool animated) {
  Option* option = Find(identifier);
  // The same option again keeps its preview running and just lets it react.
  if (option && identifier == m_HighlightedOptionIdentifier) {
    if (option->Highlight) option->Highlight->DoReselect();
    return;
  }
  // Taken once, so the old preview leaves towards the same icon from which the new one comes.
  Vector2 focus = FocusOf(option);
  float duration = animated ? m_HighlightTransitionDuration : 0;
  for (Option& other : m_Options)
    if (&other != option && other.Highlight) {
      other.Highlight->TransitionOut(duration, focus, kOutgoingLayer, kOutgoingDepth);
      // The reference is dropped at once, so a later change doesn't send the same preview out
      // again.
      other.Highlight = nullptr;
    }
  m_HighlightedOptionIdentifier.clear();
  if (!option) return Log::Warning("[MenuView] Cannot find option " + identifier, this);
  Ref<SceneObject> object = option->Data.GetHighlightContent(identifier);
  // Without content the identifier stays empty, so the next call for this option tries again
  // instead of taking it for a reselection.
  if (!object) return;
  if (m_HighlightLayer) AffixTo(*object->GetOrAdd<MirelCore::Layer>(), *m_HighlightLayer);
  option->Highlight = object->GetOrAdd<MenuViewHighlight>();
  // Has to come before TransitionIn, which then finds the colour, music and download item in
  // place.
  option->Highlight->Initialize(option->Data.IconBackgroundColor, option->Data.Music,
                                option->Data.GetDownloadItem(identifier));
  m_HighlightedOptionIdentifier = identifier;
  option->Highlight->TransitionIn(duration, focus, kIncomingLayer, kIncomingDepth);
}

void MenuView::OnHighlightTouchUp(MirelTouch::TouchArea&, MirelTouch::Touch& touch) {
  if (touch.IsTap()) HighlightWasTapped(std::string(m_HighlightedOptionIdentifier));
}

// --- Showing and hiding

// A screen that lay over the menu changes nothing for the preview, whose music went on.
void MenuView::Show() {
  // Read before the object is activated, as IsHidden looks at that very state.
  bool wasHidden = IsHidden();
  Owner().SetActive(true);
  if (m_ParentsAreaButtonController) m_ParentsAreaButtonController->Show();
  if (!wasHidden) return;
  Option* option = Find(m_HighlightedOptionIdentifier);
  if (option && option->Highlight) option->Highlight->OnMenuVisibilityChanged(true);
}

void MenuView::Hide() {
  Option* option = Find(m_HighlightedOptionIdentifier);
  // Told while the menu is still active, before the whole object goes off.
  if (option && option->Highlight) option->Highlight->OnMenuVisibilityChanged(false);
  if (m_ParentsAreaButtonController) m_ParentsAreaButtonController->Hide();
  Owner().SetActive(false);
}

void MenuView::OnWillTransitionIn() {
  if (m_ParentsAreaButtonController) m_ParentsAreaButtonController->Show();
}

void MenuView::OnWillTransitionOut() {
  // Stays on until OnEnable switches it off.
  SetShown(m_AlphaBlocker, true);
  // Each reference is cleared before Shutdown runs, so a later Clear has no preview left to send
  // out.
  for (Option& option : m_Options)
    if (option.Highlight) std::exchange(option.Highlight, nullptr)->Shutdown();
}

}  // namespace VornaletBundle
