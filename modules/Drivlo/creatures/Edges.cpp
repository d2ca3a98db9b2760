/*
 * Turns two marker objects into a rectangle on the ground and tells a creature outside it how far
 * to turn to face back in. Find must run before AvoidEdges means much: until then, or where a
 * marker is missing, the limits stay a million away.
 */
#include "modules/Drivlo/creatures/Edges.h"

#include "engine/core/Log.h"
#include "engine/scene/World.h"

using namespace engine;

namespace Drivlo {

static Ref<SceneObject> Marker(const char* name, const char* other) {
  Ref<SceneObject> marker = World::Find(name);
  if (!marker) marker = World::Find(other);
  if (!marker) Log::Error(std::string("Creatures couldn't find ") + name + ".");
  return marker;
}

void Edges::Find(float edgeOffset) {
  if (Ref<SceneObject> marker = Marker("topLeftEdgeMarker", "leftEdgeMarker"))
    MaxTopLeft = {marker->Position().x + edgeOffset, marker->Position().z - edgeOffset};
  if (Ref<SceneObject> marker = Marker("bottomRightEdgeMarker", "rightEdgeMarker"))
    MaxBottomRight = {marker->Position().x - edgeOffset, marker->Position().z + edgeOffset};
}

bool Edges::AvoidEdges(const SceneObject& creature, float& angle) const {
  Vector3 here = creature.Position(), inward;
  // The corners keep z in their y, and the top has the larger z. Past two edges at once the first
  // match decides, so the left edge goes before the top one.
  if (here.x < MaxTopLeft.x)
    inward = {1, 0, 0};
  else if (here.z > MaxTopLeft.y)
    inward = {0, 0, -1};
  else if (here.x > MaxBottomRight.x)
    inward = {-1, 0, 0};
  else if (here.z < MaxBottomRight.y)
    inward = {0, 0, 1};
  angle = 0;
  if (inward.SqrLength() == 0) return false;
  angle = SignedAngle(creature.Forward(), inward, {0, 1, 0});
  return true;
}

}  // namespace Drivlo
