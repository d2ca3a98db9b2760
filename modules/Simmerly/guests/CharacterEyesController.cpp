/*
 * Turns what the guest may look at into the pose of its eyes, head and neck. Touches and the two
 * LookAt calls only store candidates; OnLateFrame runs their timers down, lets Target pick one and
 * eases towards it. A finger held for more than 0.1 s wins, unless food was set to override it.
 * touchTimer_ blends the look in and out.
 */
#include "modules/Simmerly/guests/CharacterEyesController.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Simmerly/cameras/GameCamera.h"
#include "toolkit/touch/RoradeVoriz.h"

using namespace engine;
using namespace Toolkit;

namespace Simmerly {

void CharacterEyesController::OnStart() {
  untilBlink_ = Random::Range(1.f, 4.f);
  RoradeVoriz::Instance()->AddTouchDelegate({this, &CharacterEyesController::OnTouch}, TouchPriority::LAST);
}

void CharacterEyesController::LookAtFood(const Ref<FoodGameObject>& food, float time, bool overRide) {
  // A look asked for while the eyes are off is dropped, not kept for later.
  if (!isActive_) return;
  lookFoodOverRide_ = overRide;
  lookFood_ = food;
  lookAtFoodTimer_ = time;
}

void CharacterEyesController::LookAtTransform(const Ref<SceneObject>& thing, float time) {
  if (!isActive_) return;
  lookTransform_ = thing;
  lookAtTransformTime_ = time;
}

void CharacterEyesController::Disable() {
  touch_ = nullptr;
  isActive_ = false;
}

void CharacterEyesController::OnTouch(const TouchList& touches) {
  // Dropped before the loop, so that another held finger can take over in the same call.
  if (touch_ && (touch_->Ended() || std::ranges::find(touches, touch_.Target()) == touches.end()))
    touch_ = nullptr;
  if (!isActive_ || !watchesFingers) return;
  for (STTouch* one : touches) {
    // The first held finger keeps the eyes until it goes; others are passed over.
    if (touch_ || one->State != STTouchState::Hold) continue;
    touch_ = one;
    touchTime_ = Time::Now();
  }
  if (touch_) finger_ = touch_->ScreenPositionAtZ(0).XY();
}

bool CharacterEyesController::FollowsFinger() const {
  constexpr double kNotice = 0.1;  // seconds
  return touch_ && Time::Now() - touchTime_ > kNotice;
}

bool CharacterEyesController::IsLooking() const {
  return FollowsFinger() || (lookFood_ && lookAtFoodTimer_ > 0) ||
         (lookTransform_ && lookAtTransformTime_ > 0);
}

Vector2 CharacterEyesController::Target() {
  if (FollowsFinger() && !(lookFoodOverRide_ && lookFood_ && lookAtFoodTimer_ > 0)) {
    // Forgotten for good, so the guest doesn't turn back to them when the finger lifts.
    lookFood_ = nullptr;
    lookTransform_ = nullptr;
    return finger_;
  }
  return lookTransform_ && lookAtTransformTime_ > 0 ? lookTransform_->Position().XY()
         : lookFood_                                ? lookFood_->GetCenterInWorld()
                                                    : finger_;
}

void CharacterEyesController::Blink() {
  untilBlink_ -= Time::DeltaTime();
  // The eyes are shut between 0 and -0.14. One time in five the next blink follows after just 0.12
  // s, as a double blink.
  if (untilBlink_ < -0.14f) untilBlink_ = Random::Value() < 0.2f ? 0.12f : Random::Range(1.5f, 4.5f);
  face->blink = untilBlink_ < 0 ? 1 : 0;
}

// A look takes a while to begin, and to end.
void CharacterEyesController::OnLateFrame() {
  constexpr float kFull = 0.48f, kBegins = 0.2f, kEyes = 0.12f;  // seconds
  float dt = Time::DeltaTime();
  lookAtFoodTimer_ = std::max(0.f, lookAtFoodTimer_ - dt);
  lookAtTransformTime_ = std::max(0.f, lookAtTransformTime_ - dt);
  Blink();
  bool isLooking = IsLooking();
  touchTimer_ = Clamp(touchTimer_ + (isLooking ? dt : -dt), 0.f, kFull);
  if (isLooking) {
    Vector2 target = Target();
    // At 60 frames a second the eyes cover a third of the gap per frame and the neck a twelfth.
    // The clamp keeps a long frame from overshooting.
    lookTarget_ = Lerp(lookTarget_, target, Clamp01(20 * dt));
    neckTarget_ = Lerp(neckTarget_, target, Clamp01(5 * dt));
  }
  // Nothing moves for the first 0.2 s. The eyes are fully there at 0.32 s, while the head's input
  // ends at 0.28 / 0.48, about 0.58.
  float head = EyeLookCurve(Clamp01((touchTimer_ - kBegins) / kFull)),
        eyes = Clamp01((touchTimer_ - kBegins) / kEyes);
  auto way = [&](Vector2 target) {
    Vector2 away = target - face->Eyes();
    // Grows with distance up to a length of 1: a target 1 unit away gives 0.45, one beyond about
    // 2.2 units gives 1.
    return away.Normalized() * std::min(1.f, away.Length() * 0.45f);
  };
  face->look = way(lookTarget_) * eyes;
  face->head = way(neckTarget_) * (ReverseBending ? -head : head);
  face->turn = ExtraRotation;
  lean_ = -7 * face->head.x;
  neck->SetLocalEulerAngles({0, 0, lean_});
  // Shifts the neck along with its tilt: a head fully to the right leans -7 degrees and moves
  // 0.084.
  neck->SetLocalPosition({-0.012f * lean_, 0});
}

}  // namespace Simmerly
