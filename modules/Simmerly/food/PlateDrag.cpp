/*
 * Lets one finger drag a plate that is a physics body, and plays a sound when it strikes a wall.
 * OnTouch takes a finger and ties the body to it with a joint, OnStep moves the joint's target
 * after the finger, and ReleaseTouch undoes both. The joint exists only while `touch` is set.
 * Collisions merely leave a speed in hit_, which OnFrame turns into sound.
 */
#include "modules/Simmerly/food/PlateDrag.h"

#include <algorithm>
#include <cmath>

#include "modules/Simmerly/cameras/GameCamera.h"
#include "modules/Simmerly/food/FoodController.h"
#include "modules/Simmerly/sounds/AudioHubs.h"
#include "toolkit/physics2d/B2DWorld.h"

using namespace engine;
using namespace Toolkit;

namespace Simmerly {

void PlateDrag::OnStart() {
  body = Get<B2DBody>();
  RoradeVoriz::Instance()->AddTouchDelegate({this, &PlateDrag::OnTouch}, TouchPriority::FOOD);
  B2DModule::Simmerly().AddOnCollisionListener(FoodBody::kPlate, this);
}

void PlateDrag::OnDestroy() { B2DModule::Simmerly().RemoveOnCollisionListener(FoodBody::kPlate); }

// In the middle of a step.
void PlateDrag::OnCollisionBegin(int, int otherIndex, const B2DCollisionData& data) {
  // Several hits may come before the next frame; the fastest one is kept, so they make one sound.
  if (otherIndex == FoodBody::kWall) hit_ = std::max(hit_, B2D::GetLinearVelocity(data.thisBody).Length());
}

void PlateDrag::OnFrame() {
  constexpr float kHeard = 1.25f, kLoudest = 5;
  float speed = std::exchange(hit_, 0);
  // At a speed of 3.75 this is (3.75 - 1.25) / 5 = 0.5; from 6.25 on it is at its loudest.
  if (speed > kHeard) Play(&GameAudioHub::PlateHitWall, Clamp01((speed - kHeard) / kLoudest));
}

bool PlateDrag::Hits(const STTouch& finger) const {
  // Measured in the plate's own frame, so the area of 2.6 by 0.6 turns with it.
  Vector2 away = Owner().InverseTransformPoint(FoodController::FingerOf(finger)).XY();
  return std::abs(away.x) < 1.3f && std::abs(away.y) < 0.3f;
}

void PlateDrag::OnTouch(const TouchList& touches) {
  // A finger can also vanish from the list without being seen as ended; the joint must go then
  // too. This comes first, so another finger can take the plate in the same call.
  if (touch && (touch->Ended() || std::ranges::find(touches, touch.Target()) == touches.end()))
    ReleaseTouch();
  for (STTouch* one : touches) {
    if (touch || !FoodController::IsFresh(*one) || !Hits(*one)) continue;
    one->Used = true;
    touch = one;
    Play(&GameAudioHub::PickupFoodFromTrayPlate);
    jointPtr_ = FoodBody::HoldByFinger(body->body, FoodController::FingerOf(*touch));
  }
}

void PlateDrag::ReleaseTouch() {
  touch = nullptr;
  B2D::DestroyJoint(std::exchange(jointPtr_, {}));
  B2D::SetGravityScale(body->body, 1);
}

void PlateDrag::Disable() {
  // Lets go first, so that no joint is left pulling at a disabled plate.
  if (touch) ReleaseTouch();
  SetEnabled(false);
}

void PlateDrag::OnStep() {
  constexpr float kRights = 10;
  if (touch) B2D::MouseJointSetTarget(jointPtr_, FoodController::FingerOf(*touch));
  // Turns it back level, faster the more it is tilted: an angle of 0.1 gives a speed of -1. This
  // replaces whatever spin the body had.
  B2D::SetAngularVelocity(body->body, -kRights * B2D::GetAngle(body->body));
}

}  // namespace Simmerly
