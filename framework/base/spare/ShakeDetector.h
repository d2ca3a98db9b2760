#pragma once
// Tells when the device is shaken: in every physics step in which its motion is far from what it was lately.
#include "engine/core/Event.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace MirelUtils {

class ShakeDetector : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnStep() override;

  engine::Event<ShakeDetector*> ShakeDetected;
  float ShakeAllowance() const { return m_ShakeAllowance; }
  void SetShakeAllowance(float allowance) { m_ShakeAllowance = allowance; }

  float LowPassFilterFactor = 0;  // how quickly the slow copy follows, 0..1
  engine::Vector3 LowPassValue;

 private:
  float m_ShakeAllowance = 5;  // g squared
};

}  // namespace MirelUtils
