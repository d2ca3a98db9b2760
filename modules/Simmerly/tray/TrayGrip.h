#pragma once
// A finger on a thing in the tray. It lifts the thing by moving up, by waiting, or by leaving the tray;
// moving sideways scrolls the tray instead.
#include "toolkit/touch/RoradeVoriz.h"

namespace Simmerly {

class TrayGrip {
 public:
  // A fresh touch so near to the thing's place takes it. True in the frame in which it is let go.
  bool Update(const Toolkit::TouchList& touches, engine::Vector2 place, engine::Vector2 reach);
  void Release() {
    touch_ = nullptr;
    lifted_ = false;
  }
  bool Holds() const { return static_cast<bool>(touch_); }
  bool Lifted() const { return lifted_; }
  bool WasTapped() const { return wasTapped_; }  // when it was let go
  engine::Vector2 Finger() const { return finger_; }
  Toolkit::STTouch* Touch() const { return touch_.Get(); }

 private:
  void Decide();
  engine::Ref<Toolkit::STTouch> touch_;
  engine::Vector2 finger_, start_;
  double startTime_ = 0;
  bool lifted_ = false, scrolls_ = false, wasTapped_ = false;
};

}  // namespace Simmerly
