/*
 * Turns the touches of one area into a button press. The first finger down is kept as the holder,
 * and up, exit, cancel and disable let it go again.
 */
#include "app/menu/spare/TouchAreaButton.h"

#include "engine/core/Fields.h"

using namespace engine;
using MirelTouch::TouchArea;

namespace VornaletBundle {

void TouchAreaButton::Fields(FieldVisitor& f) {
  f("m_AllowLongPress", m_AllowLongPress);
  f("m_Scaleable", m_Scaleable);
  f("m_ActiveScale", m_ActiveScale);
  f("m_BounceStrength", m_BounceStrength);
}

void TouchAreaButton::OnCreate() {
  if (!m_Scaleable) m_Scaleable = GetBelow<IScaleable>();
}
void TouchAreaButton::OnFrame() {
  if (m_Scaleable) m_Scaleable->UpdateScale();
}

// Without this, a button switched off while held would still have the larger scale as its target.
void TouchAreaButton::OnDisable() {
  m_Touch.reset();
  SetHeld(false);
}

void TouchAreaButton::SetHeld(bool held) {
  float scale = held ? m_ActiveScale : 1;
  if (m_Scaleable) m_Scaleable->SetTargetLocalScale({scale, scale});
}

void TouchAreaButton::OnTouchDown(TouchArea&, MirelTouch::Touch& touch) {
  // A weak pointer, so a touch that has vanished without an up no longer blocks the button.
  if (!m_Touch.expired()) return;
  m_Touch = touch.weak_from_this();
  SetHeld(true);
}

bool TouchAreaButton::Release(const MirelTouch::Touch& touch) {
  if (m_Touch.lock().get() != &touch) return false;
  m_Touch.reset();
  SetHeld(false);
  return true;
}

void TouchAreaButton::OnTouchUp(TouchArea& area, MirelTouch::Touch& touch) {
  // Release stands first, so the button shrinks back even when the press doesn't count.
  if (!Release(touch) || !area.HitTest(touch) || !(touch.IsTap() || m_AllowLongPress)) return;
  if (m_Scaleable) m_Scaleable->Bounce(m_BounceStrength);
  ButtonPressed();
}

}  // namespace VornaletBundle
