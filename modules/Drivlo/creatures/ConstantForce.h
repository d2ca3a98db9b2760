#pragma once
// Pushes and turns its object's body in every step, until it is told otherwise.
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace Drivlo {

class ConstantForce final : public engine::Component {
 public:
  void OnStep() override;
  void Stop();

  engine::Vector3 force, torque;                  // as the world stands
  engine::Vector3 relativeForce, relativeTorque;  // as the body stands
};

}  // namespace Drivlo
