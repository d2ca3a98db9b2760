/*
 * Moves a point towards its destination on the ground, asking WayAround for a direction at each
 * step and turning the yaw towards it at a limited rate.
 */
#include "modules/Drivlo/creatures/Walker.h"

#include "engine/physics3d/Physics3D.h"
#include "engine/physics3d/Rigidbody3D.h"

using namespace engine;

namespace Drivlo {

void Walker::Walk(float seconds) {
  Vector3 way = destination - position;
  way.y = 0;
  float left = way.Length() - stoppingDistance;
  if (left <= 0 || speed <= 0) return;
  Vector3 ahead = WayAround(way.Normalized());
  // The step is cut to what is left, so it can't overshoot the stopping distance.
  position += ahead * std::min(speed * seconds, left);
  yaw = MoveTowardsAngle(yaw, std::atan2(ahead.x, ahead.z) * kRadToDeg, angularSpeed * seconds);
}

// It slides along houses. What can be pushed is pushed.
Vector3 Walker::WayAround(const Vector3& way) const {
  RaycastHit3D hit = Physics3D::SphereCast({position + Vector3(0, radius + 0.5f, 0), way}, radius, radius * 2,
                                           {kDefaultQueryLayers, false});
  if (!hit || (hit.Body() && !hit.Body()->IsKinematic())) return way;
  Vector3 wall(hit.normal.x, 0, hit.normal.z), along = way - wall.Normalized() * Dot(way, wall.Normalized());
  // Straight into a wall nothing is left to slide along, so it goes sideways: heading along z, it
  // turns to minus x.
  return along.Length() > 0.1f ? along.Normalized() : Vector3(-way.z, 0, way.x);
}

}  // namespace Drivlo
