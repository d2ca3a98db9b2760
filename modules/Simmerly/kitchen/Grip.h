#pragma once
// The finger that holds a thing.
#include "toolkit/touch/RoradeVoriz.h"

namespace Simmerly {

class Grip {
 public:
  // A fresh touch so near to the thing's place takes it.
  void Update(const Toolkit::TouchList& touches, engine::Vector2 place, engine::Vector2 reach);
  void Release() { touch_ = nullptr; }
  bool Holds() const { return static_cast<bool>(touch_); }
  engine::Vector2 Finger() const { return finger_; }

 private:
  engine::Ref<Toolkit::STTouch> touch_;
  engine::Vector2 finger_;
};

}  // namespace Simmerly
