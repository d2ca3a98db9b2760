/*
 * Measures how far a body is by the nearest point of its colliders, not just its middle, and
 * pushes it along the line from the centre to its centre of mass.
 */
#include "modules/Drivlo/creatures/Explosion.h"

#include "engine/physics3d/Collider3D.h"

using namespace engine;

namespace Drivlo {

static float DistanceTo(const Rigidbody3D& body, const Vector3& place) {
  float nearest = Distance(body.WorldCenterOfMass(), place);
  for (const Collider3D* collider : body.AttachedColliders())
    nearest = std::min(nearest, Distance(collider->ClosestPoint(place), place));
  return nearest;
}

void Explosion::Throw(Rigidbody3D& body) const {
  float share = 1 - DistanceTo(body, center) / radius;
  // At 4 from the centre with a radius of 10 the share is 0.6; from 10 on nothing happens.
  if (share <= 0) return;
  Vector3 way = body.WorldCenterOfMass() - center + Vector3(0, upwards, 0);
  body.AddForce(way.Normalized() * strength * share, mode);
}

}  // namespace Drivlo
