/*
 * Works out at each step how far the car's speed is from what the motor asks for, and how much it
 * slides sideways. A motor wheel also sets the car's gripLeft.
 */
#include "modules/Drivlo/spare/SimpleCarWheel.h"

#include "modules/Drivlo/car/CarController.h"

using namespace engine;

namespace Drivlo {

void SimpleCarWheel::Fields(FieldVisitor& f) {
  f("m_IsMotor", isMotor), f("m_MinForwardFriction", minForwardFriction),
      f("m_MaxForwardFriction", maxForwardFriction);
}

void SimpleCarWheel::OnStart() { car_ = GetAbove<CarController>(); }

void SimpleCarWheel::OnStep() {
  if (!car_) return;
  // With 2 and 10 the grip falls to 0.2 while braking and is 1 otherwise.
  if (isMotor)
    car_->gripLeft = (car_->brakeInput > 0 ? minForwardFriction : maxForwardFriction) / maxForwardFriction;
  const float top = car_->TopSpeed(), wanted = car_->motorInput / CarController::kFullMotor * top;
  const Vector3 velocity = car_->Get<Rigidbody3D>()->PointVelocity(Owner().Position());
  grounded_ = car_->TouchesGround(Owner().Position());
  // Full motor at half the top speed gives 0.5.
  forwardSlipRatio_ = grounded_ ? (wanted - car_->Speed()) / top : 0;
  sidewaysSlipRatio_ = grounded_ ? Dot(velocity, car_->Owner().Right()) / top : 0;
  driftFactor_ = (std::abs(forwardSlipRatio_) + std::abs(sidewaysSlipRatio_)) * 0.5f;
}

}  // namespace Drivlo
