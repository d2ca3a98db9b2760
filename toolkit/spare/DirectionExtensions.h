#pragma once
// The ways from a cell of a grid to its neighbours; several together are a sum of bits.
#include "engine/core/Log.h"
#include "engine/core/Math.h"

namespace Toolkit {

enum class Direction {
  None = 0,
  Left = 1,
  Up = 2,
  Right = 4,
  Down = 8,
  AllAxes = 15,
  UpLeft = 16,
  UpRight = 32,
  DownRight = 64,
  DownLeft = 128,
  AllDirections = 255,
};

struct DirectionExtensions {
  // Of a single one.
  static Direction OppositeDirection(Direction direction) {
    const int bit = static_cast<int>(direction);
    if (bit <= 0 || bit > 128 || (bit & (bit - 1)) != 0) {
      engine::Log::Error("Invalid connection");
      return Direction::None;
    }
    // In each group of four, the opposite one is two further.
    return static_cast<Direction>((bit & 0x33) << 2 | (bit & 0xCC) >> 2);
  }
  // To the side, unless it goes straight up or down.
  static Direction DirectionFromVector(engine::Vector2 way) {
    if (way.x != 0) return way.x < 0 ? Direction::Left : Direction::Right;
    if (way.y != 0) return way.y < 0 ? Direction::Down : Direction::Up;
    return Direction::None;
  }
};

}  // namespace Toolkit
