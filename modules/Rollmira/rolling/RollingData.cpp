/*
 * The geometry that rolling shares: the sheets' corners in the roll root's space, nearest points,
 * and the lookup of named curves.
 */
#include "modules/Rollmira/rolling/RollingData.h"

#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Hubs.h"

using namespace engine;

namespace Rollmira::RollingUtils {

// The corners go round the rim, so neighbours in the array share an edge; DoRollAnimation relies
// on this. The root must be at rest.
RollingDataContainer::Corners GetRollerCorners(const Bounds& rollBounds, const SceneObject& rollRoot) {
  Vector3 c = rollBounds.center, e = rollBounds.extents;
  RollingDataContainer::Corners corners{
      Vector3(c.x - e.x, c.y - e.y, c.z), Vector3(c.x - e.x, c.y + e.y, c.z),
      Vector3(c.x + e.x, c.y + e.y, c.z), Vector3(c.x + e.x, c.y - e.y, c.z)};
  for (Vector3& corner : corners) corner = rollRoot.InverseTransformPoint(corner);
  return corners;
}

size_t NearestCorner(const Vector3& localPos, const RollingDataContainer::Corners& corners) {
  size_t nearest = 0;
  for (size_t i = 1; i < corners.size(); ++i)
    if (Distance(localPos, corners[i]) < Distance(localPos, corners[nearest])) nearest = i;
  return nearest;
}

bool IsCorner(const Vector3& localPos, const RollingDataContainer::Corners& corners) {
  return Distance(localPos, corners[NearestCorner(localPos, corners)]) < kCornerDistance;
}

Vector3 ClosestPoint(const Plane& plane, const Vector3& point) {
  return point - plane.normal * plane.DistanceTo(point);
}

// A point inside comes back unchanged.
Vector3 ClosestPoint(const Bounds& box, const Vector3& point) {
  Vector3 min = box.Min(), max = box.Max();
  return {Clamp(point.x, min.x, max.x), Clamp(point.y, min.y, max.y), Clamp(point.z, min.z, max.z)};
}

const Curve& RollCurve(const char* name) { return (*Curves().rollTool)[name].x; }

}  // namespace Rollmira::RollingUtils
