/*
 * Small inline helpers for numbers, vectors, masks and rotations, joined in one namespace with a
 * few names taken from Toolkit.
 */
#pragma once
// Small sums that the stations share.
#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "engine/particles/MinMax.h"
#include "engine/render/Camera.h"
#include "toolkit/motion/SoftClamp.h"
#include "toolkit/touch/STTouch.h"
#include "toolkit/values/Sums.h"

namespace Rollmira::Utils {

using engine::Vector2;
using engine::Vector3;

// -1 one time in four.
inline float RandomSign() { return 2 * engine::Random::Value() - 1 > 0.5f ? -1.f : 1.f; }
using Toolkit::ComputeNotePitch;
using Toolkit::Range;
using Toolkit::ShuffleArray;
using Toolkit::SoftClamp;

// The constants and the curve's multiplier grow together, so the result is scaled whichever of
// them is read.
inline engine::MinMaxCurve Scaled(engine::MinMaxCurve curve, float factor) {
  curve.constantMin *= factor;
  curve.constantMax *= factor;
  curve.curveMultiplier *= factor;
  return curve;
}
// With the bounds in either order.
inline float Clamp(float value, float a, float b) {
  return a < b ? engine::Clamp(value, a, b) : engine::Clamp(value, b, a);
}
// Below zero it mirrors the result: a = 1, b = 3, t = -0.5 gives -2. Unless a is 0, the value
// jumps from a to -a as t passes below zero.
inline float SignedLerp(float a, float b, float t) {
  float sign = t < 0 ? -1.f : 1.f;
  return sign * engine::Lerp(a, b, sign * t);
}
inline Vector3 MemberWiseLerp(const Vector3& a, const Vector3& b, const Vector3& t) {
  return a + Scale(b - a, t);
}
// The & 31 keeps the shift inside 32 bits, so values wrap: 33 gives the same mask as 1, which is
// 2.
inline constexpr uint32_t EnumToMask(int value) { return 1u << (value & 31); }
template <class E>
constexpr uint32_t MaskOf(E value) {
  return EnumToMask(static_cast<int>(value));
}

// What one camera shows there, as the other one sees it.
inline Vector3 Reproject(const engine::Camera& from, const engine::Camera& to, const Vector3& place) {
  return to.ScreenToWorld(from.WorldToScreen(place));
}

inline Vector3 OnPlane(const engine::Ray& ray, const Vector3& normal, const Vector3& point) {
  return Toolkit::WhereRayMeets(ray, engine::Plane(normal.Normalized(), point));
}

inline engine::Quaternion SlerpUnclamped(const engine::Quaternion& a, const engine::Quaternion& b, float t) {
  if (t >= 0 && t <= 1) return Slerp(a, b, t);
  // Outside 0 to 1 the turn from a to b is scaled as an angle: 90 degrees at t = 1.5 becomes 135,
  // applied on top of a.
  engine::Quaternion way = a.Inverse() * b;
  // A quaternion and its negative are the same rotation; a positive w picks the shorter way round.
  if (way.w < 0) way = {-way.x, -way.y, -way.z, -way.w};
  // Rounding can lift w just above 1, where acos gives NaN.
  float half = std::acos(std::min(way.w, 1.f));
  if (half < 1e-4f) return b;
  return a * engine::Quaternion::AngleAxis(half * 2 * engine::kRadToDeg * t, {way.x, way.y, way.z});
}

}  // namespace Rollmira::Utils
