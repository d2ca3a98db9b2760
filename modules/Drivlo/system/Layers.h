#pragma once
// The layers that this toy gives a meaning.
#include <cstdint>

namespace Drivlo {

struct Layer {
  static constexpr int Ground = 8;  // where a finger can send the car
  static constexpr uint32_t GroundMask = 1u << Ground;
};

}  // namespace Drivlo
