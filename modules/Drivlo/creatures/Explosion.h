#pragma once
// Throws a body away from a place, weaker the farther it is. A centre that is lowered throws it up, too.
#include "engine/physics3d/Rigidbody3D.h"

namespace Drivlo {

struct Explosion {
  float strength = 0;
  engine::Vector3 center;
  float radius = 0, upwards = 0;
  engine::ForceMode3D mode = engine::ForceMode3D::kImpulse;

  void Throw(engine::Rigidbody3D& body) const;
};

}  // namespace Drivlo
