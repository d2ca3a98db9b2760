#pragma once
// Small sums that the stations share.
#include <algorithm>
#include <cmath>
#include <utility>
#include <vector>

#include "engine/core/Random.h"
#include "engine/particles/MinMax.h"
#include "engine/render/Camera.h"
#include "toolkit/motion/SoftClamp.h"
#include "toolkit/touch/STTouch.h"

namespace Rollmira::Utils {

using engine::Vector2;
using engine::Vector3;

// -1 one time in four.
inline float RandomSign() { return 2 * engine::Random::Value() - 1 > 0.5f ? -1.f : 1.f; }
inline float Range(Vector2 range) { return engine::Random::Range(range.x, range.y); }

inline float Remap(float value, float a0, float a1, float b0, float b1) {
  return (value - a0) / (a1 - a0) * (b1 - b0) + b0;
}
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
inline float SignedLerp(float a, float b, float t) {
  float sign = t < 0 ? -1.f : 1.f;
  return sign * engine::Lerp(a, b, sign * t);
}
inline Vector3 MemberWiseLerp(const Vector3& a, const Vector3& b, const Vector3& t) {
  return a + Scale(b - a, t);
}
inline float ComputeNotePitch(float note) { return std::pow(1.05946f, note); }

using Toolkit::SoftClamp;

// Those from one index to another, both included; -1: from the first, up to the last.
template <class T>
void ShuffleArray(std::vector<T>& list, int from = -1, int to = -1) {
  int last = static_cast<int>(list.size()) - 1;
  to = to < 0 ? last : std::min(to, last);
  for (int i = std::max(from, 0); i <= to; ++i)
    std::swap(list[static_cast<size_t>(i)], list[static_cast<size_t>(engine::Random::Range(i, to + 1))]);
}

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
  engine::Quaternion way = a.Inverse() * b;
  if (way.w < 0) way = {-way.x, -way.y, -way.z, -way.w};
  float half = std::acos(std::min(way.w, 1.f));
  if (half < 1e-4f) return b;
  return a * engine::Quaternion::AngleAxis(half * 2 * engine::kRadToDeg * t, {way.x, way.y, way.z});
}

}  // namespace Rollmira::Utils
