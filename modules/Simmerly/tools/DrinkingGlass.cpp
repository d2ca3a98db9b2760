#include "modules/Simmerly/tools/DrinkingGlass.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "modules/Simmerly/character/CharacterController.h"
#include "modules/Simmerly/flow/AudioHubs.h"
#include "modules/Simmerly/kitchen/GameCamera.h"

using namespace engine;
using namespace Toolkit;

namespace Simmerly {

static float lastX = -999;  // where the child left it
static constexpr float kSipTime = 1.2f, kReach = 2.3f;

void DrinkingGlass::OnStart() {
  orgPos = Owner().Position().XY();
  if (lastX > -900) Owner().SetPosition({lastX, orgPos.y});
  if (FoodController::Instance()->Liquid.filledPercent <= 0) return Owner().SetActive(false);
  RoradeVoriz::Instance()->AddTouchDelegate({this, &DrinkingGlass::OnTouch}, TouchPriority::GLASS);
  if (!std::exchange(WasUpdated, false)) return;
  Owner().Translate({0, 3});
  if (CharacterController::Instance()) CharacterController::Instance()->ReactToSpawnLiquid(&Owner());
}

void DrinkingGlass::OnDestroy() { lastX = Owner().Position().x; }

void DrinkingGlass::OnTouch(const TouchList& touches) {
  if (std::find(touches.begin(), touches.end(), touch_.Target()) == touches.end()) touch_ = nullptr;
  for (STTouch* touch : touches) {
    Vector2 at = FoodController::FingerOf(*touch), away = at - Owner().Position().XY();
    if (!touch_ && FoodController::IsFresh(*touch) && std::abs(away.x) < 0.8f && away.y > -0.2f &&
        away.y < 2.2f) {
      touch->Used = true;
      touch_ = touch;
      touchOffset = -away;
    }
    if (touch_.Target() != touch) continue;
    finger_ = at;
    if (touch->Ended()) touch_ = nullptr;
  }
}

void DrinkingGlass::Follow() {
  float dt = std::max(Time::DeltaTime(), 0.001f);
  Vector2 before = Owner().Position().XY(), target = finger_ + touchOffset;
  target.y = std::max(target.y, orgPos.y);
  Vector2 place = Lerp(before, target, 14 * dt);
  velocity = (place - before) / dt;
  Owner().SetPosition(place);
  if (velocity.Length() > 1.5f) liquid->MoveSurface();
}

void DrinkingGlass::Fall() {
  float dt = std::min(Time::DeltaTime(), 0.03f);
  velocity = {velocity.x * std::exp(-8 * dt), velocity.y - 26 * dt};
  Vector2 place = Owner().Position().XY() + velocity * dt;
  if (place.y < orgPos.y) {
    place.y = orgPos.y;
    if (velocity.y < -1) {
      Play(&GameAudioHub::GlassHitTable, Clamp01(-velocity.y / 10));
      liquid->MoveSurface();
    }
    velocity.y *= -0.2f;
    if (velocity.y < 0.6f) velocity.y = 0;
  }
  Owner().SetPosition(place);
}

void DrinkingGlass::OnFrame() {
  touch_ ? Follow() : Fall();
  Rect view = GameCamera::Instance()->View();
  Vector3 place = Owner().Position();
  place.x = Clamp(place.x, view.x + 1.6f, view.XMax() - 1.6f);
  Owner().SetPosition(place);
  float tilt = touch_ ? Clamp(-2.2f * velocity.x, -25.f, 25.f) : 0;
  Owner().SetLocalEulerAngles({0, 0, LerpAngle(Owner().LocalEulerAngles().z, tilt, 12 * Time::DeltaTime())});
  Sip();
  BendStraw();
}

// A sip is short; then the straw leaves the mouth for a while.
void DrinkingGlass::Sip() {
  Ref<CharacterController> guest = CharacterController::Instance();
  float dt = Time::DeltaTime();
  getOutTimer_ = touch_ ? std::max(0.f, getOutTimer_ - dt) : 0;
  if (!guest) return;
  bool isNear = GotDrink() && Distance(guest->MouthCenter(), Owner().TransformPoint({0, 2.6f}).XY()) < kReach;
  if (isNear && CanDrink() && guest->Drink()) {
    isDrinkingForReal = true;
    sipTimer_ += dt;
    if (sipTimer_ > 0.25f) liquid->EmptyContents();
    if (sipTimer_ < kSipTime) return;
    getOutTimer_ = 1;
  } else if (isDrinkingForReal && !isNear) {
    guest->QuitDrinking();
  }
  isDrinkingForReal = false;
  sipTimer_ = 0;
}

void DrinkingGlass::BendStraw() {
  Ref<CharacterController> guest = CharacterController::Instance();
  Vector2 foot = Owner().TransformPoint({-0.25f, 0.25f}).XY(),
          bend = Owner().TransformPoint({0.25f, 2.15f}).XY(),
          rest = Owner().TransformPoint({0.85f, 2.65f}).XY();
  if (guest) {
    Vector2 way = (guest->MouthCenter() - bend).Normalized();
    rest = isDrinkingForReal ? guest->MouthCenter() : bend + way * 0.8f;
  }
  tip_ = Lerp(tip_, rest, 20 * Time::DeltaTime());
  straw->SetPositions({foot, bend, tip_});
}

}  // namespace Simmerly
