#pragma once
// The little globe that turns the land: it goes on for a while when the finger lets go.
#include "engine/render/Camera.h"
#include "toolkit/registry/SingleBehaviour.h"
#include "toolkit/touch/RoradeVoriz.h"

namespace engine {
class AudioSource;
}

namespace Wildmere {

class GuiElement;

class CameraRotation final : public Toolkit::SingleBehaviour<CameraRotation> {
 public:
  using Vector2 = engine::Vector2;
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  bool Active() const { return touch_.Alive(); }  // a finger turns it
  void Enable();
  void Disable();
  float Rotation = 0;  // radians
  // From what a camera looks at to the camera, on the ground.
  Vector3 Direction() const { return {std::sin(Rotation), 0, std::cos(Rotation)}; }

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  void Turn(float seconds);
  void PlaySound(float speed, float seconds) const;
  void ShowGlobe(float sign) const;
  engine::Ref<engine::Camera> guiCamera_;
  engine::Ref<engine::SceneObject> Globe;
  engine::Ref<GuiElement> GlobeGUI;
  engine::Ref<Toolkit::STTouch> touch_;
  engine::Ref<engine::AudioSource> sound_;
  Vector3 lastTouch_;  // in the GUI camera's view
  Vector3 tilt_;       // of the globe, as the scene has it
  float GlobeRadius = 1, accel_ = 0;
  Vector2 OverViewGlobeSpeed{6, 6}, ZoomViewGlobeSpeed{6, 6};  // to the left; to the right
  float OnTouchFriction = 2, NoTouchFriction = 1, MaxRotationSpeed = 1.2f;
};

}  // namespace Wildmere
