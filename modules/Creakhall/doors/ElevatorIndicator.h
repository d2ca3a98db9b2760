#pragma once
// The needle that shows where an elevator is.
#include "engine/animation/Curve.h"
#include "toolkit/loop/MasterBehaviour.h"
#include "toolkit/motion/Spring.h"

namespace Creakhall {

class IElevatorIndicatorSource {
 public:
  virtual ~IElevatorIndicatorSource() = default;
  virtual float GetFloorIndicatorValue() const = 0;  // 1 at the top, 0 at the bottom
};

class ElevatorIndicator : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void LateSetup() override;
  void Tick() override;

 private:
  static constexpr float ARM_ANGLE_MAX = 66, ARM_SHAKE_MAX_ANGLE = 8;  // degrees
  engine::Ref<engine::SceneObject> armPivot, elevatorIndicator;        // what has the source
  engine::Ref<IElevatorIndicatorSource> elevatorIndicator_;
  engine::Curve indicatorPosition = engine::Curve::Linear(0, 1), shakeStrenght{"0"};
  float springSpeed = 10, springDamping = 10;
  Toolkit::Spring currentIndication_{0.5f};
};

}  // namespace Creakhall
