/*
 * Turns touches and timed requests into the look, head and lean of a face. OnTouch keeps one held
 * touch and where it was last, while LookAtFood and LookAtTransform store a thing and how long it
 * counts. In each late frame the timers run down first, then IsLooking and Target choose what to
 * follow, and the eased result goes to the face and the neck.
 */
#include "modules/Simmerly/character/CharacterEyesController.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Simmerly/kitchen/GameCamera.h"
#include "toolkit/touch/RoradeVoriz.h"

using namespace engine;
using namespace Toolkit;

namespace Simmerly {

void CharacterEyesController::OnStart() {
  untilBlink_ = Random::Range(1.f, 4.f);
  RoradeVoriz::Instance()->AddTouchDelegate({this, &CharacterEyesController::OnTouch}, TouchPriority::LAST);
}

void CharacterEyesController::LookAtFood(const Ref<FoodGameObject>& food, float time, bool overRide) {
  if (!isActive) return;
  lookFoodOverRide = overRide;
  lookFood = food;
  lookAtFoodTimer = time;
}

void CharacterEyesController::LookAtTransform(const Ref<SceneObject>& thing, float time) {
  if (!isActive) return;
  lookTransform = thing;
  lookAtTransformTime = time;
}

// Refuses new looks only. One already asked for still ends by its own timer.
void CharacterEyesController::Disable() {
  touch = nullptr;
  isActive = false;
}

void CharacterEyesController::OnTouch(const TouchList& touches) {
  if (touch && (touch->Ended() || std::ranges::find(touches, touch.Target()) == touches.end()))
    touch = nullptr;
  if (!isActive || !watchesFingers) return;
  for (STTouch* one : touches) {
    if (touch || one->State != STTouchState::Hold) continue;
    touch = one;
    touchTime = Time::Now();
  }
  if (touch) finger_ = touch->ScreenPositionAtZ(0).XY();
}

bool CharacterEyesController::FollowsFinger() const {
  constexpr double kNotice = 0.1;  // seconds
  // A short tap doesn't draw the eyes; the touch must have been held for more than 0.1 seconds.
  return touch && Time::Now() - touchTime > kNotice;
}

bool CharacterEyesController::IsLooking() const {
  return FollowsFinger() || (lookFood && lookAtFoodTimer > 0) || (lookTransform && lookAtTransformTime > 0);
}

// A finger that is followed wipes the stored food and transform, so the guest doesn't return to
// them afterwards. Food with lookFoodOverRide keeps its place until its time is up.
Vector2 CharacterEyesController::Target() {
  if (FollowsFinger() && !(lookFoodOverRide && lookFood && lookAtFoodTimer > 0)) {
    lookFood = nullptr;
    lookTransform = nullptr;
    return finger_;
  }
  // The food's timer needs no check here. OnLateFrame calls this only while IsLooking holds, so
  // without a finger or a transform the food's time must still be running.
  return lookTransform && lookAtTransformTime > 0 ? lookTransform->Position().XY()
         : lookFood                               ? lookFood->GetCenterInWorld()
                                                  : finger_;
}

void CharacterEyesController::Blink() {
  untilBlink_ -= Time::DeltaTime();
  // The eyes are shut from 0 down to -0.14. One time in five the next blink follows after 0.12
  // seconds, which makes a double blink.
  if (untilBlink_ < -0.14f) untilBlink_ = Random::Value() < 0.2f ? 0.12f : Random::Range(1.5f, 4.5f);
  face->blink = untilBlink_ < 0 ? 1 : 0;
}

// A look takes a while to begin, and to end.
void CharacterEyesController::OnLateFrame() {
  constexpr float kFull = 0.48f, kBegins = 0.2f, kEyes = 0.12f;  // seconds
  float dt = Time::DeltaTime();
  lookAtFoodTimer = std::max(0.f, lookAtFoodTimer - dt);
  lookAtTransformTime = std::max(0.f, lookAtTransformTime - dt);
  Blink();
  bool isLooking = IsLooking();
  touchTimer = Clamp(touchTimer + (isLooking ? dt : -dt), 0.f, kFull);
  if (isLooking) {
    Vector2 target = Target();
    // At 60 frames a second the eyes cover a third of the remaining way per frame, the neck a
    // twelfth. The clamp keeps a long frame from overshooting.
    lookTarget = Lerp(lookTarget, target, Clamp01(20 * dt));
    neckTarget = Lerp(neckTarget, target, Clamp01(5 * dt));
  }
  // The eyes start at 0.2 seconds, are half way at 0.26 and full at 0.32. When the look ends,
  // touchTimer falls from 0.48, so they stay full for another 0.16 seconds.
  float head = EyeLookCurve(Clamp01((touchTimer - kBegins) / kFull)),
        eyes = Clamp01((touchTimer - kBegins) / kEyes);
  // The pull grows with distance: 0.45 at one unit, full from about 2.2 units on.
  auto way = [&](Vector2 target) {
    Vector2 away = target - face->Eyes();
    return away.Normalized() * std::min(1.f, away.Length() * 0.45f);
  };
  face->look = way(lookTarget) * eyes;
  face->head = way(neckTarget) * (ReverseBending ? -head : head);
  face->turn = ExtraRotation;
  lean_ = -7 * face->head.x;
  neck->SetLocalEulerAngles({0, 0, lean_});
  neck->SetLocalPosition({-0.012f * lean_, 0});
}

}  // namespace Simmerly
