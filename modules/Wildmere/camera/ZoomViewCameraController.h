#pragma once
// Looks at the land from near the ground. One finger pulls it along, and it follows an animal that was
// tapped.
#include "engine/render/Camera.h"
#include "toolkit/registry/SingleBehaviour.h"
#include "toolkit/touch/RoradeVoriz.h"

namespace Wildmere {

class AnimalGameObject;

class ZoomViewCameraController final : public Toolkit::SingleBehaviour<ZoomViewCameraController> {
 public:
  using Vector2 = engine::Vector2;
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void OnEnable() override;
  void OnDisable() override;
  void OnFrame() override;
  void ResetAt(const Vector3& at);              // comes down there
  void Rise();                                  // on its way back
  void TargetAnimal(AnimalGameObject& animal);  // not when it is far away
  void Lock(bool lock) { locked_ = lock; }

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  void Tap(Vector2 screen);
  void Drag();
  Vector3 PositionFor(const Vector3& aim, float distance, float angle) const;
  void Place();
  engine::Routine Fly(float from, float to, float seconds);
  float m_Dist = 9, m_Angle = 0.42f, m_MinCamGroundDist = 1.6f, m_FollowDist = 5, m_FollowAngle = 0.4f;
  Vector3 aim_, targetAim_, camPos_;
  engine::Ref<AnimalGameObject> follow_;
  engine::Ref<Toolkit::STTouch> touch_;
  Vector2 firstTouch_, lastTouch_;
  bool moved_ = false, locked_ = false, isInTree_ = false;
  float lift_ = 0;  // how far it is above its place, on the way down and up
};

}  // namespace Wildmere
