#pragma once
// Limits that give way a little before they hold.
#include "engine/core/Math.h"

namespace Greenvat::Utils {

// Follows the target, and ever less as it comes near the limit that it is heading for.
float SoftClamp(float value, float target, engine::Vector2 minMax, float dampeningDistance);
// Inside of a border as wide as the distance it passes; there it comes near the limit, and never reaches it.
float SoftClampPositional(float target, engine::Vector2 minMax, float dampeningDistance);
// From one range to another, also outside of it.
inline float Remap(float value, float from, float to, float newFrom, float newTo) {
  return newFrom + (value - from) / (to - from) * (newTo - newFrom);
}

}  // namespace Greenvat::Utils
