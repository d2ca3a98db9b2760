/*
 * Joins a touch area, a gesture and a scale into a button in the scene. Setup makes a receiver
 * that asks IsTouchedBy whether a touch is meant for this button, and a gesture on top of it. Tick
 * then reads the gesture, eases the scale, and on release plays the sound and calls PerformAction,
 * which subclasses fill in.
 */
#include "modules/Jiggum/gui/buttons/BaseButton.h"

#include "engine/core/Time.h"
#include "modules/Jiggum/gui/GUICamera.h"
#include "modules/Jiggum/sounds/JelliesAudioHubGame.h"

using namespace engine;

namespace Jiggum {

static constexpr float kPressedScale = 1.2f;

void BaseButton::Fields(FieldVisitor& f) {
  f("sphere", sphere_), f("UseBoundsForCollisionTest", UseBoundsForCollisionTest);
  f("Positioner", Positioner), f("touchPriority", touchPriority_);
  f("onButtonPressedSound", onButtonPressedSound);
}
void MethodCallButton::Fields(FieldVisitor& f) {
  BaseButton::Fields(f);
  f("MethodToCall", MethodToCall);
}

Vector2 BaseButton::PointOf(const TiTouch& touch) {
  return GUICamera::Instance() ? GUICamera::PointOf(touch) : touch.In(*Camera::Main());
}

bool BaseButton::IsTouchedBy(const TiTouch& touch) {
  if (!Owner().IsActive()) return false;
  const Vector2 point = PointOf(touch);
  // Both ways ask TouchedObject, so a subclass can let a part that moves on its own take the
  // touches.
  return UseBoundsForCollisionTest ? RectOf(TotalBounds(TouchedObject())).Contains(point)
                                   : sphere_.Contains(TouchedObject(), point);
}

void BaseButton::Setup() {
  Positioner.Place(Owner());
  // A circle set in the fields wins; only without one is it measured from what is drawn.
  if (!sphere_.IsValid()) sphere_ = Sphere::BoundingSphereForGameObject(TouchedObject());
  originalScale_ = previousScale_ = Owner().LocalScale();
  touchReceiver_ = std::make_shared<TouchReceiver>(
      touchPriority_, TouchReceiver::TouchCondition(this, &BaseButton::IsTouchedBy));
  button_ = std::make_unique<ButtonGesture>(touchReceiver_);
}

void BaseButton::SetScale(float scale) {
  originalScale_ = previousScale_ = {scale, scale, scale};
  Owner().SetLocalScale(scale);
}

void BaseButton::Tick() {
  const Vector3 target = originalScale_ * (button_->PullIsPressed() ? kPressedScale : 1);
  // Eased in a field of its own and not from the owner's scale, so that what a subclass adds to
  // that scale later in the frame does not build up.
  previousScale_ = Lerp(previousScale_, target, Clamp01(Time::DeltaTime() * 10));
  Owner().SetLocalScale(previousScale_);
  if (!button_->PullReleased()) return;
  onButtonPressedSoundPlayId_ = JelliesAudioHubGame::Play(onButtonPressedSound);
  PerformAction();
}

}  // namespace Jiggum
