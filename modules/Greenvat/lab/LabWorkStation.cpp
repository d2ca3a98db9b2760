/*
 * Turns a finger held on a machine into a press, a release or a choice of its scene. ReceiveTouch
 * stores the finger, and from then on Tick calls Press each frame until the touch has ended, then
 * Release once. touchIn_ carries last frame's answer to whether the finger was on the machine, so
 * that crossing the edge can be noticed. Tick also eases the machine's scale, for a press as well
 * as for a Bounce asked for from outside.
 */
#include "modules/Greenvat/lab/LabWorkStation.h"

#include "engine/core/Time.h"
#include "modules/Greenvat/lab/LabController.h"

using namespace engine;

namespace Greenvat {

void LabWorkStation::Fields(FieldVisitor& f) {
  f("toolScene", toolScene), f("shelf", shelf), f("center", center), f("extents", extents),
      f("onPressScaleCurve", onPressScaleCurve);
}

void LabWorkStation::OnCreate() { originalScale_ = Owner().LocalScale(); }

bool LabWorkStation::IsOn(const Toolkit::STTouch& touch) const {
  const Vector3 middle = Owner().Position() + center,
                away = touch.ScreenPositionAtDepthOnPlane(middle.z - extents.z) - middle;
  return std::abs(away.x) < extents.x && std::abs(away.y) < extents.y;
}

void LabWorkStation::ReceiveTouch(Toolkit::STTouch& touch) {
  panState_.Take(touch);
  touchIn_ = true;
  playedStartingPress_ = false;
}

void LabWorkStation::Press() {
  if (shelf) touchIn_ ? shelf->OnPress() : shelf->OnRelease();
  const bool in = IsOn(*panState_->Touch);
  if (!touchIn_) playedStartingPress_ = true;
  // The first press sound waits 0.2 seconds, so a quick tap gives only the selection sound. A
  // finger that has slid off before then cancels it.
  if (!playedStartingPress_ && panState_->Touch->Age() > 0.2f) {
    playedStartingPress_ = true;
    Sounds().PlayEffect("labPressStation", Owner().Position());
  }
  if (std::exchange(touchIn_, in) != in)
    Sounds().PlayEffect(in ? "labPressStation" : "labPressOutStation", Owner().Position());
  LabController::Instance()->Eye().StallCamera(0);
}

void LabWorkStation::Release() {
  // This must be worked out before panState_ lets go of the touch it reads.
  const bool chooses = IsOn(*panState_->Touch) && panState_->Touch->State == Toolkit::STTouchState::Release &&
                       !SceneController::Instance()->IsDoingTransition();
  panState_.Release();
  touchIn_ = false;
  if (chooses) {
    Sounds().PlayEffect("labSelectStation", Owner().Position());
    LoadScene();
  } else if (shelf) {
    shelf->OnRelease();
  }
}

// The view goes to it while the room fades.
void LabWorkStation::LoadScene() {
  LabController& lab = *LabController::Instance();
  lab.TransitionTo(toolScene);
  lab.Eye().QueueTemporaryCameraFollow({.transform = &Owner(), .duration = 10, .zOffset = 10});
  lab.Eye().ForceFollow();
}

void LabWorkStation::Tick() {
  if (panState_) panState_->IsEnded() ? Release() : Press();
  const bool isDown = panState_ && touchIn_;
  // A press takes 0.2 seconds to reach full scale effect and about 0.13 to fade. A bounce keeps
  // the wanted value at 1 until the top is reached, then falls back by itself.
  const float wanted = isDown || shouldBounce_ ? 1.0f : 0.0f, rate = wanted > 0 ? 5.0f : 7.5f;
  pressScaleLerp_ = MoveTowards(pressScaleLerp_, wanted, rate * Time::DeltaTime());
  if (pressScaleLerp_ >= 1) shouldBounce_ = false;
  Owner().SetLocalScale(Scale(originalScale_, onPressScaleCurve.EvaluateXYX(pressScaleLerp_)));
}

}  // namespace Greenvat
