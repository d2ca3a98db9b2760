#pragma once
// Something that is drawn to the end of its room goes ever slower, and never quite gets there.
#include <cmath>

#include "engine/core/Math.h"

namespace Toolkit {

inline float SoftClampPositional(float target, float max, float dampeningDistance) {
  float over = target - max + dampeningDistance;
  if (over <= 0) return target;
  return max - dampeningDistance + (1 - std::exp(-over / dampeningDistance)) * dampeningDistance;
}
inline float SoftClampPositional(float target, engine::Vector2 minMax, float dampeningDistance) {
  return -SoftClampPositional(-SoftClampPositional(target, minMax.y, dampeningDistance), -minMax.x,
                              dampeningDistance);
}

}  // namespace Toolkit
