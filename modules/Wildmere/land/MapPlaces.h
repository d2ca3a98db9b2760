#pragma once
// A map position is the x and z of the world.
#include "engine/core/Math.h"

namespace Wildmere {

inline engine::Vector2 OnMap(const engine::Vector3& world) { return {world.x, world.z}; }
inline engine::Vector3 InWorld(engine::Vector2 map, float y = 0) { return {map.x, y, map.y}; }
inline float MapDistance(const engine::Vector3& a, const engine::Vector3& b) {
  return Distance(OnMap(a), OnMap(b));
}
// On the ground, towards a heading in degrees: 0 is along z.
inline engine::Vector2 Heading(float degrees) {
  return {std::sin(degrees * engine::kDegToRad), std::cos(degrees * engine::kDegToRad)};
}

}  // namespace Wildmere
