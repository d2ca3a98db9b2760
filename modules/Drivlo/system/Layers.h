#pragma once
// The layers that this toy gives a meaning.
#include <cstdint>

namespace Drivlo {

struct Layer {
  static constexpr int Ground = 8, GUISecondary = 16;
  static constexpr uint32_t GroundMask = 1u << Ground, GUISecondaryMask = 1u << GUISecondary;
};

}  // namespace Drivlo
