/*
 * Turns angles into directions and back, and draws random places in the plane and on the ground.
 * Vec3 builds its ground versions on Vec2 through XYZ, which puts the plane's y on z and leaves
 * the height at 0. Two ways of counting angles meet here: Unit and FromAngle go clockwise from up,
 * Angle goes counterclockwise from the right.
 */
#pragma once
// Ways, angles and random places in the plane of x and y (Vec2) and on the ground, x and z (Vec3).
#include <cmath>

#include "engine/core/Math.h"
#include "engine/core/Random.h"

namespace Toolkit {

struct Vec2 {
  using V2 = engine::Vector2;
  using V3 = engine::Vector3;
  static V2 Unit(float radians, float length = 1) {
    return V2(std::sin(radians), std::cos(radians)) * length;
  }                                                          // 0: up
  // Doesn't undo Unit: for (0, 1) it gives pi/2, but Unit(pi/2) is (1, 0).
  static float Angle(V2 v) { return std::atan2(v.y, v.x); }  // radians; 0: to the right
  static V2 Rotate(V2 v, float degrees) {                    // to the left
    float s = std::sin(degrees * engine::kDegToRad), c = std::cos(degrees * engine::kDegToRad);
    return {v.x * c - v.y * s, v.x * s + v.y * c};
  }
  static V2 Swap(V2 v) { return {v.y, v.x}; }
  static V2 XZ(const V3& v) { return {v.x, v.z}; }
  static V3 XYZ(V2 v) { return {v.x, 0, v.y}; }
  static V2 RandomRange(float low, float high) {
    float x = engine::Random::Range(low, high);
    return {x, engine::Random::Range(low, high)};
  }
  static V2 RandomRangeDonut(float range, float minDist) {
    // The distance is drawn evenly, not the area, so places lie denser near the inner edge.
    float radius = engine::Random::Range(minDist, range);
    return Unit(engine::Random::Range(0.0f, 2 * engine::kPi), radius);
  }
};

struct Vec3 {
  using V3 = engine::Vector3;
  static V3 FromTo(const V3& from, const V3& to) { return {to.x - from.x, 0, to.z - from.z}; }
  // Height doesn't count: (0, 5, 0) and (3, 0, 4) are 5 apart.
  static float Distance(const V3& a, const V3& b) { return FromTo(a, b).Length(); }
  static V3 FromAngle(float degrees) {
    return Vec2::XYZ(Vec2::Unit(degrees * engine::kDegToRad));
  }  // 0: away
  static V3 RandomRange(float low, float high) {
    engine::Vector2 xy = Vec2::RandomRange(low, high);
    return V3(xy, engine::Random::Range(low, high));
  }
  static V3 RandomRangeDonut(float range, float minDist) {
    return Vec2::XYZ(Vec2::RandomRangeDonut(range, minDist));
  }
  // Each axis by itself.
  static V3 AbsDistance(const V3& a, const V3& b) {
    return {std::fabs(a.x - b.x), std::fabs(a.y - b.y), std::fabs(a.z - b.z)};
  }
  // No part of limit may be negative, or the lower bound would lie above the upper one.
  static V3 ComponentClamp(const V3& v, const V3& limit) {
    return {engine::Clamp(v.x, -limit.x, limit.x), engine::Clamp(v.y, -limit.y, limit.y),
            engine::Clamp(v.z, -limit.z, limit.z)};
  }
};

}  // namespace Toolkit
