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
  _elevatorIndicator = elevatorIndicator->Get<IElevatorIndicatorSource>();
  if (_elevatorIndicator) _currentIndication.RestAt(_elevatorIndicator->GetFloorIndicatorValue());
}

void ElevatorIndicator::Tick() {
  if (!_elevatorIndicator) return;
  const float floor = _currentIndication.Tick(_elevatorIndicator->GetFloorIndicatorValue(), Time::DeltaTime(),
                                              {.stiffness = springSpeed, .damping = springDamping});
  const float shake = Random::Value() * shakeStrenght(floor) * ARM_SHAKE_MAX_ANGLE;
  armPivot->SetLocalEulerAngles({0, 0, ARM_ANGLE_MAX - 2 * ARM_ANGLE_MAX * indicatorPosition(floor) + shake});
}

}  // namespace Creakhall
