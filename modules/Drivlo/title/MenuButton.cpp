/*
 * Moves a button's scale from startScale_ to targetScale_ by the clock, and spins it on the way
 * out if asked. The animate calls just set the goal and the time; OnFrame does the moving, and
 * equal start and target mean that it rests. OnCreate must have run first, since it records the
 * scale and rotation to come back to.
 */
#include "modules/Drivlo/title/MenuButton.h"

#include "engine/core/Time.h"
#include "engine/physics3d/Colliders3D.h"
#include "toolkit/visit/Visit.h"

using namespace engine;

namespace Drivlo {

void QVMenuButton::Fields(FieldVisitor& f) {
  f("m_MenuButtonType", menuButtonType), f("m__boxCollider", boxCollider),
      f("m_BRotateOnPress", bRotateOnPress);
}

void QVMenuButton::OnCreate() {
  standardScale_ = startScale_ = targetScale_ = Owner().LocalScale();
  pressedScale_ = standardScale_ * 1.1f;
  standardRotation_ = Owner().Rotation();
}

// Sets out from the scale of this moment, so a change that interrupts another doesn't jump. The
// duration is left as the last appearance or disappearance set it.
void QVMenuButton::ScaleTo(const Vector3& target) {
  startScale_ = Owner().LocalScale();
  targetScale_ = target;
  scaleChangeTime_ = Time::Now();
}

// Doesn't switch the object on; after InitialDisable somebody else has to.
void QVMenuButton::AnimateAppear() {
  ScaleTo(standardScale_);
  wantsDeactivationAfterDisappearing_ = rotateNow_ = false;
  Owner().SetRotation(standardRotation_);
  scaleChangeDuration_ = scaleChangeAppearDuration_;
  if (boxCollider) boxCollider->SetEnabled(true);
}
void QVMenuButton::AnimateDisappear(bool wantsDeactivation) {
  if (!Owner().IsActive() || wantsDeactivationAfterDisappearing_) return;
  ScaleTo(fadedScale_);
  wantsDeactivationAfterDisappearing_ = wantsDeactivation;
  rotateNow_ = bRotateOnPress;
  curRotate_ = 0;
  // A spinning button gets twice the time, 0.35 s instead of 0.175.
  scaleChangeDuration_ = scaleChangeAwayDuration_ * (bRotateOnPress ? 2 : 1);
}
void QVMenuButton::InitialDisable() {
  Owner().SetLocalScale(fadedScale_);
  Owner().SetActive(false);
}

void QVMenuButton::AnimateButtonPress() {
  ScaleTo(pressedScale_);
  if (Leaves()) Toolkit::Visit::GoHome();
}
void QVMenuButton::AnimateButtonRelease() {
  const Vector3 target = wantsDeactivationAfterDisappearing_ ? targetScale_ : standardScale_;
  ScaleTo(target);
}

void QVMenuButton::OnFrame() {
  if (targetScale_ == startScale_) return;
  const auto elapsed = static_cast<float>(Time::Now() - scaleChangeTime_);
  if (elapsed < scaleChangeDuration_) {
    Owner().SetLocalScale(Lerp(startScale_, targetScale_, elapsed / scaleChangeDuration_));
    if (!rotateNow_) return;
    // The speed itself grows: after 0.35 s it is 8000 * 0.35 = 2800 degrees a second.
    curRotate_ += 8000 * Time::DeltaTime();
    Owner().Rotate({0, curRotate_ * Time::DeltaTime(), 0});
    return;
  }
  Owner().SetLocalScale(targetScale_);
  // The flag is spent only at the faded scale, for the comparison comes first.
  const bool isGone =
      targetScale_ == fadedScale_ && std::exchange(wantsDeactivationAfterDisappearing_, false);
  // Marks the rest; any earlier, and the comparison above would see the wrong target.
  targetScale_ = startScale_;
  if (isGone) Owner().SetActive(false);
}

}  // namespace Drivlo
