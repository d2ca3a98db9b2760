#pragma once
// What the kitchen keeps while the child goes from tool to tool.
#include <cmath>

#include "toolkit/registry/SingleBehaviour.h"

namespace Simmerly {

class GameController : public Toolkit::SingleBehaviour<GameController> {
 public:
  static bool IsValidPosition(const engine::Vector3& position) {
    return std::isfinite(position.x) && std::isfinite(position.y) && std::isfinite(position.z);
  }
  static bool IsValidScale(const engine::Vector3& scale) { return IsValidPosition(scale); }

  float StoredYOffset = -1;  // how far the fridge was scrolled; -1: not yet
  bool FridgeHasAutoOpen = false;
};

}  // namespace Simmerly
