#pragma once
// A value that swings to where it belongs, at first a little too far.
#include <algorithm>

namespace Creakhall {

struct Spring {
  float value = 0, speed = 0;
  void Tick(float target, float seconds, float stiffness = 220, float damping = 13) {
    seconds = std::min(seconds, 1 / 30.0f);
    speed += ((target - value) * stiffness - speed * damping) * seconds;
    value += speed * seconds;
  }
};

}  // namespace Creakhall
