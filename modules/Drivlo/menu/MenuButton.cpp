/*
 * Animates a menu button by its scale: the Animate methods set a target through ScaleTo, and
 * OnFrame moves towards it. Equal startScale and targetScale mean that nothing is to be done. A
 * disappearing button may spin, and is switched off at the end if that was asked for.
 */
#include "modules/Drivlo/menu/MenuButton.h"

#include "engine/core/Time.h"
#include "engine/physics3d/Colliders3D.h"
#include "engine/scene/Scenes.h"
#include "modules/Drivlo/system/Constants.h"
#include "modules/Drivlo/system/Entry.h"
#include "toolkit/screen/FadeQuad.h"

using namespace engine;

namespace Drivlo {

void QVMenuButton::Fields(FieldVisitor& f) {
  f("m_MenuButtonType", menuButtonType), f("m__boxCollider", boxCollider),
      f("m_BRotateOnPress", bRotateOnPress);
}

void QVMenuButton::OnCreate() {
  standardScale = startScale = targetScale = Owner().LocalScale();
  pressedScale = standardScale * 1.1f;
  standardRotation = Owner().Rotation();
}

// Starts from the present scale, not from the last target, so a change halfway through an
// animation doesn't jump.
void QVMenuButton::ScaleTo(const Vector3& target) {
  startScale = Owner().LocalScale();
  targetScale = target;
  scaleChangeTime = Time::Now();
}

void QVMenuButton::AnimateAppear() {
  ScaleTo(standardScale);
  wantsDeactivationAfterDisappearing = rotateNow = false;
  Owner().SetRotation(standardRotation);
  scaleChangeDuration = scaleChangeAppearDuration;
  if (boxCollider) boxCollider->SetEnabled(true);
}
void QVMenuButton::AnimateDisappear(bool wantsDeactivation) {
  // A repeated call must not restart a fade that already ends in deactivation.
  if (!Owner().IsActive() || wantsDeactivationAfterDisappearing) return;
  ScaleTo(fadedScale);
  wantsDeactivationAfterDisappearing = wantsDeactivation;
  rotateNow = bRotateOnPress;
  curRotate = 0;
  scaleChangeDuration = scaleChangeAwayDuration * (bRotateOnPress ? 2 : 1);
}
void QVMenuButton::InitialDisable() {
  Owner().SetLocalScale(fadedScale);
  Owner().SetActive(false);
}

void QVMenuButton::AnimateButtonPress() {
  ScaleTo(pressedScale);
  if (menuButtonType == MenuButtonType::BackToIntro) StartRoutine(GoHome());
}
void QVMenuButton::AnimateButtonRelease() {
  // If the button began to disappear between press and release, the release keeps that target
  // instead of growing it back.
  const Vector3 target = wantsDeactivationAfterDisappearing ? targetScale : standardScale;
  ScaleTo(target);
}

// Through the first scene.
Routine QVMenuButton::GoHome() {
  co_await Seconds(Toolkit::FadeQuad::Instance()->FadeOutWhite());
  StaticObjectCleaner::CleanStaticObjects();
  Scenes::LoadAsync(SceneNames::Intro, LoadMode::kSingle);
}

void QVMenuButton::OnFrame() {
  if (targetScale == startScale) return;
  const auto elapsed = static_cast<float>(Time::Now() - scaleChangeTime);
  if (elapsed < scaleChangeDuration) {
    Owner().SetLocalScale(Lerp(startScale, targetScale, elapsed / scaleChangeDuration));
    if (!rotateNow) return;
    // curRotate is a speed that grows: after 0.1 seconds it is 800 per second.
    curRotate += 8000 * Time::DeltaTime();
    Owner().Rotate({0, curRotate * Time::DeltaTime(), 0});
    return;
  }
  Owner().SetLocalScale(targetScale);
  // The flag is cleared only when the faded scale is reached, and this must be checked before the
  // next line overwrites targetScale to mark the end.
  const bool isGone = targetScale == fadedScale && std::exchange(wantsDeactivationAfterDisappearing, false);
  targetScale = startScale;
  if (isGone) Owner().SetActive(false);
}

}  // namespace Drivlo
