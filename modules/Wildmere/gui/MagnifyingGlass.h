#pragma once
// Lies on its button. Taken off it grows and follows the finger, and the camera comes closer to what is under
// it.
#include "modules/Wildmere/gui/BarButton.h"

namespace Wildmere {

class MagnifyingGlass final : public engine::Component {
 public:
  using Vector2 = engine::Vector2;
  void Fields(engine::FieldVisitor& f) override {
    f("m_Button", m_Button), f("m_CenterMagnifier", m_CenterMagnifier);
  }
  void OnFrame() override;
  void Enable();
  void Disable();
  void MoveTo(Vector2 screen);
  bool MagnifierOut() const { return isOut_; }
  Vector2 ScreenCoordCenterMagnifier() const { return m_CenterMagnifier->Position().XY(); }

 private:
  engine::Ref<BarButton> m_Button;
  engine::Ref<engine::SceneObject> m_CenterMagnifier;
  Vector2 target_;
  float tilt_ = 0;
  bool isOut_ = false;
};

}  // namespace Wildmere
