/*
 * Brings a scrolled list to rest with an entry in the middle of the canvas. One observer waits
 * after a touch until the list is slow enough and then raises OnScrollRectStopped; the other looks
 * for an entry whose reach covers the middle and slides the content there. Vertical scrolling is
 * switched off for the slide and comes back with the next touch, so both observers have to work on
 * the same scroll view.
 */
#include "framework/parents/promo/ProductPromoFocus.h"

#include <cmath>

#include "engine/core/Time.h"

using namespace engine;
using MirelTouch::TouchArea;

namespace MirelProductPromo {

// Measured from the middle to one side: an entry 400 high with a size of 0.5 reaches 100 up and
// 100 down.
float ProductPromoFocusComponent::HalfHeight() const {
  return RectTransform::Of(&Owner())->SizeDelta().y * m_FocusAreaSizePercent * 0.5f;
}

// --- Scrolling

void ProductPromoScrollViewTouchAreaObserver::Fields(FieldVisitor& f) {
  f("m_ScrollRect", m_ScrollRect), f("m_ScrollStopMagnitude", m_ScrollStopMagnitude);
}
void ProductPromoScrollViewTouchAreaObserver::OnTouchDown(TouchArea&, MirelTouch::Touch&) {
  m_IsTouching = true;
  // Ends the wait left from the last touch, so the list doesn't snap under a finger.
  m_WaitingToStopCoroutine.Stop();
  m_ScrollRect->SetVertical(true);
}
void ProductPromoScrollViewTouchAreaObserver::OnTouchUp(TouchArea&, MirelTouch::Touch&) {
  m_IsTouching = false;
  m_WaitingToStopCoroutine.Stop();
  m_WaitingToStopCoroutine = StartRoutine(RunWaitingToStop());
}
// Looks once per frame. A list that is already slow enough is reported without waiting, and a
// scroll view that is gone ends the wait as well.
Routine ProductPromoScrollViewTouchAreaObserver::RunWaitingToStop() {
  while (m_ScrollRect && m_ScrollRect->Velocity().Length() > m_ScrollStopMagnitude) co_await NextFrame();
  if (!m_IsTouching) OnScrollRectStopped();
}

// --- The middle

void ProductPromoFocusTouchAreaObserver::Fields(FieldVisitor& f) {
  f("m_ScrollRect", m_ScrollRect), f("m_ContentTransform", m_ContentTransform);
  f("m_CanvasTransform", m_CanvasTransform), f("m_FocusComponents", m_FocusComponents);
  f("m_FocusAnimationLength", m_FocusAnimationLength), f("m_FocusAnimationCurve", m_FocusAnimationCurve);
  f("m_ProductPromoScrollViewTouchAreaObserver", m_ProductPromoScrollViewTouchAreaObserver);
}

void ProductPromoFocusTouchAreaObserver::OnStart() {
  if (!m_ProductPromoScrollViewTouchAreaObserver)
    m_ProductPromoScrollViewTouchAreaObserver = Get<ProductPromoScrollViewTouchAreaObserver>();
  m_ProductPromoScrollViewTouchAreaObserver->OnScrollRectStopped.Add(
      this, &ProductPromoFocusTouchAreaObserver::OnScrollRectStopped);
}

void ProductPromoFocusTouchAreaObserver::OnScrollRectStopped() {
  if (!m_ContentTransform) return;
  const float half = m_CanvasTransform ? m_CanvasTransform->Height() * 0.5f : 0;
  const float at = std::abs(m_ContentTransform->AnchoredPosition().y);
  for (const Ref<ProductPromoFocusComponent>& entry : m_FocusComponents) {
    if (!entry) continue;
    float middle = entry->LocalYPosition(), reach = entry->HalfHeight();
    // With half at 500, a middle of -1200 and a reach of 100, the content matches from 600 to 800,
    // and the target below is 700.
    if (at < std::abs(middle + reach) - half || at > std::abs(middle - reach) - half) continue;
    // The first match in the list wins, even if a later entry is nearer. Without a match the
    // content stays where it stopped.
    return RecenterToFocusPoint({0, std::abs(middle) - half});
  }
}

// The next finger lets it scroll again.
void ProductPromoFocusTouchAreaObserver::RecenterToFocusPoint(Vector2 anchoredPosition) {
  m_RecenterToFocusPointCoroutine.Stop();
  if (m_ScrollRect) {
    // Takes away the remaining speed, which would otherwise move the content against the slide.
    m_ScrollRect->StopMovement();
    m_ScrollRect->SetVertical(false);
  }
  m_RecenterToFocusPointCoroutine = StartRoutine(RunRecenterToFocusPoint(anchoredPosition));
}

Routine ProductPromoFocusTouchAreaObserver::RunRecenterToFocusPoint(Vector2 anchoredPosition) {
  const Vector2 start = m_ContentTransform->AnchoredPosition();
  // A length of 0 skips the loop, and the content jumps straight to its target.
  for (float t = 0; t < m_FocusAnimationLength; t += Time::DeltaTime()) {
    float way = Clamp01(m_FocusAnimationCurve.Evaluate(t / m_FocusAnimationLength));
    m_ContentTransform->SetAnchoredPosition(start + (anchoredPosition - start) * way);
    co_await NextFrame();
  }
  // The loop ends without a step at the full length, so the exact target is set here.
  m_ContentTransform->SetAnchoredPosition(anchoredPosition);
}

}  // namespace MirelProductPromo
