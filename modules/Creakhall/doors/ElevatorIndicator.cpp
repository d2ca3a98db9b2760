/*
 * Turns a needle towards the value its source reports, through a damped spring so that it swings
 * rather than jumps. Without a source it stays as it is.
 */
#include "modules/Creakhall/doors/ElevatorIndicator.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"

using namespace engine;

namespace Creakhall {

void ElevatorIndicator::Fields(FieldVisitor& f) {
  f("armPivot", armPivot), f("elevatorIndicator", elevatorIndicator);
  f("indicatorPosition", indicatorPosition), f("shakeStrenght", shakeStrenght);
  f("springSpeed", springSpeed), f("springDamping", springDamping);
}

void ElevatorIndicator::LateSetup() {
  elevatorIndicator_ = elevatorIndicator->Get<IElevatorIndicatorSource>();
  // Starting at rest on the present value keeps the needle from sweeping there at first.
  if (elevatorIndicator_) currentIndication_.RestAt(elevatorIndicator_->GetFloorIndicatorValue());
}

void ElevatorIndicator::Tick() {
  if (!elevatorIndicator_) return;
  const float floor = currentIndication_.Tick(elevatorIndicator_->GetFloorIndicatorValue(), Time::DeltaTime(),
                                              {.stiffness = springSpeed, .damping = springDamping});
  const float shake = Random::Value() * shakeStrenght(floor) * ARM_SHAKE_MAX_ANGLE;
  // Position 0 gives 66 degrees, 0.5 gives 0 and 1 gives -66, before the shake.
  armPivot->SetLocalEulerAngles({0, 0, ARM_ANGLE_MAX - 2 * ARM_ANGLE_MAX * indicatorPosition(floor) + shake});
}

}  // namespace Creakhall
