#pragma once
// The child holds a finger on the ground where the car shall go: it steers there, and backs up when the place
// lies behind it. A car that is stuck or lies on its roof is lifted back onto its wheels, and one whose
// device is shaken hops. It can also be asked how much it stands in.
#include <utility>
#include <vector>

#include "engine/animation/AnimationState.h"
#include "engine/physics3d/Contact3D.h"
#include "modules/Drivlo/car/CarRig.h"

namespace engine {
class Camera;
}

namespace Drivlo {

class QVCarExternalInputTouch final : public CarExternalInput, public engine::ITrigger3DHandler {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnFrame() override;

  // Until it stops, the car meets nothing and counts what it lies in.
  void StartNoticingCollisions();
  void StopNoticingCollisions();
  int collisionCount = 0;
  void OnTriggerEnter(engine::Collider3D& other) override;
  void OnTriggerExit(engine::Collider3D& other) override;

  float driveDirection = 1;

 private:
  void ReadPointer();
  void Steer(const engine::Vector3& to);
  void TurnEngine();
  void CheckStuck();
  void CheckShake();
  void Unstick();
  engine::Routine LiftFree();

  float TOUCHES_FORWARD_ANGLE = 105, resetTime = 2, motionlessThreshold = 1, motorFactor = 1000,
        brakeFactor = 0;
  float motorInput_ = 0, steerValue_ = 0, brakeInput_ = 0;
  float stuckWithWheelsUpTimer_ = 0, stuckWithWheelsDownTimer_ = 0, shakeTimer_ = 0;
  bool noticeCollisions_ = false;
  engine::Ref<engine::SceneObject> carEngine;
  engine::Ref<engine::Camera> m_Camera;
  std::vector<std::pair<engine::Ref<engine::Collider3D>, bool>>
      colliderTriggerStates_;  // of the body; wheels are no part
};

}  // namespace Drivlo
