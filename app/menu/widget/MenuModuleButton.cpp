/*
 * Follows one touch at a time, from its start to its lifting, cancelling or long press. Each
 * handler compares the touch it is given with m_Touch, so other fingers have no effect.
 */
#include "app/menu/widget/MenuModuleButton.h"

using namespace engine;
using MirelTouch::TouchArea;

namespace VornaletBundle {

void MenuModuleButton::OnDisable() {
  InterruptLongPress();
  m_Touch.reset();
}

void MenuModuleButton::OnTouchDown(TouchArea&, MirelTouch::Touch& touch) {
  // A second finger is ignored while the first touch still exists.
  if (!m_Touch.expired() || !IsActiveAndEnabled()) return;
  m_Touch = touch.weak_from_this();
  InterruptLongPress();
  m_LongPress = StartRoutine(WaitForLongPress());
}

// The touch is no longer the button's afterwards: lifting it presses nothing.
Routine MenuModuleButton::WaitForLongPress() {
  co_await Seconds(m_LongPressTime);
  m_Touch.reset();
  OnLongPressed();
}

void MenuModuleButton::OnTouchExit(TouchArea&, MirelTouch::Touch& touch) {
  // Only the waiting ends. The touch stays the button's, so lifting it can still count as a tap.
  if (m_Touch.lock().get() == &touch) InterruptLongPress();
}

void MenuModuleButton::OnTouchUp(TouchArea&, MirelTouch::Touch& touch) {
  if (m_Touch.lock().get() != &touch) return;
  InterruptLongPress();
  m_Touch.reset();
  if (touch.IsTap()) OnPressed();
}

void MenuModuleButton::OnTouchCancelled(TouchArea&, MirelTouch::Touch& touch) {
  if (m_Touch.lock().get() != &touch) return;
  InterruptLongPress();
  m_Touch.reset();
}

}  // namespace VornaletBundle
