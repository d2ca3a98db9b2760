#pragma once
// Where something sits in a larger rectangle: nine places, row by row from the upper left.
#include <span>

#include "engine/core/Fields.h"

namespace engine {

enum class Alignment : uint8_t {
  kUpperLeft, kUpperCenter, kUpperRight, kMiddleLeft, kMiddleCenter, kMiddleRight, kLowerLeft, kLowerCenter, kLowerRight,
};
inline std::span<const EnumName> EnumNames(Alignment) {
  static constexpr EnumName names[] = {{"UpperLeft", 0},    {"UpperCenter", 1}, {"UpperRight", 2},
                                       {"MiddleLeft", 3},   {"MiddleCenter", 4}, {"MiddleRight", 5},
                                       {"LowerLeft", 6},    {"LowerCenter", 7}, {"LowerRight", 8}};
  return names;
}

// 0 at the left or top, 0.5 in the middle, 1 at the right or bottom.
inline Vector2 ShareOf(Alignment alignment) {
  int place = static_cast<int>(alignment);
  return {static_cast<float>(place % 3) * 0.5f, static_cast<float>(place / 3) * 0.5f};
}

}  // namespace engine
