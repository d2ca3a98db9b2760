#pragma once
// A frame around the screen that tells what is going on: in a tool's colour, with stripes that wander, or in
// that of the photos.
#include "engine/core/Math.h"

namespace engine {
class Mesh;
}

namespace Jiggum {

class ScreenFrame {
 public:
  void Show(const engine::Color& color, bool striped) {
    color_ = color;
    striped_ = striped;
    hidden_ = false;
  }
  void Hide() { hidden_ = true; }
  void Tick(float seconds);
  void Paint(engine::Mesh& mesh, const engine::Rect& view) const;

 private:
  engine::Color color_;
  bool striped_ = true, hidden_ = true;
  float shown_ = 0, shift_ = 0;
};

}  // namespace Jiggum
