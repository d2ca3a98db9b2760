#pragma once
// Where plants can be: between the walls, on the floor, which reaches from the back to the front, and on
// shelves.
#include <algorithm>
#include <vector>

#include "engine/core/Math.h"

namespace Greenvat::Flat {

// It tilts under what stands on it.
struct LabShelf {
  float x = 0, top = 0, halfWidth = 1;
  float tilt = 0, tiltSpeed = 0;  // degrees
  float give = 1;                 // how easily it tilts
  bool isPressed = false;
  float weightAt = 0, weight = 0;  // this frame's load: where it is, from -1 to 1, and how much

  float TopAt(float atX) const { return top + std::tan(tilt * engine::kDegToRad) * (atX - x); }
  bool IsBelow(float atX) const { return std::abs(atX - x) < halfWidth; }
  void Shake(float strength) { tiltSpeed += strength; }
  void Tick(float seconds);
};

class CollisionManager {
 public:
  float left = -7, right = 7, ceiling = 4.9f;
  float floorNear = -4.5f, floorFar = -2.7f;
  float waterLevel = -100;  // the height of its surface
  std::vector<LabShelf> shelves;

  engine::Vector2 ClampToFloor(engine::Vector2 at, float halfWidth) const;
  // True when it had to be moved.
  bool ClampPositionToWalls(engine::Vector2& at, float halfWidth, float height) const;
  // The one that something falls onto on its way.
  LabShelf* ShelfBetween(engine::Vector2 from, engine::Vector2 to);
  // What is farther away looks smaller.
  float ScaleAt(float groundY) const;
};

}  // namespace Greenvat::Flat
