#pragma once
// The tools at work in the world: a pen that draws, and a hungry creature that eats what the finger points
// at.
#include "modules/Jiggum/view/ObjectBrush.h"

namespace Jiggum {

class ToolView {
 public:
  void Press(engine::Vector2 at);  // it comes there at once
  void Follow(engine::Vector2 at) {
    target_ = at;
    sinceWork_ = 0;
  }  // in each frame in which a finger leads it
  void Bite() { sinceBite_ = 0; }
  bool IsBiting() const { return sinceBite_ < 0.3f; }
  void Tick(float seconds);
  float Shown() const;  // 0 to 1, and a little beyond
  engine::Vector2 Position() const { return at_; }

  void PaintPen(engine::Mesh& mesh, CompoundType type, float size, float degrees) const;  // leaned by so much
  void PaintMonster(engine::Mesh& mesh, float size) const;

 private:
  engine::Vector2 at_, target_;
  float sinceWork_ = 100, sinceBite_ = 100, shown_ = 0, age_ = 0, facing_ = 1, lean_ = 0;
};

}  // namespace Jiggum
