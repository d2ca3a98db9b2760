#pragma once
// Drops of paint that jump up and fall.
#include "engine/core/Math.h"

namespace Gizmoro {

class PaintSplatter {
 public:
  static void Play(const engine::Vector3& place, const engine::Color& color, int drops);
};

}  // namespace Gizmoro
