#pragma once
// A part that gets fingers from its owner.
#include "toolkit/loop/SubComponent.h"
#include "toolkit/touch/STTouch.h"

namespace Rollmira {

class TouchableSubComponent : public Toolkit::SubComponent {
 public:
  virtual void OnTouchStart(Toolkit::STTouch&) {}
  virtual void OnTouchUpdate(Toolkit::STTouch&) {}
  virtual void OnTouchEnd(Toolkit::STTouch&) {}
};

}  // namespace Rollmira
