/*
 * Maps numbers from one range to another, measures distance over the ground, turns pixels and
 * semitones into factors, and shuffles lists, without keeping any state.
 */
#pragma once
// Small sums that the rooms share.
#include <cmath>
#include <utility>
#include <vector>

#include "engine/core/Random.h"
#include "engine/device/Screen.h"
#include "toolkit/motion/SoftClamp.h"
#include "toolkit/touch/STTouch.h"

namespace Creakhall::Utils {

using engine::Vector2;
using engine::Vector3;

// Linear and not limited: 5 from {0, 10} to {20, 40} gives 30, and 15 gives 50. The ends of from
// must differ, since their difference is the divisor.
inline float Remap(float value, Vector2 from, Vector2 to) {
  return to.x + (value - from.x) / (from.y - from.x) * (to.y - to.x);
}
// to.x is passed as the lower limit, so to has to run upward.
inline float RemapClamped(float value, Vector2 from, Vector2 to) {
  return engine::Clamp(Remap(value, from, to), to.x, to.y);
}
inline float Range(Vector2 range) { return engine::Random::Range(range.x, range.y); }

// Over the ground.
inline float XZDistance(const Vector3& a, const Vector3& b) { return std::hypot(a.x - b.x, a.z - b.z); }
using Toolkit::DistanceToRay;

// Pixels in shares of the screen.
inline Vector2 ScreenShare(Vector2 pixels) {
  return {pixels.x / static_cast<float>(engine::Screen::Width()),
          pixels.y / static_cast<float>(engine::Screen::Height())};
}

// The factor of so many semitones.
inline float ComputeNotePitch(float note) { return std::pow(1.05946f, note); }

// Goes from the back and swaps in place; an element may stay where it is. Lists of none or one are
// left alone.
template <class T>
void ShuffleArray(std::vector<T>& list) {
  for (int n = static_cast<int>(list.size()) - 1; n > 0; --n)
    std::swap(list[static_cast<size_t>(n)], list[static_cast<size_t>(engine::Random::Range(0, n + 1))]);
}

using Toolkit::SoftClampPositional;

}  // namespace Creakhall::Utils
