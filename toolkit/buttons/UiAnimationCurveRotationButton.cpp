/*
 * Adds two independent turns to the scaling button, both worked out in Tick after the base class
 * has run. Lean follows onButton: it turns the target while a finger is on it and eases it back
 * afterwards. Spin is set off by Release and runs once over a fixed time. Their timers use -1 for
 * "not running", and each turn is built from the pose saved in Setup, so nothing adds up from
 * frame to frame.
 */
#include "toolkit/buttons/UiAnimationCurveRotationButton.h"

#include "engine/core/Time.h"
#include "toolkit/sound/AudioManager.h"

using namespace engine;

namespace Toolkit {

void UiAnimationCurveRotationButton::Fields(FieldVisitor& f) {
  UiAnimationCurveButton::Fields(f);
  f("pressedLoopSound", pressedLoopSound), f("rotationLoopStopSound", rotationLoopStopSound);
  f("rotationLoopSound", rotationLoopSound), f("rotationCurve", rotationCurve);
  f("pressRotationTarget", pressRotationTarget), f("spinTarget", spinTarget);
  f("pressRotationCurve", pressRotationCurve), f("pressRotationLoopCurve", pressRotationLoopCurve);
  f("releaseOutRotationCurve", releaseOutRotationCurve);
}

void UiAnimationCurveRotationButton::Setup() {
  UiAnimationCurveButton::Setup();
  if (pressRotationTarget) heldAt_ = pressRotationTarget->LocalEulerAngles();
  if (spinTarget) spinsFrom_ = spinTarget->Rotation();
}

void UiAnimationCurveRotationButton::Release(bool playAnimation) {
  UiAnimationCurveButton::Release(playAnimation);
  spinTime_ = 0;
  hasStopped_ = false;
}

void UiAnimationCurveRotationButton::Tick() {
  UiAnimationCurveButton::Tick();
  if (pressRotationTarget) Lean();
  if (spinTarget) Spin();
}

void UiAnimationCurveRotationButton::Lean() {
  // The timers make this fire once per change of onButton, not in each frame that the finger
  // stays.
  if (onButton && pressTime_ < 0) {
    pressTime_ = loopTime_ = 0;
    leaveTime_ = -1;
  } else if (!onButton && pressTime_ > 0) {
    leaveTime_ = 0;
    pressTime_ = -1;
  }
  float turned = 0;
  if (pressTime_ >= 0) {
    pressTime_ += Time::DeltaTime();
    if (pressTime_ > pressRotationCurve.Duration()) loopTime_ += Time::DeltaTime();
    // The sum is kept in angle_ because the way back starts from whatever angle was reached.
    turned = angle_ = pressRotationCurve(pressTime_) + pressRotationLoopCurve(loopTime_);
    pressed_ = AudioManager::PlayLoop(pressedLoopSound, pressed_, pan);
  } else if (leaveTime_ >= 0) {
    leaveTime_ += Time::DeltaTime();
    // If it was let go at 20 degrees, a curve value of 0.5 leaves 10.
    turned = angle_ * releaseOutRotationCurve(leaveTime_);
    if (leaveTime_ >= releaseOutRotationCurve.Duration()) leaveTime_ = -1;
  } else {
    return;
  }
  pressRotationTarget->SetLocalEulerAngles(heldAt_ + Vector3(0, 0, turned));
}

void UiAnimationCurveRotationButton::Spin() {
  constexpr float kSeconds = 0.65f, kAngle = 180, kNearlyOver = 0.8f;
  if (spinTime_ < 0) return;
  spinTime_ += Time::DeltaTime();
  // With the linear default, 0.325 s is half of 0.65 s, so the share is 0.5 and the turn is -90
  // degrees.
  float share = rotationCurve(spinTime_ / kSeconds);
  if (share < kNearlyOver)
    spinning_ = AudioManager::PlayLoop(rotationLoopSound, spinning_, pan);
  else if (!std::exchange(hasStopped_, true))
    AudioManager::PlayEffect(rotationLoopStopSound, pan);
  // The curve has to come to 1, or the spin goes on. At the end the saved rotation is set again in
  // place of the half turn.
  bool isOver = std::abs(share - 1) < 1e-4f;
  spinTarget->SetRotation(isOver ? spinsFrom_
                                 : spinsFrom_ * Quaternion::AngleAxis(-kAngle * share, {0, 0, 1}));
  if (isOver) spinTime_ = -1;
}

}  // namespace Toolkit
