#pragma once
// Small sums that toys share.
#include <cmath>
#include <utility>
#include <vector>

#include "engine/core/Math.h"
#include "engine/core/Random.h"

namespace Toolkit {

// From one range to another, also outside of it.
inline float Remap(float value, engine::Vector2 from, engine::Vector2 to) {
  return to.x + (value - from.x) / (from.y - from.x) * (to.y - to.x);
}
// Somewhere in it.
inline float Range(engine::Vector2 range) { return engine::Random::Range(range.x, range.y); }

// The factor of so many semitones.
inline float ComputeNotePitch(float note) { return std::pow(1.05946f, note); }

template <class T>
void ShuffleArray(std::vector<T>& list) {
  for (int n = static_cast<int>(list.size()) - 1; n > 0; --n)
    std::swap(list[static_cast<size_t>(n)], list[static_cast<size_t>(engine::Random::Range(0, n + 1))]);
}

}  // namespace Toolkit
