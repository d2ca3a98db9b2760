#pragma once
// A button on a touch area: grows while it is held, bounces and reports when it is tapped.
#include "app/menu/controls/Positionable.h"
#include "engine/core/Event.h"
#include "framework/play/touch/TouchArea.h"

namespace VornaletBundle {

class TouchAreaButton : public engine::Component, public MirelTouch::ITouchAreaObserver {
 public:
  void Fields(engine::FieldVisitor& f) override;
  engine::Event<> ButtonPressed;
  void OnCreate() override;
  void OnFrame() override;
  void OnDisable() override;
  void OnTouchDown(MirelTouch::TouchArea& area, MirelTouch::Touch& touch) override;
  void OnTouchUp(MirelTouch::TouchArea& area, MirelTouch::Touch& touch) override;
  void OnTouchExit(MirelTouch::TouchArea&, MirelTouch::Touch& touch) override { Release(touch); }
  void OnTouchCancelled(MirelTouch::TouchArea&, MirelTouch::Touch& touch) override { Release(touch); }

 private:
  bool Release(const MirelTouch::Touch& touch);  // false when another finger holds it
  void SetHeld(bool held);
  bool m_AllowLongPress = false;
  engine::Ref<IScaleable> m_Scaleable;
  float m_ActiveScale = 1.2f, m_BounceStrength = 0.1f;
  std::weak_ptr<const MirelTouch::Touch> m_Touch;
};

}  // namespace VornaletBundle
