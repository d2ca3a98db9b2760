/*
 * Moves the header and the tabs, and decides from scrolling when the header should move. Both
 * animations are routines that advance once a frame along a curve; starting one stops its
 * predecessor, so two runs never write to the same elements at once. TabScrollRectComponent
 * animates nothing itself: it listens to its scroll view and calls the expand or collapse action
 * that it was given.
 */
#include "framework/parents/area/Animations.h"

#include <cmath>

#include "engine/core/Time.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/RectTransform.h"

using namespace engine;

namespace MirelParentsArea {

// --- The header

void HeaderAnimationBaseComponent::Fields(FieldVisitor& f) {
  f("m_AnimationLength", m_AnimationLength), f("m_AnimationCurve", m_AnimationCurve);
  f("m_PseudoHeaderLayoutElement", m_PseudoHeaderLayoutElement);
  f("m_HeaderContainerRectTransform", m_HeaderContainerRectTransform);
  f("m_HeaderHeight", m_HeaderHeight);
  f("m_TopSpaceLayoutElement", m_TopSpaceLayoutElement), f("m_TopSpaceHeight", m_TopSpaceHeight);
  f("m_BottomSpaceLayoutElement", m_BottomSpaceLayoutElement), f("m_BottomSpaceHeight", m_BottomSpaceHeight);
  f("m_TitleLayoutElement", m_TitleLayoutElement), f("m_TitleSpaceHeight", m_TitleSpaceHeight);
  f("m_TitleCanvasGroup", m_TitleCanvasGroup), f("m_TitleRectTransform", m_TitleRectTransform);
  f("m_TitleAnchoredYPosition", m_TitleAnchoredYPosition);
}

void HeaderAnimationBaseComponent::Run(bool collapses) {
  StopRoutine(m_AnimationRoutine);
  m_AnimationRoutine = StartRoutine(Animate(collapses));
}

Routine HeaderAnimationBaseComponent::Animate(bool collapses) {
  // Guards the division below. Nothing is applied in this case, not even the end state, so the
  // header stays as it is.
  if (m_AnimationCurve.Empty() || m_AnimationLength <= 0) co_return;
  for (float elapsed = 0; elapsed < m_AnimationLength; elapsed += Time::DeltaTime()) {
    // Clamped, so a curve that overshoots can't push the sizes past their two ends.
    float t = Clamp01(m_AnimationCurve(elapsed / m_AnimationLength));
    // Expanding mirrors the same curve: at t = 0.25 a collapse applies 0.25 and an expansion 0.75.
    Apply(collapses ? t : 1 - t);
    co_await NextFrame();
  }
  // The loop can end short of the goal: with a length of 0.25 and frames of 0.1 it last shows 0.2.
  // This sets the exact end.
  Apply(collapses ? 1.0f : 0.0f);
}

static void SetPreferredHeight(const Ref<LayoutElement>& element, float height) {
  if (element) element->SetPreferredHeight(height);
}

// Takes 0 for expanded and 1 for collapsed; parts that aren't set are skipped. With the default
// heights of 150 and 125, 0.4 gives 150 - 0.4 * 25 = 140, and the title's alpha is 0.6.
void HeaderAnimationBaseComponent::Apply(float collapsed) {
  float height = m_HeaderHeight.At(collapsed);
  SetPreferredHeight(m_PseudoHeaderLayoutElement, height);
  if (m_HeaderContainerRectTransform) m_HeaderContainerRectTransform->SetSize(kVertical, height);
  SetPreferredHeight(m_TopSpaceLayoutElement, m_TopSpaceHeight.At(collapsed));
  SetPreferredHeight(m_BottomSpaceLayoutElement, m_BottomSpaceHeight.At(collapsed));
  SetPreferredHeight(m_TitleLayoutElement, m_TitleSpaceHeight.At(collapsed));
  if (m_TitleCanvasGroup) m_TitleCanvasGroup->SetAlpha(1 - collapsed);
  if (m_TitleRectTransform)
    m_TitleRectTransform->SetAnchoredPosition(
        {m_TitleRectTransform->AnchoredPosition().x, m_TitleAnchoredYPosition.At(collapsed)});
}

// --- A tab

void TabViewElementAnimation::Fields(FieldVisitor& f) {
  f("m_AnimationLength", m_AnimationLength), f("m_AnimationCurve", m_AnimationCurve);
  f("m_XOffsetStartingPosition", m_XOffsetStartingPosition), f("m_CanvasGroup", m_CanvasGroup);
}
// Remembered before a run moves the tab. Read at the start of a run, it could be the shifted
// position of one just interrupted.
void TabViewElementAnimation::OnCreate() { m_EndXPosition = Get<RectTransform>()->AnchoredPosition().x; }

void TabViewElementAnimation::RunAnimation() {
  StopRoutine(m_AnimationRoutine);
  m_AnimationRoutine = StartRoutine(Animate());
}

Routine TabViewElementAnimation::Animate() {
  RectTransform& rect = *RectTransform::Of(&Owner());
  for (float elapsed = 0; elapsed < m_AnimationLength; elapsed += Time::DeltaTime()) {
    float t = Clamp01(m_AnimationCurve(elapsed / m_AnimationLength));
    // With the default offset of 150 the tab is 150 away from its end at t = 0 and 75 away at t =
    // 0.5.
    rect.SetAnchoredPosition({m_EndXPosition + m_XOffsetStartingPosition * (1 - t), 0});
    if (m_CanvasGroup) m_CanvasGroup->SetAlpha(t);
    co_await NextFrame();
  }
  rect.SetAnchoredPosition({m_EndXPosition, rect.AnchoredPosition().y});
  if (m_CanvasGroup) m_CanvasGroup->SetAlpha(1);
}

// --- Its scroll view

void TabScrollRectComponent::Fields(FieldVisitor& f) {
  f("m_ScrollRectObserver", m_ScrollRectObserver);
  f("m_ScrollContentNormalizedTop", m_ScrollContentNormalizedTop);
}

void TabScrollRectComponent::OnStart() {
  // Half of the height that the header gives up: 150 and 125 make 12.5. It is worked out only
  // here, so both heights must be set before OnStart.
  m_HeaderAnimationDraggingThreshold = (HeaderExpandHeight - HeaderCollapseHeight) * 0.5f;
  m_ScrollRectObserver->BeginDragAction = {this, &TabScrollRectComponent::OnBeginDrag};
  m_ScrollRectObserver->EndDragAction = {this, &TabScrollRectComponent::OnEndDrag};
  m_RestingPosition = m_ScrollRectObserver->ScrollRect()->Content()->AnchoredPosition().y;
}
void TabScrollRectComponent::OnDestroy() {
  if (!m_ScrollRectObserver) return;
  // The actions point to this component, so they must not stay with an observer that outlives it.
  m_ScrollRectObserver->BeginDragAction = m_ScrollRectObserver->EndDragAction = {};
}

void TabScrollRectComponent::OnBeginDrag() {
  m_IsDragging = true;
  auto& changed = m_ScrollRectObserver->ScrollRect()->OnValueChanged;
  // Without this each drag would add one more call per change. Listening goes on after the drag,
  // because the coasting has to be heard too.
  heard_.End();
  heard_.To(changed, this, &TabScrollRectComponent::OnValueChanged);
}
void TabScrollRectComponent::OnEndDrag() {
  m_IsDragging = false;
  Decide();
}

void TabScrollRectComponent::OnValueChanged(Vector2) {
  ScrollRect& scroll = *m_ScrollRectObserver->ScrollRect();
  if (m_IsDragging) {
    float moved = scroll.Content()->AnchoredPosition().y - m_RestingPosition;
    // A smaller move waits for OnEndDrag, which decides in any case.
    if (std::abs(moved) > m_HeaderAnimationDraggingThreshold) Decide();
    return;
  }
  // It coasts. Back at its top it stands still at once.
  float speed = scroll.Velocity().y;
  // The top is at 1, and the limit just below it allows for rounding. A speed of exactly 0 there
  // skips the stop and goes straight to Decide.
  if (scroll.VerticalNormalizedPosition() < m_ScrollContentNormalizedTop || speed > 0) return;
  if (speed < 0) {
    scroll.SetVerticalNormalizedPosition(1);
    scroll.StopMovement();
  }
  Decide();
}

// Keeps no memory of its last answer, so during a long drag the same action is called again at
// each change. Whoever sets the actions must expect repeats.
void TabScrollRectComponent::Decide() {
  bool isAtTop =
      m_ScrollRectObserver->ScrollRect()->VerticalNormalizedPosition() >= m_ScrollContentNormalizedTop;
  (isAtTop ? ExpandHeaderAction : CollapseHeaderAction)();
}

}  // namespace MirelParentsArea
