/*
 * Works out two limits that are approached gently instead of being hit hard.
 */
#include "modules/Greenvat/utils/Utils.h"

#include <algorithm>

using namespace engine;

namespace Greenvat::Utils {

float SoftClamp(float value, float target, Vector2 minMax, float dampeningDistance) {
  const float clamped = minMax.x < minMax.y ? Clamp(target, minMax.x, minMax.y) : (minMax.x + minMax.y) / 2;
  const float limit = target < value ? minMax.x : minMax.y;
  // The step shrinks as the target nears the limit. From 0 towards 9, in a range of 0 to 10 with a
  // distance of 2, half the step is left: 4.5.
  return value + (clamped - value) * Clamp01(std::abs(clamped - limit) / std::max(0.01f, dampeningDistance));
}

// Inside the margins the target is unchanged. With 0 to 10 and a distance of 2, a target of 10
// gives 8 + 0.63 * 2, about 9.26.
float SoftClampPositional(float target, Vector2 minMax, float dampeningDistance) {
  const float d = dampeningDistance, low = minMax.x + d, high = minMax.y - d;
  if (target < low) return low - (1 - std::exp((target - low) / d)) * d;
  if (target > high) return high + (1 - std::exp((high - target) / d)) * d;
  return target;
}

}  // namespace Greenvat::Utils
