/*
 * Answers questions about walls from boxes that LateSetup copies out of the colliders once. Both
 * queries read only these copies, so they find nothing before LateSetup and do not follow a
 * collider that moves later.
 */
#include "modules/Creakhall/kitchen/RoomCollidersController.h"

#include <algorithm>
#include <limits>

using namespace engine;

namespace Creakhall {

void RoomCollidersController::LateSetup() {
  for (const Ref<Collider2D>& collider : colliders) {
    Bounds& bounds = bounds_.emplace_back(collider->GetBounds());
    // Changes the stored box, not the collider: half a unit of depth each way, so that a flat wall
    // also has thickness for rays and nearest points.
    bounds.extents.z = 0.5f;
  }
}

Vector3 RoomCollidersController::GetClosestPosition(const Vector3& position) const {
  const auto nearest = std::ranges::min_element(
      bounds_, {}, [&](const Bounds& bounds) { return bounds.SqrDistance(position); });
  if (nearest == bounds_.end()) return {};
  // Clamping leaves a position inside the box as it is; with x from 2 to 4, a position at 5
  // becomes 4.
  const Vector3 min = nearest->Min(), max = nearest->Max();
  return {Clamp(position.x, min.x, max.x), Clamp(position.y, min.y, max.y), Clamp(position.z, min.z, max.z)};
}

bool RoomCollidersController::Raycast(const Ray& ray, Vector2& hit) const {
  float nearest = std::numeric_limits<float>::infinity(), distance = 0;
  for (const Bounds& bounds : bounds_)
    if (bounds.Raycast(ray, distance)) nearest = std::min(nearest, distance);
  const bool hits = nearest < std::numeric_limits<float>::infinity();
  hit = hits ? (ray.origin + ray.direction * nearest).XY() : Vector2();
  return hits;
}

}  // namespace Creakhall
