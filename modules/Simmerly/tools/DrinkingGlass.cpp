#include "modules/Simmerly/tools/DrinkingGlass.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "modules/Simmerly/character/CharacterController.h"
#include "modules/Simmerly/flow/AudioHubs.h"
#include "modules/Simmerly/kitchen/GameCamera.h"
#include "modules/Simmerly/kitchen/ParticleHub.h"
#include "modules/Simmerly/kitchen/ToolRootController.h"

using namespace engine;
using namespace Toolkit;

namespace Simmerly {

static constexpr float kNowhere = -999;
static float lastX = kNowhere;  // where the child left it

// Motions are so much a frame; frames of another length count as a part of one, or as more.
static float Frames() { return std::min(3.f, 60 * Time::DeltaTime()); }

// --- The glass

void DrinkingGlass::OnStart() {
  constexpr float kSides = 1.4f, kHigh = 0.5f;
  Rect view = GameCamera::Instance()->View();
  orgPos = Owner().Position().XY();
  minX = view.x + kSides;
  maxX = view.XMax() - kSides;
  if (lastX != kNowhere) Owner().SetPosition({lastX, orgPos.y});
  if (FoodController::Instance()->Liquid.filledPercent <= 0) return Owner().SetActive(false);
  RoradeVoriz::Instance()->AddTouchDelegate({this, &DrinkingGlass::OnTouch}, TouchPriority::GLASS);
  if (!std::exchange(WasUpdated, false)) return;
  Owner().Translate({0, kHigh});
  gravity = -0.25f;
  if (CharacterController::Instance()) CharacterController::Instance()->ReactToSpawnLiquid(&Owner());
}

void DrinkingGlass::OnDestroy() { lastX = Owner().Position().x; }

// What is gripped at its foot is held by its foot.
void DrinkingGlass::OnTouch(const TouchList& touches) {
  if (std::ranges::find(touches, touch.Target()) == touches.end()) touch = nullptr;
  for (STTouch* one : touches) {
    Vector2 at = FoodController::FingerOf(*one), away = at - Owner().Position().XY();
    if (!touch && FoodController::IsFresh(*one) && std::abs(away.x) < 0.8f && away.y > -0.2f &&
        away.y < 2.2f) {
      one->Used = true;
      one->UserData = this;
      touch = one;
      touchOffset = -away + Vector2(0, Clamp01(away.y - 0.4f) * FoodController::Instance()->liftOffset);
    }
    if (touch.Target() != one) continue;
    finger_ = at;
    if (one->Ended()) touch = nullptr;
  }
}

void DrinkingGlass::Move(Vector2 place, float tilt) {
  Owner().SetPosition(place);
  float angle = LerpAngle(Owner().LocalEulerAngles().z, tilt, Clamp01(20 * Time::DeltaTime()));
  Owner().SetLocalEulerAngles({0, 0, angle});
}

void DrinkingGlass::Follow() {
  constexpr float kMoved = 0.025f, kTilt = 25;
  Vector2 before = Owner().Position().XY(), target = finger_ + touchOffset;
  target.x = Clamp(target.x, minX, maxX);
  Vector2 place = Lerp(before, target, Clamp01(10 * Time::DeltaTime()));
  place.y = std::max(place.y, orgPos.y);
  velocity = (place - before) / Frames();
  if (before.y > orgPos.y && place.y <= orgPos.y)
    Play(&GameAudioHub::GlassHitTable, Clamp01(velocity.Length() * 8));
  if (velocity.Length() > kMoved) {
    liquid->MoveSurface();
    Spill();
  }
  bool stands = place.y <= orgPos.y + 0.001f;
  Move(place, stands ? 0 : kTilt * Clamp(4 * velocity.x, -1.f, 1.f));
  gravity = velocity.y;
}

// A full one slops over its rim.
void DrinkingGlass::Spill() {
  constexpr float kFast = 0.025f, kFull = 0.98f;
  if (std::abs(velocity.x) < kFast || liquid->Filled() < kFull) return;
  FireEffect(&ParticleHub::DeepFryerDripping,
             Owner().TransformPoint({velocity.x < 0 ? -0.6f : 0.6f, 1.9f}).XY(), 1, liquid->GetColor());
}

void DrinkingGlass::Fall() {
  constexpr float kWeight = 0.45f, kFastest = 0.5f, kHeard = 0.006f;
  float dt = Time::DeltaTime();
  gravity = Clamp(gravity - kWeight * dt, -kFastest, kFastest);
  velocity.x = MoveTowards(velocity.x, 0, 0.25f * dt);
  Vector2 place = Owner().Position().XY() + Vector2(velocity.x, gravity) * Frames();
  place.x = Clamp(place.x, minX, maxX);
  if (place.y < orgPos.y) {
    gravity *= -0.2f;
    if (gravity >= kHeard && dt < 0.09f) Play(&GameAudioHub::GlassHitTable, Clamp01(gravity * 8));
    place.y = orgPos.y;
  }
  Move(place, 0);
}

void DrinkingGlass::ShowShadow() {
  const Ref<ToolRootController>& tool = ToolRootController::Instance();
  if (!tool || !shadow) return;
  float gap = Owner().Position().y - orgPos.y;
  shadow->SetColor(
      tool->ShadowColor.WithAlpha(tool->ShadowColor.a * Clamp01(1 - (gap + 1) / tool->ShadowDistance)));
  shadow->Owner().SetPosition({Owner().Position().x, orgPos.y});
  shadow->Owner().SetEulerAngles({0, 0, 0});
}

void DrinkingGlass::OnFrame() {
  touch ? Follow() : Fall();
  ShowShadow();
}

// --- The straw

void DrinkingStraw::StopSip(bool mustGetOut) {
  if (mustGetOut) {
    needsToGetOut = true;
    getOutTimer = 0;
  }
  drinkTime = drinkTime2 = 0;
  isDrinkingForReal = false;
}

// A sip is short; then the straw leaves the mouth for a while.
void DrinkingStraw::Sip() {
  constexpr float kSip = 1.2f, kOut = 1, DrinkingRange = 0.9f, kSippingRange = 1.6f;
  const Ref<CharacterController>& guest = CharacterController::Instance();
  const Ref<DrinkingGlass>& glass = DrinkingGlass::Instance();
  float dt = Time::DeltaTime();
  if (!guest || !glass) return;
  if (needsToGetOut) {
    getOutTimer += dt;
    if (getOutTimer > kOut || !glass->GotTouch()) needsToGetOut = false;
    isDrinkingForReal = false;
    return;
  }
  Vector2 mouth = guest->MouthCenter(), bend = Joint(0.25f, 2.15f);
  bool isNear = glass->GotDrink() && Distance(bend, isDrinkingForReal ? storedCP : mouth) <
                                         (isDrinkingForReal ? kSippingRange : DrinkingRange) + 1;
  if (!isNear) {
    if (glass->GotDrink() && (!isDrinkingForReal || guest->CanDrink())) guest->QuitDrinking();
    return StopSip(drinkTime2 > 0);
  }
  drinkTime += dt;
  if (drinkTime <= DrinkDelay || !guest->Drink()) {
    drinkTime2 = 0;
    isDrinkingForReal = false;
    return;
  }
  if (!std::exchange(isDrinkingForReal, true)) storedCP = mouth;
  drinkTime2 += dt;
  if (drinkTime2 >= kSip) return StopSip(true);
  if (drinkTime2 > DrinkForRealDelay) glass->EmptyLiquid();
}

// It bends towards the mouth, and stretches to it.
void DrinkingStraw::Bend() {
  constexpr float kShort = 0.8f;
  const Ref<CharacterController>& guest = CharacterController::Instance();
  if (!guest) return;
  float dt = Time::DeltaTime();
  if (targetPos == Vector2()) targetPos = guest->MouthCenter();
  targetPos = Lerp(targetPos, guest->MouthCenter(), Clamp01(30 * dt));
  Vector2 foot = Joint(-0.25f, 0.25f), bend = Joint(0.25f, 2.15f), way = targetPos - bend;
  bend.x -= Clamp(0.05f * way.x, -0.3f, 0.3f);
  way = targetPos - bend;
  length_ = Lerp(length_, isDrinkingForReal ? way.Length() : kShort, Clamp01(20 * dt));
  Vector2 top = bend + way.Normalized() * length_, middle = Lerp(foot, bend, 0.92f);
  line->SetPositions(
      {Vector3(foot), Vector3(middle), Vector3(Lerp(bend, Lerp(middle, top, 0.5f), 0.2f)), Vector3(top)});
}

void DrinkingStraw::OnFrame() {
  Sip();
  Bend();
}

}  // namespace Simmerly
