/*
 * Turns pointer events into a press that ends as a tap or a drag, and swings the selected button's
 * icon. A press starts the hold and a pointer exit ends it. If the finger is still down on exit it
 * was dragged off, otherwise it was a tap.
 */
#include "modules/Wildmere/gui/BarButton.h"

#include "engine/core/Time.h"

using namespace engine;

namespace Wildmere {

void BarButton::Press() {
  isHeld_ = true;
  OnPress(this);
}
void BarButton::OnPointerEnter(PointerEvent& event) {
  if (m_AllowRollover && event.held && !isHeld_) Press();
}
void BarButton::OnPointerExit(PointerEvent& event) {
  // Clearing the flag here gives one press at most one ending; an exit without a press does
  // nothing.
  if (!std::exchange(isHeld_, false)) return;
  if (event.held)
    OnDragOff(this, event.finger);
  else
    OnTap(this);
}

void BarButton::Select(bool selected) {
  isSelected_ = selected;
  if (m_Ring) m_Ring->SetActive(selected);
}

// The chosen one's icon swings.
void BarButton::OnFrame() {
  // After deselection this runs on until lift_ is back at 0, at most 0.2 seconds.
  if (!m_SelectedTarget || (!isSelected_ && lift_ == 0)) return;
  lift_ = MoveTowards(lift_, isSelected_ ? 1.0f : 0.0f, Time::DeltaTime() * 5);
  time_ = isSelected_ ? time_ + Time::DeltaTime() : 0;
  m_SelectedTarget->SetLocalEulerAngles({0, 0, 9 * lift_ * std::sin(time_ * 4)});
  m_SelectedTarget->SetLocalScale(1 + 0.12f * lift_);
}

}  // namespace Wildmere
