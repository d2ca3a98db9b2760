/*
 * Holds a camera near the ground, aimed at a point that a dragging finger moves or a followed
 * animal supplies. A press claims one finger, OnFrame() drags with it while it is held, and its
 * release may count as a tap that picks food or starts following an animal. OnFrame() eases aim
 * and position towards their goals, and Place() writes them to the object, adding the lift that
 * Fly() changes on the way down and up.
 */
#include "modules/Wildmere/camera/ZoomViewCameraController.h"

#include "engine/animation/Easing.h"
#include "engine/core/Time.h"
#include "engine/device/Screen.h"
#include "engine/render/Material.h"
#include "modules/Wildmere/animals/AnimalController.h"
#include "modules/Wildmere/animals/Movement.h"
#include "modules/Wildmere/camera/CameraController.h"
#include "modules/Wildmere/camera/CameraRotation.h"
#include "modules/Wildmere/food/Food.h"
#include "modules/Wildmere/land/NatureController.h"

using namespace engine;
using Toolkit::STTouch;
using Toolkit::STTouchState;

namespace Wildmere {

void ZoomViewCameraController::Fields(FieldVisitor& f) {
  f("m_Dist", m_Dist), f("m_Angle", m_Angle), f("m_MinCamGroundDist", m_MinCamGroundDist),
      f("m_FollowDist", m_FollowDist), f("m_FollowAngle", m_FollowAngle);
}

void ZoomViewCameraController::OnEnable() {
  SingleBehaviour::OnEnable();
  // Removed again in OnDisable with the same object and method, so this camera takes touches only
  // while it is enabled.
  Toolkit::RoradeVoriz::Instance()->AddTouchDelegate({this, &ZoomViewCameraController::OnTouch},
                                                     TouchPriority::CAMERA);
}
void ZoomViewCameraController::OnDisable() {
  SingleBehaviour::OnDisable();
  if (const auto& touches = Toolkit::RoradeVoriz::Instance())
    touches->RemoveTouchDelegate({this, &ZoomViewCameraController::OnTouch});
  // A finger kept here would go on dragging when the camera is next enabled.
  touch_ = nullptr;
  follow_ = nullptr;
  GlobalProperties().Remove(PropertyOf("_ClearTo"));
}

// --- Fingers

void ZoomViewCameraController::OnTouch(const Toolkit::TouchList& touches) {
  if (locked_ || CameraController::Instance()->IsSwitching()) return;
  if (!touch_) {
    if (STTouch* pressed = Toolkit::RoradeVoriz::FilterTouch(touches, STTouchState::Press)) {
      touch_ = pressed;
      touch_->Used = true;
      firstTouch_ = lastTouch_ = touch_->Position;
      moved_ = false;
    }
  } else if (touch_->Ended()) {
    // A tap is a finger that never passed the drag threshold, or one that ended within 2% of the
    // screen's height from where it began, which is 20 on a screen 1000 high.
    if (!moved_ || Distance(touch_->Position, firstTouch_) < 0.02f * static_cast<float>(Screen::Height()))
      Tap(touch_->Position);
    touch_ = nullptr;
  }
}

// How far a ray passes by something.
static float Beside(const Ray& ray, const Vector3& at) {
  // Measures from the point to its foot on the ray, which needs a direction of length 1. From the
  // origin along z, the point (3, 0, 4) has its foot at (0, 0, 4) and passes at 3. The clamp to 0
  // makes anything behind the origin count from the origin.
  return (at - ray.At(std::max(0.0f, Dot(at - ray.origin, ray.direction)))).Length();
}

void ZoomViewCameraController::Tap(Vector2 screen) {
  const Ray ray = CameraController::Instance()->MainCamera().ScreenRay(screen);
  FoodGameObject* food = nullptr;
  // Distances are divided by the size of the target, so 1 is the edge of a hit and the lowest
  // share wins. Food of radius 0.15 passed at 0.25 gives 0.25 / 0.5 = 0.5.
  float nearest = 1;
  for (const Ref<FoodGameObject>& other : FoodInventoryController::Instance()->All()) {
    const float beside = Beside(ray, other->EatingPosition()) / (other->Radius + 0.35f);
    if (beside < nearest && Distance(other->Owner().Position(), ray.origin) < 25) {
      nearest = beside;
      food = other.Get();
    }
  }
  // Food goes first: a hit on it ends the tap, even if an animal lies closer to the ray.
  if (food) return food->Pick();
  AnimalGameObject* animal = nullptr;
  nearest = 1;
  for (AnimalGameObject* other : AnimalController::Instance()->Animals()) {
    const float beside =
        Beside(ray, other->Owner().Position() + Vector3(0, other->Radius(), 0)) / (other->Radius() * 1.3f);
    if (beside < nearest && Distance(other->Owner().Position(), ray.origin) < 25) {
      nearest = beside;
      animal = other;
    }
  }
  if (!animal) return;
  animal->Targeted();
  follow_ = animal;
}

void ZoomViewCameraController::TargetAnimal(AnimalGameObject& animal) {
  if (Distance(animal.Owner().Position(), camPos_) <= 20) follow_ = &animal;
}

// The land stays under the finger.
void ZoomViewCameraController::Drag() {
  const Vector2 way = lastTouch_ - touch_->Position;
  // Moved on before the threshold test, so the small way made below it is dropped and the land
  // does not jump when the drag begins.
  lastTouch_ = touch_->Position;
  if (!moved_ && Distance(firstTouch_, lastTouch_) < 0.015f * static_cast<float>(Screen::Height())) return;
  moved_ = true;
  follow_ = nullptr;
  // Turns screen distance into land distance: at m_Dist 9 and a height of 900, one step on the
  // screen is 0.014 on the land, and 1.6 times that along the view.
  const float unit = 1.4f * m_Dist / static_cast<float>(Screen::Height());
  const Vector3 back = CameraRotation::Direction(), right = Cross({0, 1, 0}, -back);
  targetAim_ = NatureController::Instance()->PosSafe(
      targetAim_ + right * (way.x * unit) - back * (way.y * unit * 1.6f), m_Dist);
  targetAim_.y =
      std::max(WildmereLib::GetDepth(OnMap(targetAim_)), NatureController::Instance()->WaterLevel());
}

// --- Where it is

// Closer where it would stand on a hill.
Vector3 ZoomViewCameraController::PositionFor(const Vector3& aim, float distance, float angle) const {
  const NatureController& nature = *NatureController::Instance();
  // Comes 10% closer each time until the ground lifts the camera by no more than 1. Near 70% it
  // gives up and returns the lifted place, so the loop ends on steep hills too.
  for (float share = 1;; share -= 0.1f) {
    Vector3 at =
        nature.PosSafe(aim + (CameraRotation::Direction() + Vector3(0, angle, 0)) * (distance * share), 0.5f);
    const float lowest = std::max(WildmereLib::GetDepth(OnMap(at)), nature.WaterLevel()) + m_MinCamGroundDist;
    const bool isLifted = lowest > at.y + 1;
    at.y = std::max(at.y, lowest);
    if (!isLifted || share < 0.7f) return at;
  }
}

void ZoomViewCameraController::ResetAt(const Vector3& at) {
  follow_ = nullptr;
  locked_ = false;
  targetAim_ = NatureController::Instance()->PosSafe(at, m_Dist);
  targetAim_.y = std::max(at.y, NatureController::Instance()->WaterLevel());
  // Aim and position jump to their goals at once; only the lift is animated, from 1 down to 0.
  aim_ = targetAim_;
  camPos_ = PositionFor(aim_, m_Dist, m_Angle);
  StopAllRoutines();
  StartRoutine(Fly(1, 0, 0.9f));
}
void ZoomViewCameraController::Rise() {
  touch_ = nullptr;
  follow_ = nullptr;
  // An older flight would write lift_ in the same frames as the new one.
  StopAllRoutines();
  StartRoutine(Fly(0, 1, 1));
}
Routine ZoomViewCameraController::Fly(float from, float to, float seconds) {
  for (float t = 0; t < 1; co_await NextFrame()) {
    t = Clamp01(t + Time::DeltaTime() / seconds);
    // Going up starts slowly, and coming down ends gently.
    lift_ = Lerp(from, to, to > from ? EaseIn(Easing::kQuadratic, t) : EaseOut(Easing::kCubic, t));
  }
}

void ZoomViewCameraController::OnFrame() {
  float distance = m_Dist, angle = m_Angle;
  if (touch_) Drag();
  Vector3 wanted = targetAim_;
  if (follow_) {
    // At the default 5, a radius of 0.6 gives a distance of 5 and 1.2 gives 10; small animals stop
    // at 4.
    distance = m_FollowDist * std::max(0.8f, follow_->Radius() / 0.6f);
    angle = m_FollowAngle;
    wanted = follow_->Owner().Position() + Vector3(0, follow_->Radius(), 0);
    // Also kept in targetAim_, so when following ends the view stays where the animal last was.
    targetAim_ = wanted = NatureController::Instance()->PosSafe(wanted, 0.8f * distance);
  }
  aim_ = Lerp(aim_, wanted, (follow_ ? 5 : 12) * Time::DeltaTime());
  camPos_ = Lerp(camPos_, PositionFor(aim_, distance, angle), 7 * Time::DeltaTime());
  Place();
  // The exchange keeps the last frame's answer, so the sound plays on entering a tree and not in
  // each frame inside it.
  const bool wasInTree =
      std::exchange(isInTree_, CollisionCircle::Any(OnMap(camPos_), 0.2f, CollisionMask::Tree));
  if (isInTree_ && !wasInTree) AudioHub::Play("Ruzzle");
}

// What stands between it and what it looks at clears away.
void ZoomViewCameraController::Place() {
  // A full lift adds 14 upwards and 8.4 backwards. The rotation is worked out from the lifted
  // place, so the aim stays in view during the flight.
  const Vector3 at = camPos_ + (CameraRotation::Direction() * 0.6f + Vector3(0, 1, 0)) * (14 * lift_);
  Owner().SetPosition(at);
  Owner().SetRotation(Quaternion::LookRotation(aim_ + Vector3(0, follow_ ? 0.6f : 1.1f, 0) - at));
  GlobalProperties().SetVector("_ClearTo", aim_);
}

}  // namespace Wildmere
