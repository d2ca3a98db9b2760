#pragma once
// The skin of a blob. It hangs around the body like jelly: it gives way to whatever presses on it and swells
// elsewhere, wobbles when the body stops, and follows the fingers that pull at it.
#include <array>
#include <vector>

#include "engine/core/Math.h"

namespace Creakhall {

class KitchenMonsterBody {
 public:
  using Vector2 = engine::Vector2;
  static constexpr size_t kPoints = 36;

  struct Side {  // of something firm. The skin stays behind the point, seen along the normal.
    Vector2 point, normal;
    float radius = 0;  // of something round; 0 is flat
  };
  struct Pull {
    Vector2 way;
    float factor;  // how much longer it makes the skin on its way; below 1 it presses
  };
  struct Place {
    Vector2 at, velocity;
    float radius = 1, angle = 0;
    float (*outline)(float radians) = nullptr;  // of the kind, for a radius of 1; none is round
  };

  void ApplyForce(Vector2 change);  // of the body's velocity
  void Tick(float seconds, const Place& place, const std::vector<Side>& sides,
            const std::vector<Pull>& pulls);

  Vector2 Point(size_t index) const;  // counterclockwise, the first one to the right
  float Area() const;
  float Pressed() const { return pressed_; }  // 0 to 1
  engine::Rect Bounds() const;

 private:
  using Radii = std::array<float, kPoints>;
  Radii Wanted(const Place& place, const std::vector<Pull>& pulls) const;
  Radii radii_{}, speeds_{};
  Vector2 at_;
  float radius_ = 0, pressed_ = 0;
};

}  // namespace Creakhall
