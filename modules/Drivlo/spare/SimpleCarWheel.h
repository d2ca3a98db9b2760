#pragma once
// Holds less while it brakes, and says how much it slips.
#include "engine/core/Fields.h"
#include "engine/scene/Component.h"

namespace Drivlo {

class CarController;

class SimpleCarWheel final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnStep() override;
  // As of the last step, in shares of the car's top speed.
  float getForwardSlipRatio() const { return forwardSlipRatio_; }
  float getSidewaysSlipRatio() const { return sidewaysSlipRatio_; }
  float getDriftFactor() const { return driftFactor_; }
  bool IsGrounded() const { return grounded_; }

 private:
  engine::Ref<CarController> car_;
  float forwardSlipRatio_ = 0, sidewaysSlipRatio_ = 0, driftFactor_ = 0;
  float minForwardFriction = 2, maxForwardFriction = 10;
  bool grounded_ = true, isMotor = false;
};

}  // namespace Drivlo
