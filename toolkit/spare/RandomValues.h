#pragma once
// More to draw at random: places, colours, elements.
#include <utility>
#include <vector>

#include "engine/core/Random.h"

namespace Toolkit {

// Each axis by itself: from -range to range, from 0, or from the share `padding` of the range.
inline engine::Vector3 RandomRange(const engine::Vector3& range) {
  using engine::Random;
  return {Random::Range(-range.x, range.x), Random::Range(-range.y, range.y),
          Random::Range(-range.z, range.z)};
}
inline engine::Vector3 RandomPaddedRange(const engine::Vector3& range, float padding = 0) {
  using engine::Random;
  return {range.x * Random::Range(padding, 1.0f), range.y * Random::Range(padding, 1.0f),
          range.z * Random::Range(padding, 1.0f)};
}
inline engine::Vector3 Random0Range(const engine::Vector3& range) { return RandomPaddedRange(range); }
inline engine::Vector3 RandomPosWitin(const engine::Bounds& bounds) {
  return bounds.center + RandomRange(bounds.extents);
}
// In any direction, so far away.
inline engine::Vector3 RandomDonut(float min, float max) {
  return engine::Random::OnSphere() * engine::Random::Range(std::fabs(min), std::fabs(max));
}

inline engine::Color RandomColor() {
  using engine::Random;
  return {Random::Value(), Random::Value(), Random::Value()};
}

template <class List>
auto& GetRandomElement(List& list) {  // it isn't empty
  return list.at(static_cast<size_t>(engine::Random::Range(0, static_cast<int>(list.size()))));
}
// Only the elements from one place to another, both included; -1: up to the end.
template <class T>
void ShuffleArray(std::vector<T>& list, int fromIndex, int toIndex = -1) {
  const int last = static_cast<int>(list.size()) - 1;
  if (toIndex < 0 || toIndex > last) toIndex = last;
  for (int i = std::max(fromIndex, 0); i < toIndex; ++i)
    std::swap(list[static_cast<size_t>(i)], list[static_cast<size_t>(engine::Random::Range(i, toIndex + 1))]);
}

}  // namespace Toolkit
