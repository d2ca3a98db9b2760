#pragma once
// Where something sits in a larger rectangle: the same nine places as texts have.
#include "engine/text/TextLayout.h"

namespace engine {

using Alignment = TextAnchor;

// 0 at the left or top, 0.5 in the middle, 1 at the right or bottom.
inline Vector2 ShareOf(Alignment alignment) {
  int place = static_cast<int>(alignment);
  return {static_cast<float>(place % 3) * 0.5f, static_cast<float>(place / 3) * 0.5f};
}

}  // namespace engine
