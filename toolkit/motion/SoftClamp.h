#pragma once
// Limits that give way a little before they hold.
#include <algorithm>
#include <cmath>

#include "engine/core/Math.h"

namespace Toolkit {

// Inside of a border as wide as the distance it passes; there it comes near the limit, and never reaches it.
inline float SoftClampPositional(float target, float max, float dampeningDistance) {
  float over = target - max + dampeningDistance;
  if (over <= 0) return target;
  return max - dampeningDistance + (1 - std::exp(-over / dampeningDistance)) * dampeningDistance;
}
inline float SoftClampPositional(float target, engine::Vector2 minMax, float dampeningDistance) {
  return -SoftClampPositional(-SoftClampPositional(target, minMax.y, dampeningDistance), -minMax.x,
                              dampeningDistance);
}
// With a distance for each end.
inline float SoftClampPositional(float target, engine::Vector2 minMax, engine::Vector2 dampeningDistance) {
  return -SoftClampPositional(-SoftClampPositional(target, minMax.y, dampeningDistance.y), -minMax.x,
                              dampeningDistance.x);
}

// The next value of something that follows a target, and does so ever less as it comes near the limit that it
// is heading for. Without room between the limits it stays in their middle.
inline float SoftClamp(float value, float target, engine::Vector2 minMax, float dampeningDistance) {
  const float clamped =
      minMax.x < minMax.y ? engine::Clamp(target, minMax.x, minMax.y) : (minMax.x + minMax.y) / 2;
  const float limit = target < value ? minMax.x : minMax.y;
  return value +
         (clamped - value) * engine::Clamp01(std::abs(clamped - limit) / std::max(0.01f, dampeningDistance));
}

}  // namespace Toolkit
