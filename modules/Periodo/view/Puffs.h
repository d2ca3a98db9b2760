#pragma once
// Small things that fly and fade: snow, sparks, drops, smoke and confetti.
#include "modules/Periodo/view/Painter.h"

namespace Periodo {

struct Puff {
  Vector2 at, speed;
  Color color;
  float size = 0.15f, life = 1, gravity = 0;  // below 0 it falls
  float age = 0;
};

class Puffs {
 public:
  void Add(const Puff& puff) {
    if (puffs_.size() < kMost) puffs_.push_back(puff);
  }
  void Confetti(Vector2 at, int count);
  void Tick(float seconds);
  void Paint(Painter& painter) const;
  // Those within the distance are taken away. Gives how many.
  size_t Take(Vector2 middle, float distance);

 private:
  static constexpr size_t kMost = 400;
  std::vector<Puff> puffs_;
};

}  // namespace Periodo
