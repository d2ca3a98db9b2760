#include "modules/Greenvat/gui/BasicButton.h"

#include "engine/core/Time.h"
#include "modules/Greenvat/shell/SceneController.h"

using namespace engine;

namespace Greenvat {

bool BasicButton::ShouldReceiveTouch(const Toolkit::STTouch& touch) {
  return !_panState && Toolkit::DistanceToRay(Owner().Position(), touch.ToRay()) < radius;
}

void BasicButton::ReceiveTouch(Toolkit::STTouch& touch) {
  Sounds().PlayEffect("buttonDown", Owner().Position());
  const float depth = Owner().Position().z;
  _panState.Take(touch, [depth](const Toolkit::STTouch& t) { return t.ScreenPositionAtDepthOnPlane(depth); });
}

void BasicButton::Tick() {
  const bool isHeld = static_cast<bool>(_panState);
  pressed_ += ((isHeld ? 1.0f : 0.0f) - pressed_) * Clamp01(Time::DeltaTime() * 22);
  Owner().SetLocalScale(1 - 0.22f * pressed_);
  if (!isHeld || !_panState->IsEnded()) return;
  _panState.Release();
  OnTap();
}

}  // namespace Greenvat
