/*
 * Keeps positions inside the walls and on the floor, finds the shelf that a falling thing meets,
 * and lets shelves tilt like damped springs. The load of a shelf has to be set again before each
 * Tick, which uses it up.
 */
#include "modules/Greenvat/flat/lab/CollisionManager.h"

using namespace engine;

namespace Greenvat::Flat {

static constexpr float kLandRotation = 4, kPressRotation = 2, kStiffness = 190, kDamping = 9;

void LabShelf::Tick(float seconds) {
  // A full load at the right end asks for -4 degrees, which lowers that end.
  const float wanted =
      give * (-kLandRotation * weightAt * Clamp01(weight) - (isPressed ? kPressRotation : 0));
  // Steps of at most 0.01 s keep the stiff spring stable in a long frame.
  for (float left = seconds; left > 0; left -= 0.01f) {
    const float step = std::min(left, 0.01f);
    tiltSpeed += ((wanted - tilt) * kStiffness - tiltSpeed * kDamping) * step;
    tilt += tiltSpeed * step;
  }
  weight = weightAt = 0;
}

Vector2 CollisionManager::ClampToFloor(Vector2 at, float halfWidth) const {
  return {Clamp(at.x, left + halfWidth, right - halfWidth), Clamp(at.y, floorNear, floorFar)};
}

bool CollisionManager::ClampPositionToWalls(Vector2& at, float halfWidth, float height) const {
  const Vector2 wanted = at;
  at.x = Clamp(at.x, left + halfWidth, right - halfWidth);
  at.y = std::min(at.y, ceiling - height);
  return !(at == wanted);
}

LabShelf* CollisionManager::ShelfBetween(Vector2 from, Vector2 to) {
  // The first match in the list wins, not the highest; the 0.02 lets something resting on a shelf
  // still count as above it.
  for (LabShelf& shelf : shelves)
    if (shelf.IsBelow(to.x) && from.y >= shelf.TopAt(from.x) - 0.02f && to.y < shelf.TopAt(to.x))
      return &shelf;
  return nullptr;
}

float CollisionManager::ScaleAt(float groundY) const {
  // Halfway back, at -3.6 between -4.5 and -2.7, this gives 0.9.
  return Lerp(1, 0.8f, (groundY - floorNear) / std::max(0.1f, floorFar - floorNear));
}

}  // namespace Greenvat::Flat
