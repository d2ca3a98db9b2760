/*
 * Turns pointer events over a rectangle into events for listeners and passes them on to other
 * detectors and, for clicks, to buttons. The handlers share one order: drop what lies outside the
 * rectangle, raise the own event, then pass the pointer event on; a receiving detector tests its
 * own rectangle again. A swipe is worked out at the end of a drag from the position stored at its
 * beginning.
 */
#include "framework/parents/spare/HostInputEventDetector.h"

#include <cmath>

#include "engine/ui/Button.h"
#include "engine/ui/RectTransform.h"

using namespace engine;

namespace MirelStore {

void HostInputEventDetector::Fields(FieldVisitor& f) {
  f("m_MinimumSwipeDistance", m_MinimumSwipeDistance);
  f("m_PassThroughEventInterfaceDetectors", m_PassThroughEventInterfaceDetectors);
  f("m_OnPointerClickPassThroughButtons", m_OnPointerClickPassThroughButtons);
}

bool HostInputEventDetector::Contains(const PointerEvent& event) const {
  return GetRectTransform().ContainsScreenPoint(event.position, event.PressCamera());
}

void HostInputEventDetector::PassOn(PointerEvent& event, Handler handler) {
  // Only the detector itself is skipped, so the lists must not form a ring: two detectors naming
  // each other would call back and forth without end.
  for (const Ref<HostInputEventDetector>& other : m_PassThroughEventInterfaceDetectors)
    if (other && other != this) (*other.*handler)(event);
}

void HostInputEventDetector::OnPointerClick(PointerEvent& event) {
  if (!Contains(event)) return;
  TapEvent();
  PassOn(event, &HostInputEventDetector::OnPointerClick);
  for (const Ref<Button>& button : m_OnPointerClickPassThroughButtons)
    if (button && button->GetRectTransform().ContainsScreenPoint(event.position, event.PressCamera()))
      button->OnPointerClick(event);
}

void HostInputEventDetector::OnInitializePotentialDrag(PointerEvent& event) {
  if (!Contains(event)) return;
  InitializePotentialDrag(event);
  PassOn(event, &HostInputEventDetector::OnInitializePotentialDrag);
}

void HostInputEventDetector::OnBeginDrag(PointerEvent& event) {
  if (!Contains(event)) return;
  BeginDrag(event);
  m_StartPosition = event.position;
  PassOn(event, &HostInputEventDetector::OnBeginDrag);
}

void HostInputEventDetector::OnDrag(PointerEvent& event) {
  if (!Contains(event)) return;
  Drag(event);
  PassOn(event, &HostInputEventDetector::OnDrag);
}

void HostInputEventDetector::OnEndDrag(PointerEvent& event) {
  if (!Contains(event)) return;
  EndDrag(event);
  SwipeDirection direction =
      DetectSwipe(event.position - m_StartPosition, static_cast<float>(m_MinimumSwipeDistance));
  // EndDrag has been raised by now, so listeners hear of the drag's end before the swipe.
  if (direction != SwipeDirection::None) SwipeEvent(direction);
  PassOn(event, &HostInputEventDetector::OnEndDrag);
}

HostInputEventDetector::SwipeDirection HostInputEventDetector::DetectSwipe(Vector2 way,
                                                                           float minimumDistance) {
  // With a minimum of 50, a way of (30, 30) is about 42 long and gives None.
  if (std::hypot(way.x, way.y) < minimumDistance) return SwipeDirection::None;
  // (60, -20) gives Right. When both parts are equal, as in (40, 40), the vertical one decides and
  // gives Up.
  if (std::abs(way.x) > std::abs(way.y)) return way.x > 0 ? SwipeDirection::Right : SwipeDirection::Left;
  return way.y > 0 ? SwipeDirection::Up : SwipeDirection::Down;
}

}  // namespace MirelStore
