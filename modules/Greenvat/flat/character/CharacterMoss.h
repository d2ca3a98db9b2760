#pragma once
// Moss has no legs. It humps up and stretches out again, as a caterpillar does.
#include "engine/core/Math.h"

namespace Greenvat::Flat {

class CharacterMoss {
 public:
  static constexpr int kJoints = 5, kMiddle = 2;
  bool Tick(float seconds, float speed, bool isInAir);  // true when it has stretched out
  engine::Vector2 Joint(int index) const;               // from its left to its right end, in its own units

 private:
  float way_ = 0, hump_ = 0;  // through one hump, from 0 to 1
};

}  // namespace Greenvat::Flat
