#pragma once
// Sums with each axis by itself, places in a range, and which of some places or ways is the nearest.
#include <algorithm>
#include <cmath>
#include <vector>

#include "engine/core/Math.h"

namespace Toolkit {

// --- Each axis by itself

template <class F>
engine::Vector2 MemberWise(engine::Vector2 a, engine::Vector2 b, const F& sum) {
  return {sum(a.x, b.x), sum(a.y, b.y)};
}
template <class F>
engine::Vector3 MemberWise(const engine::Vector3& a, const engine::Vector3& b, const F& sum) {
  return {sum(a.x, b.x), sum(a.y, b.y), sum(a.z, b.z)};
}
template <class V>
V MemberWiseDivision(const V& a, const V& b) {
  return MemberWise(a, b, [](float x, float y) { return x / y; });
}
template <class V>
V ComponentWiseMin(const V& a, const V& b) {
  return MemberWise(a, b, [](float x, float y) { return std::min(x, y); });
}
template <class V>
V MemberWiseAbs(const V& a) {
  return MemberWise(a, a, [](float x, float) { return std::fabs(x); });
}
template <class V>
V MemberWiseSign(const V& a) {  // 1 for zero
  return MemberWise(a, a, [](float x, float) { return engine::Sign(x); });
}
template <class V>
V MemberWiseClamp(const V& a, float min, float max) {
  return MemberWise(a, a, [min, max](float x, float) { return engine::Clamp(x, min, max); });
}
template <class V>
V ClampScale(const V& scale) {  // never mirrored
  return MemberWise(scale, scale, [](float x, float) { return std::max(x, 0.0f); });
}
// Also beyond both.
inline engine::Vector3 MemberWiseLerp(const engine::Vector3& a, const engine::Vector3& b,
                                      const engine::Vector3& t) {
  return a + Scale(b - a, t);
}
inline engine::Vector3 MemberWiseLerp(const engine::Vector3& a, const engine::Vector3& b, float t) {
  return a + (b - a) * t;
}
// What is wide and high, made as deep as it is wide.
inline void Add2D(engine::Vector3& a, engine::Vector2 b) { a += {b.x, b.y, b.x}; }

inline bool IsNaN(const engine::Vector3& v) { return std::isnan(v.x) || std::isnan(v.y) || std::isnan(v.z); }
inline bool IsInfinity(const engine::Vector3& v) {
  return std::isinf(v.x) || std::isinf(v.y) || std::isinf(v.z);
}
inline bool IsValid(const engine::Quaternion& q) {  // it has a length
  return Dot(q, q) > 0;
}
inline bool IsNonUniformScaling(const engine::Vector3& scale) {
  return scale.x != scale.y || scale.y != scale.z;
}
// Angles that are more than 10 degrees beyond a quarter turn.
inline bool IsNonAlignedRotation(const engine::Vector3& degrees) {
  auto turned = [](float angle) { return std::fabs(std::fmod(angle, 90.0f)) > 10; };
  return turned(degrees.x) || turned(degrees.y) || turned(degrees.z);
}

// 0 for x; of equal ones the last.
inline int GetLonguestAxis(const engine::Vector3& a) {
  if (a.x > a.y && a.x > a.z) return 0;
  return a.y > a.z ? 1 : 2;
}
inline int GetLonguestAxis(engine::Vector2 a) { return a.x > a.y ? 0 : 1; }

// --- Ranges. The upper end doesn't belong to them.

// -1: below, 1: above.
inline int GetRangeStatus(engine::Vector2 range, float value) {
  return value < range.x ? -1 : value >= range.y ? 1 : 0;
}
inline bool IsInRange(engine::Vector2 range, float value) { return GetRangeStatus(range, value) == 0; }
// Here both ends do, in either order.
inline bool IsWithinBounds(float a, engine::Vector2 bounds) {
  return std::min(bounds.x, bounds.y) <= a && a <= std::max(bounds.x, bounds.y);
}
// Into [0, mod), also from below.
inline int Mod(int value, int mod) { return (value % mod + mod) % mod; }
inline int SignOrZero(float a) { return (a > 0) - (a < 0); }

// --- The nearest. There must be one at least; of equal ones it is the first.

// Whether c lies beside the way from a to b, not before or behind it.
inline bool IsBetween(const engine::Vector3& a, const engine::Vector3& b, const engine::Vector3& c) {
  const float along = Dot(c - a, b - a);
  return along > 0 && along < (b - a).SqrLength();
}
inline engine::Vector3 FindClosestPoint(const engine::Vector3& point,
                                        const std::vector<engine::Vector3>& points) {
  return *std::min_element(points.begin(), points.end(),
                           [&point](const engine::Vector3& a, const engine::Vector3& b) {
                             return Distance(a, point) < Distance(b, point);
                           });
}
// By its direction.
inline engine::Vector3 FindClosestVector(const engine::Vector3& target,
                                         const std::vector<engine::Vector3>& vectors) {
  return *std::min_element(vectors.begin(), vectors.end(),
                           [&target](const engine::Vector3& a, const engine::Vector3& b) {
                             return Angle(a, target) < Angle(b, target);
                           });
}

}  // namespace Toolkit
