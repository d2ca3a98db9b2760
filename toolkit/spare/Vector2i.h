/*
 * A small value type with arithmetic on each axis by itself, conversions from and to the engine's
 * Vector2, an order, and a key and a text made of both numbers.
 */
#pragma once
// A pair of whole numbers: a cell, a size in pixels.
#include <string>

#include "engine/core/Math.h"

namespace Toolkit {

struct Vector2i {
  int x = 0, y = 0;
  constexpr Vector2i() = default;
  constexpr Vector2i(int x, int y) : x(x), y(y) {}
  // Rounds down, not towards zero: -0.5 becomes -1, so cells on both sides of zero are equally
  // wide.
  explicit Vector2i(engine::Vector2 v) : x(engine::FloorToInt(v.x)), y(engine::FloorToInt(v.y)) {}
  static constexpr Vector2i right() { return {1, 0}; }
  static constexpr Vector2i up() { return {0, 1}; }
  static constexpr Vector2i zero() { return {}; }

  int Area() const { return x * y; }
  Vector2i operator+(Vector2i o) const { return {x + o.x, y + o.y}; }
  Vector2i operator-(Vector2i o) const { return {x - o.x, y - o.y}; }
  Vector2i operator-() const { return {-x, -y}; }
  Vector2i operator*(Vector2i o) const { return {x * o.x, y * o.y}; }
  // Towards zero; by 0 it is 0.
  Vector2i operator/(Vector2i o) const { return {o.x ? x / o.x : 0, o.y ? y / o.y : 0}; }
  Vector2i operator/(int divisor) const { return *this / Vector2i(divisor, divisor); }
  // Compares x first, then y: (1, 9) comes before (2, 0). This suits sorted containers, not a test
  // whether one fits into the other.
  auto operator<=>(const Vector2i&) const = default;

  engine::Vector2 ToVector2() const { return {static_cast<float>(x), static_cast<float>(y)}; }
  engine::Vector2 Add(engine::Vector2 v) const { return ToVector2() + v; }
  // Another one for each pair.
  int64_t ToInt64() const {
    // Unsigned, so that negative numbers shift and wrap in a defined way. A negative y borrows
    // from the upper half: (1, 2) gives 4294967298, (1, -1) gives 4294967295.
    return static_cast<int64_t>((static_cast<uint64_t>(x) << 32) + static_cast<uint64_t>(y));
  }
  std::string ToString() const { return "(" + std::to_string(x) + "," + std::to_string(y) + ")"; }
};

}  // namespace Toolkit
