#pragma once
#include "engine/core/Math.h"

namespace Toolkit {

// From 0 to 1, resting at both ends.
inline float Smooth(float t) {
  t = engine::Clamp01(t);
  return t * t * (3 - 2 * t);
}

}  // namespace Toolkit
