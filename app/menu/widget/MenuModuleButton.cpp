#include "app/menu/widget/MenuModuleButton.h"

using namespace engine;
using MirelTouch::TouchArea;

namespace VornaletBundle {

void MenuModuleButton::OnDisable() {
  InterruptLongPress();
  m_Touch = nullptr;
}

void MenuModuleButton::OnTouchDown(TouchArea&, MirelTouch::Touch& touch) {
  if (m_Touch || !IsActiveAndEnabled()) return;
  m_Touch = &touch;
  InterruptLongPress();
  m_LongPress = StartRoutine(WaitForLongPress());
}

// The touch is no longer the button's afterwards: lifting it presses nothing.
Routine MenuModuleButton::WaitForLongPress() {
  co_await Seconds(m_LongPressTime);
  m_Touch = nullptr;
  OnLongPressed();
}

void MenuModuleButton::OnTouchExit(TouchArea&, MirelTouch::Touch& touch) {
  if (m_Touch == &touch) InterruptLongPress();
}

void MenuModuleButton::OnTouchUp(TouchArea&, MirelTouch::Touch& touch) {
  if (m_Touch != &touch) return;
  InterruptLongPress();
  m_Touch = nullptr;
  if (touch.IsTap()) OnPressed();
}

void MenuModuleButton::OnTouchCancelled(TouchArea&, MirelTouch::Touch& touch) {
  if (m_Touch != &touch) return;
  InterruptLongPress();
  m_Touch = nullptr;
}

}  // namespace VornaletBundle
