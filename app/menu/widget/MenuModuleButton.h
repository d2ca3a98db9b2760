#pragma once
// Turns touches on the widget into a press, or a long press after three seconds.
#include "engine/core/Event.h"
#include "engine/core/Fields.h"
#include "framework/play/touch/TouchArea.h"

namespace VornaletBundle {

class MenuModuleButton : public engine::Component, public MirelTouch::ITouchAreaObserver {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_LongPressTime", m_LongPressTime); }
  engine::Event<> OnPressed, OnLongPressed;

  void InterruptLongPress() { m_LongPress.Stop(); }
  void OnDisable() override;
  void OnTouchDown(MirelTouch::TouchArea&, MirelTouch::Touch& touch) override;
  void OnTouchExit(MirelTouch::TouchArea&, MirelTouch::Touch& touch) override;
  void OnTouchUp(MirelTouch::TouchArea&, MirelTouch::Touch& touch) override;
  void OnTouchCancelled(MirelTouch::TouchArea&, MirelTouch::Touch& touch) override;

 private:
  engine::Routine WaitForLongPress();
  float m_LongPressTime = 3;
  engine::Routine m_LongPress;
  std::weak_ptr<const MirelTouch::Touch> m_Touch;  // the one that it follows
};

}  // namespace VornaletBundle
