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
  if (_elevatorIndicator) _currentIndication = _elevatorIndicator->GetFloorIndicatorValue();
}

void ElevatorIndicator::Tick() {
  if (!_elevatorIndicator) return;
  const float seconds = Time::DeltaTime();
  _springVelocity -= _springVelocity * springDamping * seconds;
  _springVelocity +=
      (_elevatorIndicator->GetFloorIndicatorValue() - _currentIndication) * springSpeed * seconds;
  _currentIndication += _springVelocity * seconds;
  const float shake = Random::Value() * shakeStrenght(_currentIndication) * ARM_SHAKE_MAX_ANGLE;
  armPivot->SetLocalEulerAngles(
      {0, 0, ARM_ANGLE_MAX - 2 * ARM_ANGLE_MAX * indicatorPosition(_currentIndication) + shake});
}

}  // namespace Creakhall
