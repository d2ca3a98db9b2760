#pragma once
// Legs that find their own way: a foot stays where it stands until the body has left it behind, and then
// steps after it. In the air all of them kick.
#include <vector>

#include "engine/core/Math.h"

namespace Greenvat {

class CharacterLegs {
 public:
  struct Stance {
    engine::Vector2 at, velocity;  // of the body's place on the ground
    float scale = 1, halfWidth = 0.5f;
    bool isInAir = false;
  };
  struct Leg {
    float place = 0, depth = 0;  // from -1 on the left to 1 on the right; how far behind the body's own place
    engine::Vector2 foot, start;  // in the world
    float step = -1;              // 0 to 1 on its way, below 0 while it stands
  };

  CharacterLegs(int count, float length);
  int Tick(float seconds, const Stance& stance);  // gives how many feet came down
  const std::vector<Leg>& Legs() const { return legs_; }
  float Length() const { return length_; }

 private:
  engine::Vector2 IdlePosition(const Leg& leg, const Stance& stance) const;
  engine::Vector2 WithinReach(engine::Vector2 foot, const Leg& leg, const Stance& stance) const;
  void Dangle(float seconds, const Stance& stance);
  void StartSteps(const Stance& stance);
  std::vector<Leg> legs_;
  float length_, time_ = 0;
  bool isPlaced_ = false;
};

}  // namespace Greenvat
