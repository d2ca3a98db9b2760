#include "framework/base/spare/ShakeDetector.h"

#include "engine/core/Fields.h"
#include "engine/input/Input.h"

using namespace engine;

namespace MirelUtils {

void ShakeDetector::Fields(FieldVisitor& f) { f("m_ShakeAllowance", m_ShakeAllowance); }

void ShakeDetector::OnStart() {
  LowPassFilterFactor = 1 / 60.0f;
  LowPassValue = Input::Acceleration();
}

void ShakeDetector::OnStep() {
  Vector3 acceleration = Input::Acceleration();
  LowPassValue = Lerp(LowPassValue, acceleration, LowPassFilterFactor);
  if ((acceleration - LowPassValue).SqrLength() >= m_ShakeAllowance) ShakeDetected(this);
}

}  // namespace MirelUtils
