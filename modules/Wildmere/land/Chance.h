/*
 * Picks an element of a list or a number from a range.
 */
#pragma once
// Drawn at random.
#include <vector>

#include "engine/core/Random.h"

namespace Wildmere {

template <class T>
const T& Any(const std::vector<T>& all) {
  // An empty list makes at() throw, so callers check first.
  return all.at(static_cast<size_t>(engine::Random::Range(0, static_cast<int>(all.size()))));
}
inline float Draw(engine::Vector2 range) { return engine::Random::Range(range.x, range.y); }

}  // namespace Wildmere
