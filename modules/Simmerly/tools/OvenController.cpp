#include "modules/Simmerly/tools/OvenController.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "modules/Simmerly/food/CookingStates.h"
#include "modules/Simmerly/kitchen/GameCamera.h"
#include "modules/Simmerly/kitchen/ToolRootController.h"
#include "modules/Simmerly/tray/TrayController.h"

using namespace engine;
using namespace Toolkit;

namespace Simmerly {

void OvenController::Fields(FieldVisitor& f) {
  f("Hatch", Hatch), f("LightObject", LightObject), f("CookingDuration", CookingDuration),
      f("DragPower", DragPower), f("size", size);
}

void OvenController::OnStart() {
  RoradeVoriz::Instance()->AddTouchDelegate({this, &OvenController::OnTouch}, TouchPriority::SHELVES);
  FoodController::Instance()->OnFoodGameObjectSpawned.Add(this, &OvenController::OnFoodSpawned);
  TrayController::Instance()->OnTrayItemMovedDelegate.Add(this, &OvenController::ForceOpen);
  LightObject->SetActive(false);
}
void OvenController::OnDestroy() {
  if (FoodController::Instance())
    FoodController::Instance()->OnFoodGameObjectSpawned.Remove(this, &OvenController::OnFoodSpawned);
  if (TrayController::Instance())
    TrayController::Instance()->OnTrayItemMovedDelegate.Remove(this, &OvenController::ForceOpen);
}

void OvenController::ForceOpen() {
  targetRotation = OPEN_ROTATION;
  opens_ = true;
}

void OvenController::OnFoodSpawned(FoodGameObject* food) {
  food->Owner().Add<OvenFood>();
  ForceOpen();
}

void OvenController::OnFoodRelease(FoodGameObject& food) {
  if (!IsClosed()) return;
  CallAfter(0, [food = Ref<FoodGameObject>(&food)] {
    if (food && food->Eatable()) TrayController::Instance()->AbsorbFood(*food);
  });
}

// --- The door

// The open door hangs below its hinge.
bool OvenController::Hits(Vector2 at) const {
  Vector2 away = at - Hatch->Position().XY();
  float height = size.y * std::cos(angle_ * 1.35f * kDegToRad);
  return std::abs(away.x) < size.x / 2 && away.y > std::min(-0.5f, 1.5f * height) &&
         away.y < std::max(0.3f, height);
}

void OvenController::OnTouch(const TouchList& touches) {
  if (TrayController::Instance()->HasItemInScene()) return;
  if (std::find(touches.begin(), touches.end(), touch_.Target()) == touches.end()) touch_ = nullptr;
  for (STTouch* touch : touches) {
    Vector2 at = FoodController::FingerOf(*touch);
    if (!touch_ && FoodController::IsFresh(*touch) && Hits(at)) {
      touch->Used = true;
      touch_ = touch;
      touchLastPos = at;
      tapTime_ = Time::Now();
      wasDragged_ = false;
    }
    if (touch_.Target() != touch) continue;
    float turn = (touchLastPos.y - at.y) * DragPower;
    touchLastPos = at;
    if (std::abs(turn) > 0.5f) {
      wasDragged_ = true;
      opens_ = turn > 0;
    }
    targetRotation = Clamp(targetRotation + turn, CLOSED_ROTATION, OPEN_ROTATION);
    if (!touch->Ended()) continue;
    touch_ = nullptr;
    if (!wasDragged_ && Time::Now() - tapTime_ < 0.3) opens_ = !opens_;
    targetRotation = opens_ ? OPEN_ROTATION : CLOSED_ROTATION;
  }
}

void OvenController::ShowDoor() {
  float dt = std::min(Time::DeltaTime(), 0.03f);
  if (touch_) {
    angle_ = Lerp(angle_, targetRotation, 15 * dt);
    speed_ = 0;
  } else {
    speed_ += ((targetRotation - angle_) * 90 - speed_ * 13) * dt;  // it swings a little too far
    angle_ = std::max(0.f, angle_ + speed_ * dt);
    if (angle_ == 0) speed_ = std::abs(speed_) * 0.25f;
  }
  Hatch->SetLocalEulerAngles({angle_, 0, 0});
}

// --- Heat

void OvenController::CheckOpenState() {
  if (!isOn_ && !opens_ && angle_ < 12) Switch(true);
  if (isOn_ && opens_ && angle_ > 4) Switch(false);
}

void OvenController::Switch(bool on) {
  isOn_ = on;
  on ? OnOvenClose() : OnOvenOpen();
  if (on) FoodController::Instance()->ReleaseAllActiveFood(true);
  LightObject->SetActive(on);
  Play(on ? &GameAudioHub::OvenClose : &GameAudioHub::OvenOpen);
}

void OvenController::Bake() {
  for (const Ref<FoodInstance>& food : FoodController::Instance()->GetActiveFood()) {
    food->RootApplyToolEffect(Time::DeltaTime() / CookingDuration, ToolEffect::BAKEING);
    if (food->Object && Random::Value() < 0.6f * Time::DeltaTime()) food->Object->Squash(3);
  }
}

void OvenController::OnFrame() {
  ShowDoor();
  CheckOpenState();
  if (isOn_) Bake();
}

// --- The clock

void EggClock::OnStart() {
  OvenController::Instance()->OnOvenClose.Add(this, &EggClock::OnOvenClose);
  OvenController::Instance()->OnOvenOpen.Add(this, &EggClock::OnOvenOpen);
}

void EggClock::OnOvenClose() {
  phase_ = Phase::Winding;
  Play(&GameAudioHub::EggClockWind);
}

// Opened early, it runs out quickly and doesn't ring.
void EggClock::OnOvenOpen() {
  if (phase_ != Phase::Idle) phase_ = Phase::RunOut;
}

void EggClock::Ring() {
  phase_ = Phase::Idle;
  Play(&GameAudioHub::EggClockRing);
  animation->Rewind("Ring");
  animation->Play("Ring");
}

void EggClock::OnFrame() {
  constexpr float kWindingTime = 0.6f;
  float dt = Time::DeltaTime();
  if (phase_ == Phase::Winding) wound_ += dt / kWindingTime;
  if (phase_ == Phase::CountDown) {
    wound_ -= dt / EggClockTime;
    ticking_.Play(&GameAudioHub::TickingNoiseLoop);
  }
  if (phase_ == Phase::RunOut) wound_ -= 10 * dt / EggClockTime;
  wound_ = Clamp01(wound_);
  if (phase_ == Phase::Winding && wound_ >= 1) phase_ = Phase::CountDown;
  if (phase_ == Phase::CountDown && wound_ <= 0) Ring();
  if (phase_ == Phase::RunOut && wound_ <= 0) phase_ = Phase::Idle;
  constexpr float kTurn = 300;  // degrees
  top->SetLocalEulerAngles({0, kTurn * wound_, 0});
}

}  // namespace Simmerly
