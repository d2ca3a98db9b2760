#pragma once
// The handle of a switch: takes every finger that nobody else wants, and moves nothing.
#include "modules/Creakhall/touch/STTouchPriority.h"
#include "toolkit/loop/MasterBehaviour.h"
#include "toolkit/touch/RoradeVoriz.h"

namespace Creakhall {

class StationSwitchHandle : public Toolkit::MasterBehaviour {
 public:
  void Setup() override {
    Toolkit::RoradeVoriz::Instance()->AddTouchDelegate({this, &StationSwitchHandle::OnTouch},
                                                       STTouchPriority::PLAYER);
  }

 private:
  void OnTouch(const Toolkit::TouchList& touches) {
    for (Toolkit::STTouch* touch : touches)
      if (touch->State == Toolkit::STTouchState::Press) touch->Used = true;
  }
};

}  // namespace Creakhall
