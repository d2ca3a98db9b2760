#pragma once
// The gloved hand that shows how something is done.
#include "engine/core/Math.h"

namespace engine {
class Mesh;
}

namespace Jiggum {

class TutorialHand {
 public:
  void Point(engine::Vector2 at) { at_ = at; }  // with the tip of its finger
  void Tick(float seconds, bool isWanted);
  void Paint(engine::Mesh& mesh) const;

 private:
  engine::Vector2 at_;
  float shown_ = 0, age_ = 0;
};

}  // namespace Jiggum
