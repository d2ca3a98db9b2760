/*
 * Tells where a plant can be by comparing its position with the room's box and the tops of the
 * listed shelves. The queries below and above a position pick the nearest enabled shelf that
 * covers it, and the one below falls back on the main floor. SolveShelfCollision builds on the
 * query above, while ClampPositionToWalls uses the box alone.
 */
#include "modules/Greenvat/room/CollisionManager.h"

#include <algorithm>

using namespace engine;

namespace Greenvat {

void CollisionManager::Fields(FieldVisitor& f) {
  f("center", sceneBounds.center), f("extents", sceneBounds.extents), f("shelfs", shelfs);
}

static FloorInfo On(LabShelf& shelf, const Vector3& position) {
  return {{position.x, shelf.TopAt(position.x), position.z}, {0, 1, 0}, shelf.Surface(), &shelf, true};
}

FloorInfo CollisionManager::GetFloorInfoOnMainFloor(const Vector3& position) const {
  const Vector3 min = sceneBounds.Min(), max = sceneBounds.Max();
  return {{position.x, min.y, position.z},
          {0, 1, 0},
          Bounds::MinMax(min, {max.x, min.y, max.z}),
          nullptr,
          position.y >= min.y};
}

// A top at exactly the position counts as below, and GetFloorInfoAbovePosition leaves it out, so a
// plant at height 9 on a shelf whose top is 9 finds it here only.
FloorInfo CollisionManager::GetFloorInfoBelowPosition(const Vector3& position) const {
  FloorInfo found = GetFloorInfoOnMainFloor(position);
  for (const Ref<LabShelf>& shelf : shelfs) {
    if (!shelf->IsActiveAndEnabled() || !shelf->Covers(position)) continue;
    const float top = shelf->TopAt(position.x);
    if (top <= position.y && top > found.point.y) found = On(*shelf, position);
  }
  return found;
}

FloorInfo CollisionManager::GetFloorInfoAbovePosition(const Vector3& position) const {
  FloorInfo found;
  for (const Ref<LabShelf>& shelf : shelfs) {
    if (!shelf->IsActiveAndEnabled() || !shelf->Covers(position)) continue;
    const float top = shelf->TopAt(position.x);
    if (top > position.y && (!found.isValid || top < found.point.y)) found = On(*shelf, position);
  }
  return found;
}

bool CollisionManager::ClampPositionToWalls(Vector3& position, const Vector3& extents) const {
  const Vector3 min = sceneBounds.Min(), max = sceneBounds.Max(), wanted = position;
  auto between = [](float value, float low, float high) {
    // A body wider than the room would get low above high, so it is put in the middle.
    return low < high ? Clamp(value, low, high) : (low + high) / 2;
  };
  position.x = between(position.x, min.x + extents.x, max.x - extents.x);
  // The position is at the feet, so twice the half height has to fit under the ceiling: 30 - 2 * 1
  // = 28.
  position.y = std::min(position.y, max.y - 2 * extents.y);
  position.z = between(position.z, min.z + extents.z, max.z - extents.z);
  return !(position == wanted);
}

// Who comes from the side is turned towards the viewer, where it is free.
Vector3 CollisionManager::SolveShelfCollision(const Vector3& oldPos, const Vector3& newPos,
                                              bool flying) const {
  static constexpr float kReach = 10;
  const FloorInfo above = GetFloorInfoAbovePosition(newPos);
  if (!above.isValid || !above.shelf->pushes || above.point.y - newPos.y > kReach) return newPos;
  const Vector3 min = above.bounds.Min(), max = above.bounds.Max();
  if (flying) return {newPos.x, max.y, newPos.z};
  Vector3 solved = newPos;
  const float aside = std::abs(newPos.x - oldPos.x);
  if (oldPos.x <= min.x) {
    solved.x = min.x;
    // The way sideways is spent on z: going from x 3 to 4.5 at an edge of 4 ends at x 4, with z
    // lower by 1.5.
    solved.z -= aside;
  } else if (oldPos.x >= max.x) {
    solved.x = max.x;
    solved.z -= aside;
  }
  // Comes last, so that at a corner the front edge wins over the turn above.
  if (oldPos.z <= min.z) solved.z = min.z;
  return solved;
}

bool CollisionManager::IsBottomShelf(const LabShelf* shelf) const { return shelf && shelf->isBottom; }

}  // namespace Greenvat
