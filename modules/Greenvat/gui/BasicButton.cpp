/*
 * Holds the finger that came down on the button until it lifts; Tick then frees it and calls
 * OnTap. Meanwhile the size eases towards pressed or released.
 */
#include "modules/Greenvat/gui/BasicButton.h"

#include "engine/core/Time.h"
#include "modules/Greenvat/game/SceneController.h"

using namespace engine;

namespace Greenvat {

bool BasicButton::ShouldReceiveTouch(const Toolkit::STTouch& touch) {
  return !panState_ && Toolkit::DistanceToRay(Owner().Position(), touch.ToRay()) < radius;
}

void BasicButton::ReceiveTouch(Toolkit::STTouch& touch) {
  Sounds().PlayEffect("buttonDown", Owner().Position());
  const float depth = Owner().Position().z;
  panState_.Take(touch, [depth](const Toolkit::STTouch& t) { return t.ScreenPositionAtDepthOnPlane(depth); });
}

void BasicButton::Tick() {
  const bool isHeld = static_cast<bool>(panState_);
  pressed_ += ((isHeld ? 1.0f : 0.0f) - pressed_) * Clamp01(Time::DeltaTime() * 22);
  // Fully pressed, the button stands at 0.78 of its size.
  Owner().SetLocalScale(1 - 0.22f * pressed_);
  if (!isHeld || !panState_->IsEnded()) return;
  // Freed before OnTap, so the button no longer counts as held while that runs.
  panState_.Release();
  OnTap();
}

}  // namespace Greenvat
