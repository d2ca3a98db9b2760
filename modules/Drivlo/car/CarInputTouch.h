#pragma once
// The child holds a finger on the ground where the car shall go: it steers there, and backs up when the place
// lies behind it. A tap on the car itself sounds its horn. A car that is stuck or lies on its roof is lifted
// back onto its wheels.
#include "engine/core/Fields.h"
#include "engine/scene/Component.h"

namespace Drivlo {

class CarController;

class QVCarExternalInputTouch final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnFrame() override;
  void Honk();
  float driveDirection = 1;

 private:
  bool TakesPointer();  // false while a button has it, or the horn
  bool IsOnCar() const;
  void Steer(const engine::Vector3& to);
  void CheckStuck();
  void CheckShake();
  void Unstick();
  engine::Routine LiftFree();

  engine::Ref<CarController> m_CarControl;
  float TOUCHES_FORWARD_ANGLE = 105, resetTime = 2, motionlessThreshold = 1, motorFactor = 1000,
        brakeFactor = 0;
  float motorInput = 0, steerValue = 0, brakeInput = 0;
  float stuckWithWheelsUpTimer = 0, stuckWithWheelsDownTimer = 0, shakeTimer = 0;
  bool pointerIsTaken_ = false;
};

}  // namespace Drivlo
