#pragma once
// Keeps fingers that come down on its collider from the food and the guest behind it.
#include "engine/physics2d/Collider2D.h"
#include "modules/Simmerly/cameras/GameCamera.h"
#include "toolkit/touch/RoradeVoriz.h"

namespace Simmerly {

class TouchStealer : public engine::Component {
 public:
  void OnStart() override {
    Toolkit::RoradeVoriz::Instance()->AddTouchDelegate({this, &TouchStealer::OnTouch},
                                                       TouchPriority::FOOD + 1);
  }

 private:
  void OnTouch(const Toolkit::TouchList& touches) {
    for (Toolkit::STTouch* touch : touches)
      if (touch->State == Toolkit::STTouchState::Press &&
          Get<engine::Collider2D>()->OverlapPoint(touch->ScreenPositionAtZ(0).XY()))
        touch->Used = true;
  }
};

}  // namespace Simmerly
