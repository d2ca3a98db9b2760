#pragma once
// Lies on its button. Taken off it grows and follows the finger, and the camera comes closer to what is under
// it.
#include "engine/render/Renderer.h"
#include "modules/Wildmere/gui/ToolButtons.h"

namespace Wildmere {

class MagnifyingGlass final : public engine::Component {
 public:
  using Vector2 = engine::Vector2;
  using Vector3 = engine::Vector3;
  using Quaternion = engine::Quaternion;
  void Fields(engine::FieldVisitor& f) override { f("CenterMagnifier", CenterMagnifier); }
  void OnStart() override { Start(); }
  void OnFrame() override;
  void Enable();
  void Disable();
  void MoveTo(const Vector3& p, Vector2 screenCords);
  Vector2 ScreenCoordCenterMagnifier() const;
  engine::Ref<Wildmere::ZoomToolButton> ZoomToolButton;
  bool MagnifierOut = false;  // over the land

 private:
  void Start();
  void LieOn(const engine::SceneObject& icon) const;
  Quaternion TiltOf(const engine::SceneObject& icon) const;
  engine::Ref<engine::SceneObject> CenterMagnifier;
  engine::Ref<engine::Renderer> rend_;
  Vector3 lastPos_, originalPosition_, targetPosition_;
  Quaternion targetRotation_;
  float targetScaleWhenActive_ = 10, scaleTime_ = 0;
  bool started_ = false;
};

}  // namespace Wildmere
