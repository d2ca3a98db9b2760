/*
 * Gives food its behaviour in water, pan, fryer and oven. The frame update eases its depth, leans
 * it by its speed and sets off sounds and effects; in water and pan the fixed step also moves its
 * body. The first three share a base that starts the food at initialDropZ and blends it to the
 * tool's depth as physicsFactor grows. The oven's state stands apart: it floats held food and
 * reports its release.
 */
#include "modules/Simmerly/food/CookingStates.h"

#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Simmerly/effects/ParticleHub.h"
#include "modules/Simmerly/tools/BoilerController.h"
#include "modules/Simmerly/tools/DeepFryerController.h"
#include "modules/Simmerly/tools/OvenController.h"
#include "modules/Simmerly/tools/PanLife.h"
#include "modules/Simmerly/tray/TrayController.h"

using namespace engine;
using namespace Toolkit;

namespace Simmerly {

// Goes a share of the remaining way. At rate 10 a frame of 0.02 s covers a fifth of it; a frame of
// 0.2 s would cover twice the way, so the cap lands it on the target instead of past it.
static float Ease(float from, float to, float rate) {
  return Lerp(from, to, std::min(1.f, rate * Time::DeltaTime()));
}

// --- What all have in common

void AttachableComponent::OnStart() {
  fgo = Get<FoodGameObject>();
  startTime_ = Time::Now();
  // Depth starts at initialDropZ, so a subclass that wants another height must set it before
  // calling this.
  baseZ = initialDropZ;
  fgo->zPosition = initialDropZ;
}

void AttachableComponent::Tilt(Vector2 speed, float degrees) {
  // The lean grows with speed up to 0.5 and then stays full: with 10 degrees, a speed of 0.25
  // leans it by 5.
  Vector2 wanted = speed.Normalized() * (degrees * Clamp01(2 * speed.Length()));
  float rate = fgo->physicsFactor < 1 ? 20 : 5;
  fgo->tilt = Lerp(fgo->tilt, wanted, std::min(1.f, rate * Time::DeltaTime()));
}

// Does its work once, in the first call after the delay that finds a tray; until then the list is
// kept. Food that has gone, can't be eaten or no longer overlaps is dropped from it.
void AttachableComponent::HandBackOverlaps(float after) {
  if (initialOverlaps_.empty() || Time::Now() - startTime_ < after || !TrayController::Instance()) return;
  std::vector<Ref<FoodGameObject>> still;
  for (const Ref<FoodGameObject>& food : std::exchange(initialOverlaps_, {}))
    if (food && food->Eatable() && FoodController::CheckFoodOverlap(*food, *fgo)) still.push_back(food);
  // A loop of its own, so every overlap is tested before the tray absorbs the first piece.
  for (const Ref<FoodGameObject>& food : still) TrayController::Instance()->AbsorbFood(*food);
}

// Follows physicsFactor with a lag and is true in the frame that passes 0.6. With the factor at 1
// and frames of 0.02 s it goes 0.2, 0.36, 0.49, 0.59, 0.67, so the fifth call reports the landing.
// Each call moves it on: call it once a frame.
bool AttachableComponent::HasLanded() {
  constexpr float kLanded = 0.6f;
  float before = std::exchange(prevPhysicsFactor_, Ease(prevPhysicsFactor_, fgo->physicsFactor, 10));
  return before < kLanded && prevPhysicsFactor_ >= kLanded;
}

float AttachableComponent::Stirring() {
  Vector2 finger = fgo->Drag().Position();
  float way = Distance(finger, std::exchange(prevPos_, finger));
  // Tiny moves count as rest. At 0.02 s a frame, a way of 0.1875 gives 0.5 and 0.375 gives the
  // full 1. A second call in the same frame would find no way at all.
  return way < 0.0025f ? 0 : Clamp01(way * 4 * Time::DeltaTime() / 0.02f / 1.5f);
}

// --- Water

void BoilingFood::OnStart() {
  Ref<BoilerController> boiler = BoilerController::Current();
  // Set ahead of the base's OnStart, which copies it into the depth.
  initialDropZ = BoilerController::OverWaterZ - 1.25f;
  AttachableComponent::OnStart();
  // A phase of its own keeps pieces from bobbing in step.
  faseShifter_ = Random::Range(0.f, 2 * kPi);
  waterLevel_ = boiler ? Random::Range(0, boiler->WaterLevels) : 0;
}

void BoilingFood::OnStep() {
  Ref<BoilerController> boiler = BoilerController::Current();
  // A held piece follows the finger, so the current leaves it alone.
  if (!boiler || fgo->Dragging()) return;
  constexpr float kFlow = 90 / 4.f;
  fgo->Push(boiler->GetForce(fgo->Center()) * (Time::FixedDeltaTime() * kFlow));
}

// A finger presses it down; let go, it comes up to its own level.
void BoilingFood::Sink() {
  // Relies on OnFrame having checked that there is a boiler.
  const BoilerController& boiler = *BoilerController::Current();
  constexpr float kPressed = 0.5f;
  float boils = Clamp01(boiler.BoillingPercentage);
  Vector2 limits = boiler.GetWaterLevelLimits(waterLevel_);
  t_ += Lerp(1, 6.5f, boils) * Time::DeltaTime();
  boilerPressTime_ = Ease(boilerPressTime_, fgo->Dragging() ? 0 : 1, 10);
  // Held, it aims at 0.5. Let go, boilerPressTime_ runs back towards 1 and the curve takes its
  // share off: a curve value of 1 brings the target to 0.
  float target = fgo->Dragging() ? kPressed : kPressed - kPressed * boiler.FloatingCurve(boilerPressTime_);
  baseZ = Ease(baseZ, target, age_ < 1 || fgo->Dragging() ? 10 : 30);
  // Until physicsFactor reaches 1 this pulls the depth back towards the drop height, so the food
  // comes down with it.
  baseZ = Lerp(initialDropZ, baseZ, fgo->physicsFactor);
  // The boil counts twice, so at half boil the range grows by a quarter of what it does at full
  // boil.
  float range = 0.1f * boils * limits.Length() * boils,
        share = Clamp01((std::sin(t_ + faseShifter_) + 1) / 2);
  float z = Lerp(limits.x - range, limits.y + range, share) + baseZ;
  fgo->zPosition = Ease(fgo->zPosition, z, 15);
  fgo->medium = boiler.Color().WithAlpha(Clamp01(0.02f + 0.13f * fgo->zPosition));
  // Above the surface there is no tint; the line before would still leave an alpha of 0.007 at
  // -0.1.
  if (fgo->zPosition < 0) fgo->medium.a = 0;
}

void BoilingFood::Bubble(Vector2 speed) {
  untilBubbles_ -= Time::DeltaTime();
  // The timer has already run down by this frame, even for moving food, so a piece that slows may
  // bubble at once.
  if (speed.Length() > 0.1f || untilBubbles_ > 0 || fgo->zPosition < 0) return;
  untilBubbles_ = Random::Range(0.3f, 0.9f);
  FireEffect(&ParticleHub::BoilingFoodBubbels, fgo->GetCenterInWorld(),
             1 + static_cast<int>(4 * BoilerController::Current()->BoillingPercentage));
}

void BoilingFood::OnFrame() {
  Ref<BoilerController> boiler = BoilerController::Current();
  if (!boiler) return;
  age_ += Time::DeltaTime();
  Sink();
  if (HasLanded()) {
    Play(&GameAudioHub::WaterSplash, 1);
    float size = std::min(1.f, fgo->Instance->Size().Length() * fgo->Scale() / 5);
    FireEffect(&ParticleHub::BoilingSplash, fgo->GetCenterInWorld(), 6 + static_cast<int>(10 * size));
  }
  Vector2 speed = fgo->Velocity();
  if (fgo->Dragging()) {
    speed *= fgo->physicsFactor;
    // A dragged piece also drives the water, which can then carry the others along.
    boiler->ApplyForceAt(speed * 4, fgo->Center());
    movementInWaterVolume_ = Ease(movementInWaterVolume_, 0.4f * Stirring(), 10);
    foodMovementInWaterSource_.Play(&GameAudioHub::MovementInWater, movementInWaterVolume_);
  }
  Tilt(speed, 10);
  Bubble(speed);
}

// --- The pan

void FryingFood::OnStart() {
  AttachableComponent::OnStart();
  if (Ref<FryingPanController> pan = FryingPanController::Instance())
    pan->OnCollision.Add(this, &FryingFood::ReactToMovement);
  // Different for each piece, so that one knock doesn't slide them all alike.
  friction_ = Random::Range(0.75f, 1.25f);
  speedMultiplier_ = Random::Range(1.f, 2.f);
}

void FryingFood::ReactToMovement(Vector2 force) {
  // Adds a quarter to a half of the force in a random direction, so the pieces scatter.
  Vector2 aside = Random::InsideCircle().Normalized() * (Random::Range(0.25f, 0.5f) * force.Length());
  punctualPanForce_ = (force + aside) * Random::Range(0.9f, 1.1f);
}

void FryingFood::OnStep() {
  constexpr float kFastest = 5 / 4.f;
  Ref<FryingPanController> pan = FryingPanController::Instance();
  Ref<ButterColor> butter = ButterColor::Instance();
  float step = Time::FixedDeltaTime();
  if (pan && butter && !fgo->Dragging()) {
    Vector2 speed = fgo->Velocity();
    // Friction takes a fixed amount off each step; the floor at 0 keeps it from turning the food
    // back.
    speed = speed.Normalized() * std::max(0.f, speed.Length() - friction_ * step);
    extraSpeed_ = Lerp(extraSpeed_, pan->CollisionReactionMovement + punctualPanForce_, 10 * step);
    // The butter's LerpTime scales the push: at 0 a knock adds nothing, from 0.5 on it adds all.
    speed += extraSpeed_ * (step * speedMultiplier_ * std::min(2 * butter->LerpTime, 1.f));
    fgo->SetVelocity(speed.Normalized() * std::min(speed.Length(), kFastest));
  }
  // Runs for held food too, so a knock during the drag fades instead of striking when the finger
  // lets go.
  punctualPanForce_ = Lerp(punctualPanForce_, {}, 30 * step);
}

void FryingFood::OnFrame() {
  float deep = 0.1f * fgo->Instance->Size().y;
  fgo->zPosition = Ease(fgo->zPosition, baseZ, 20);
  baseZ = Lerp(initialDropZ, Ease(baseZ, -deep, 12), fgo->physicsFactor);
  Ref<FryingPanController> pan = FryingPanController::Instance();
  Vector2 speed = fgo->Velocity();
  // Food at rest leans with the pan's own movement.
  if (speed == Vector2() && pan) speed = pan->CollisionReactionMovement * 0.5f;
  Tilt(speed * fgo->physicsFactor, 2);
  if (fgo->Dragging() && fgo->physicsFactor >= 1) {
    float stirs = Stirring(), soft = Clamp01(fgo->Instance->OriginBlueprint->Squishiness);
    fryingVolume_ = MoveTowards(fryingVolume_, stirs * (1.2f + 0.8f * soft), 10 * Time::DeltaTime());
    fryingFoodLoopSource_.Play(&GameAudioHub::MovementInPan, fryingVolume_, 1 + 0.5f * soft * stirs);
  }
  if (HasLanded()) {
    Play(&GameAudioHub::FoodHitsPan);
    FireEffect(&ParticleHub::FryingFizzling, fgo->GetCenterInWorld(), 18);
    FireEffect(&ParticleHub::FryingSmoke, fgo->GetCenterInWorld(), 4);
  }
  HandBackOverlaps(0.2f);
}

// --- The fryer

void DeepFryingFood::OnFrame() {
  Ref<DeepFryerController> fryer = DeepFryerController::Current();
  if (!fryer) return;
  const DeepFryerBasket& basket = *DeepFryerBasket::Instance();
  baseZ = Lerp(initialDropZ, Ease(baseZ, -0.1f * fgo->Instance->Size().y, 12), fgo->physicsFactor);
  // Eased apart from the basket's offset, which is added afterwards, so the food keeps up with the
  // basket without lag.
  posZ_ = Ease(posZ_, baseZ, 20);
  fgo->zPosition = posZ_ + basket.GroundOffset;
  fgo->medium = fryer->OilColor().WithAlpha(basket.StateUp ? 0 : 0.35f * Clamp01(1 + basket.GroundOffset));
  Tilt(basket.StateUp ? Vector2() : fgo->Velocity() * fgo->physicsFactor, 2);
  Vector2 at = fgo->GetCenterInWorld() + Random::InsideCircle() * (0.4f * fgo->Instance->Size().x);
  if (fgo->physicsFactor >= 1 && basket.GroundOffset > -0.25f && fryer->HeatPercent >= 0.4f) {
    // Hotter oil bubbles more often: at full heat in every frame, at half heat in every 11th.
    int every = static_cast<int>((1 - fryer->HeatPercent) * 20) + 1;
    if (Time::FrameCount() % every == 0) FireEffect(&ParticleHub::DeepFryerBubbels, at, 1);
    // Renewed in each frame in hot oil, so the dripping counts from the last one. It goes on for 1
    // to 2.5 seconds, in one frame of ten, which frameNum_ picks so that pieces don't drip
    // together.
    lastFryedTime_ = Time::Now();
    dryTime_ = Random::Range(1.f, 2.5f);
    frameNum_ = Random::Range(0, 9);
  } else if (Time::Now() - lastFryedTime_ < dryTime_ && Time::FrameCount() % 10 == frameNum_) {
    FireEffect(&ParticleHub::DeepFryerDripping, at, 1);
  }
  if (HasLanded()) Play(basket.StateUp ? &GameAudioHub::FoodHitsBasket : &GameAudioHub::FoodHitsOil);
  HandBackOverlaps(0.3f);
}

// --- The oven

void OvenFood::OnStart() {
  fgo_ = Get<FoodGameObject>();
  fgo_->Drag().OnFoodDroped.Add(this, &OvenFood::HandleOnFoodDroped);
}

void OvenFood::OnFrame() {
  Ref<OvenController> oven = OvenController::Instance();
  bool floats = fgo_->Dragging() && oven && oven->IsClosed();
  // floating_ holds the last frame's answer, so start and stop are each called once, at the
  // change. The finger is read just while food is dragged.
  if (floats && !floating_) fgo_->StartFloat();
  if (floats) fgo_->FloatTo(FoodController::FingerOf(*fgo_->Drag().Touch()) + Vector2(0, 0.25f));
  if (!floats && floating_) fgo_->StopFloat();
  floating_ = floats;
}

void OvenFood::HandleOnFoodDroped() {
  if (Ref<OvenController> oven = OvenController::Instance()) oven->OnFoodRelease(*fgo_);
}

}  // namespace Simmerly
