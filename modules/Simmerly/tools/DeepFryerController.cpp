/*
 * Runs a fryer whose heat follows its basket. Touches set the basket's StateUp and GroundOffset;
 * the controller's fixed step turns StateUp into HeatPercent, and oil, smoke, sounds, heater and
 * meter take their strength from that. Each change of StateUp goes through OnRelease to
 * SwitchState, which swaps the friction values in the shared ToolRootController. The basket also
 * passes its depth to that tool root and to the camera on each fixed step.
 */
#include "modules/Simmerly/tools/DeepFryerController.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "modules/Simmerly/cameras/GameCamera.h"
#include "modules/Simmerly/effects/ParticleHub.h"
#include "modules/Simmerly/food/CookingStates.h"
#include "modules/Simmerly/kitchen/ToolRootController.h"

using namespace engine;
using namespace Toolkit;

namespace Simmerly {

static constexpr float kUp = -2;  // the depth of the lifted basket

void DeepFryerController::Fields(FieldVisitor& f) {
  FryingPanController::Fields(f);
  f("oil", oil), f("waves", waves), f("BaseColor", BaseColor), f("HeatUpTime", HeatUpTime),
      f("HeatDownRate", HeatDownRate), f("MinimumHeat", MinimumHeat), f("HeatCurve", HeatCurve);
}

void DeepFryerController::OnStart() {
  FryingPanController::OnStart();
  const ToolRootController& tool = *ToolRootController::Instance();
  // The tool's own friction is kept as that of the oil. This must come before SwitchState, which
  // overwrites it with the values for air, as the basket starts lifted.
  inOil_ = {tool.airFriction, tool.airRotationFriction, tool.airFrictionThreshold,
            tool.airRotationFrictionThreshold};
  SwitchState(true);
}

void DeepFryerController::SwitchState(bool up) {
  ToolRootController& tool = *ToolRootController::Instance();
  const Brakes& now = up ? inAir_ : inOil_;
  tool.airFriction = now.air;
  tool.airRotationFriction = now.rotation;
  tool.airFrictionThreshold = now.airThreshold;
  tool.airRotationFrictionThreshold = now.rotationThreshold;
}

// With the defaults a lowered basket takes 0.5 seconds to full heat and a lifted one a second to
// cool. Where HeatCurve gives 0.5, HeatPercent is 0.2 + 0.8 * 0.5 = 0.6.
void DeepFryerController::OnStep() {
  const Ref<DeepFryerBasket>& basket = DeepFryerBasket::Instance();
  float step = Time::FixedDeltaTime();
  OnTimer = Clamp(OnTimer + (basket->StateUp ? -HeatDownRate : 1) * step, 0.f, HeatUpTime);
  HeatPercent = Lerp(MinimumHeat, 1, HeatCurve(OnTimer / HeatUpTime));
}

void DeepFryerController::ShowOil() {
  float heat = HeatShare();
  phase_ += (0.5f + 5 * heat) * Time::DeltaTime();
  PropertyBlock block;
  block.SetVector("_Waves", {0.1f + 0.25f * heat, phase_, 0, 0});
  oil->SetPropertyBlock(block);
  oil->SetColor(BaseColor);
  waves->Wave(HeatPercent, Lerp(BaseColor, Color::White(), 0.35f));
}

void DeepFryerController::Cook() {
  const DeepFryerBasket& basket = *DeepFryerBasket::Instance();
  ShowOil();
  if (HeatPercent > 0.8f && !basket.StateUp) ApplyCookiingEffect();
  untilSmoke_ -= Time::DeltaTime();
  // untilSmoke_ runs on below zero while the oil is cool, so the first puff comes as soon as it is
  // hot enough.
  if (HeatPercent > MinimumHeat + 0.1f && untilSmoke_ <= 0) {
    untilSmoke_ = 0.35f;
    FireEffect(&ParticleHub::DeepFryerSmoke, Center() + Random::InsideCircle() * PanRadius * 0.7f, 1);
  }
  // Taking off the threshold lets the loop start from silence instead of breaking in; the food
  // loop below does the same with 0.4.
  if (HeatPercent > MinimumHeat) oilLoop_.Play(&GameAudioHub::DeepFryingLoop, HeatPercent - MinimumHeat);
  hum_.Play(&GameAudioHub::ElectricalHuming, 0.4f);
  if (!basket.StateUp && basket.GroundOffset > -0.25f && HeatPercent >= 0.4f &&
      !FoodController::Instance()->GetActiveFood().empty())
    foodLoop_.Play(&GameAudioHub::DeepFryingFoodLoop, HeatPercent - 0.4f);
}

Ref<AttachableComponent> DeepFryerController::AttachTo(FoodGameObject& food) {
  return food.Owner().Add<DeepFryingFood>();
}

void DeepFryerController::PushNewFood(FoodGameObject& food) {
  // Normalized first, so that the speed comes from the range alone and not from how far out the
  // random point lies.
  food.SetVelocity(Random::InsideCircle().Normalized() * Random::Range(2.5f, 6.25f));
}

void DeepFryerController::OnFoodCollision(FoodGameObject& food, Vector2 speed) {
  SoundOfHit(food, speed, &GameAudioHub::FoodHitsBasket);
}

// --- The basket

void DeepFryerBasket::OnStart() {
  rest_ = Owner().Position().XY();
  GroundOffset = kUp;
  RoradeVoriz::Instance()->AddTouchDelegate({this, &DeepFryerBasket::OnTouch}, TouchPriority::SHELVES);
}

// The finger is brought to the depth of the basket before measuring. With radius 3.6 the rim
// reaches from 3 to 4.2 and can be gripped even over food; further in, food under the finger goes
// first, so that it can still be picked up.
bool DeepFryerBasket::Hits(Vector2 at) const {
  constexpr float kRim = 0.6f;
  Vector2 away = GameCamera::Instance()->OnPlane(at, GroundOffset) - rest_;
  if (handle.Contains(away) || std::abs(away.Length() - radius) < kRim) return true;
  return away.Length() < radius && !FoodController::Instance()->HitTestPoint(at);
}

void DeepFryerBasket::OnTouch(const TouchList& touches) {
  // A touch that vanished from the list is dropped without Release, so StateUp stays as it was
  // last set.
  if (std::find(touches.begin(), touches.end(), touch_.Target()) == touches.end()) touch_ = nullptr;
  for (STTouch* touch : touches) {
    Vector2 at = FoodController::FingerOf(*touch);
    if (!touch_ && !touch->Used && !touch->Ended() && !FoodController::IsOnButton(*touch) && Hits(at)) {
      touch->Used = true;
      touch_ = touch;
      touchStart_ = at;
      // The drag is measured from this depth, so the basket does not jump to the finger.
      grabbed_ = GroundOffset;
      tapTime_ = Time::Now();
      Play(&GameAudioHub::TouchDeepFryerBasket);
    }
    if (touch_.Target() != touch) continue;
    finger_ = at;
    if (touch->Ended()) Release(*touch);
  }
}

void DeepFryerBasket::Release(const STTouch& touch) {
  constexpr float kStroke = 0.5f;
  touch_ = nullptr;
  float way = finger_.y - touchStart_.y;
  bool isTap = Time::Now() - tapTime_ < 0.2 && touch.State == STTouchState::Release;
  // A long stroke decides by its direction. Otherwise a tap flips the state, and a slow release
  // keeps it, since false != StateUp is StateUp itself.
  bool up = std::abs(way) > kStroke ? way > 0 : isTap != StateUp;
  if (up != std::exchange(StateUp, up)) OnRelease(true);
}

void DeepFryerBasket::OnRelease(bool withSound) {
  if (withSound && Time::Now() - lastSoundTime_ > 0.5) {
    Play(StateUp ? &GameAudioHub::LowerDeepFryerBasket : &GameAudioHub::LiftDeepFryerBasket);
    lastSoundTime_ = Time::Now();
  }
  // Also done for silent changes, or the friction would no longer match the basket.
  DeepFryerController::Current()->SwitchState(StateUp);
}

// While it is dragged it counts as up above a fifth of its way.
void DeepFryerBasket::OnStep() {
  constexpr float kGrip = 0.25f;
  float k = Clamp01(10 * Time::FixedDeltaTime());
  if (touch_) {
    // Moving the finger up makes the target more negative, which is higher. The grip alone lifts a
    // lowered basket to -0.25, and -0.25 / -2 = 0.125 stays under 0.2, so mere holding does not
    // switch it.
    float target = grabbed_ + (touchStart_.y - finger_.y) - kGrip;
    GroundOffset = Clamp(Lerp(GroundOffset, target, k), kUp - kGrip, 0.f);
    bool up = GroundOffset / kUp > 0.2f;
    if (up != std::exchange(StateUp, up)) OnRelease(false);
  } else {
    GroundOffset = Lerp(GroundOffset, StateUp ? kUp : 0, k);
  }
  ToolRootController::Instance()->GroundDepth = GroundOffset;
  GameCamera::Instance()->MoveZ(GroundOffset);
}

void DeepFryerBasket::OnFrame() {
  const GameCamera& camera = *GameCamera::Instance();
  // Worked out anew from rest_ each frame, so the shift by the camera does not add up.
  Owner().SetPosition(camera.Seen(rest_, GroundOffset));
  Owner().SetLocalScale(camera.SizeAt(GroundOffset));
}

// --- Heat

void DeepFryerHeater::OnFrame() {
  constexpr float kWarm = 0.4f, kTremble = 0.03f;
  float dt = Time::DeltaTime();
  // Warms and cools within 0.4 seconds, so the trembling swells and dies down instead of
  // switching.
  timer_ = Clamp(timer_ + (DeepFryerBasket::Instance()->StateUp ? -dt : dt), 0.f, kWarm);
  float share = timer_ / kWarm;
  auto tremble = [&] { return share * Random::Range(-kTremble, kTremble); };
  Owner().SetLocalPosition(initialPosition_ + Vector3(tremble(), tremble(), 0));
  Ref<SpriteRenderer> glow = Get<SpriteRenderer>();
  glow->SetColor(glow->GetColor().WithAlpha(0.15f + 0.85f * DeepFryerController::Current()->HeatShare()));
}

void DeepFryerMeter::OnStart() {
  constexpr float kRoomBeside = 17.4f, kSmaller = 0.7f;
  // A view at least this wide keeps the meter where the scene has it.
  if (GameCamera::Instance()->View().width >= kRoomBeside) return;
  meter->SetLocalPosition(onNarrowScreens);
  meter->SetLocalScale(meter->LocalScale() * kSmaller);
}

void DeepFryerMeter::OnFrame() {
  Ref<DeepFryerController> fryer = DeepFryerController::Current();
  if (!fryer) return;
  float heat = fryer->HeatPercent;
  // With from at -90, a heat of 0.5 points to 0 degrees and trembles by up to 0.5 * 1.25 = 0.625;
  // at full heat it is 90 and up to 2.5.
  Owner().SetLocalEulerAngles({0, from + 180 * heat + heat * Random::Range(0.f, 2.5f * heat), 0});
}

}  // namespace Simmerly
