/*
 * Simulates a pot of water that warms up with time and is stirred by fingers. BoilWater works out
 * how far the water boils, writes that into the current BoilerController and colours the water;
 * the controller takes the rate of its bubbles and smoke and the loudness of the boiling from the
 * same number. Strokes feed WaterCurrents, a ring of force cells that fade by themselves, and
 * BoilingBubbleGroup reads them to circle round its parent. Water, bubble groups and heat
 * animation stand still while there is no current BoilerController.
 */
#include "modules/Simmerly/tools/BoilerController.h"

#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "modules/Simmerly/effects/ParticleHub.h"
#include "modules/Simmerly/food/CookingStates.h"
#include "modules/Simmerly/food/FoodLimits.h"

using namespace engine;

namespace Simmerly {

// --- Currents

static Vector2 NoLonger(Vector2 way, float most) {
  return way.Length() > most ? way.Normalized() * most : way;
}

// Finds the cell by distance and angle: half a radius out at -1 radian gives ring 1, angle 5.28,
// sector 6 and index 1 + 6 * 3 = 19.
size_t WaterCurrents::PosToForceIndex(Vector2 at) const {
  Vector2 away = at - centre_;
  // Places beyond the radius count as the outermost ring, so the index stays within forces_.
  int ring = std::min(static_cast<int>(away.Length() / radius_ * kRings), kRings - 1);
  float angle = std::atan2(away.y, away.x);
  if (angle < 0) angle += 2 * kPi;
  int sector = Clamp(static_cast<int>(angle / (2 * kPi) * kSectors), 0, kSectors - 1);
  return static_cast<size_t>(ring + sector * kRings);
}

// One push adds at most 15 * dt, which is 0.25 in a frame of 1/60 second, and a cell holds no more
// than 2 however long the stirring goes on.
void WaterCurrents::ApplyForceAt(Vector2 force, Vector2 at) {
  Vector2& there = forces_[PosToForceIndex(at)];
  there = NoLonger(there + NoLonger(force, 15 * Time::DeltaTime()), 2);
}

void WaterCurrents::Calm(float seconds) {
  // Clamped so that a frame longer than a second stops the water instead of turning it round.
  for (Vector2& force : forces_) force *= 1 - Clamp01(seconds);
}

float WaterCurrents::Strength() const {
  float sum = 0;
  for (Vector2 force : forces_) sum += force.SqrLength();
  return sum;
}

// --- The water

void BoilWater::Fields(FieldVisitor& f) {
  f("water", water), f("surface", surface), f("waves", waves), f("BaseColor", BaseColor),
      f("WarmupTime", WarmupTime), f("WarmUpCurve", WarmUpCurve),
      f("SwitchColorDuration", SwitchColorDuration);
}

void BoilWater::OnStart() {
  color_ = colorTarget_ = lastColorTarget_ = BaseColor;
  FoodController::Instance()->OnFoodGameObjectSpawned.Add(this, &BoilWater::OnFoodSpawned);
  FoodController::Instance()->OnFoodGameObjectDestroyed.Add(this, &BoilWater::OnFoodDestroyed);
}

bool BoilWater::TakeColorOf(const Ref<FoodInstance>& food) {
  if (food->OriginBlueprint->BoilColorless) return false;
  coloring_ = food;
  sinceSwitch_ = 0;
  // The fade starts from the colour now shown, so a switch in the middle of another fade makes no
  // jump.
  lastColorTarget_ = color_;
  colorTarget_ = food->OriginBlueprint->BoilColor;
  return true;
}

// The next one gives its colour. Without any the water stays as it is.
void BoilWater::OnFoodDestroyed(FoodInstance* food) {
  if (coloring_ != food) return;
  coloring_ = nullptr;
  for (const Ref<FoodInstance>& other : FoodController::Instance()->GetActiveFood())
    if (TakeColorOf(other)) return;
}

void BoilWater::OnFrame() {
  float dt = Time::DeltaTime();
  Ref<BoilerController> boiler = BoilerController::Current();
  if (!boiler) return;
  age_ += dt;
  sinceSwitch_ += dt;
  float boils = boiler->BoillingPercentage = WarmUpCurve(age_ / WarmupTime);
  color_ = Lerp(lastColorTarget_, colorTarget_, Clamp01(sinceSwitch_ / SwitchColorDuration)).WithAlpha(1);
  // Summed up step by step, so that stronger boiling speeds up the waves without a jump in their
  // phase.
  phase_ += (0.8f + 4 * boils) * dt;
  PropertyBlock block;
  block.SetVector("_Waves", {0.14f + 0.2f * boils, phase_, 0, 0});
  water->SetPropertyBlock(block);
  surface->SetPropertyBlock(block);
  water->SetColor(color_);
  // color_ is opaque by now, so the surface has to bring its own alpha or it would turn opaque
  // too.
  surface->SetColor(color_.WithAlpha(surface->GetColor().a));
  waves->Wave(boils, Lerp(color_, Color::White(), 0.4f));
}

// --- The pot

void BoilerController::Fields(FieldVisitor& f) {
  FryingPanController::Fields(f);
  f("boilWater", boilWater), f("WaterLevels", WaterLevels), f("WaterLimits", WaterLimits),
      f("FloatingCurve", FloatingCurve), f("BottomBubblesCrescendoCurve", BottomBubblesCrescendoCurve),
      f("TopBubblesCrescendoCurve", TopBubblesCrescendoCurve);
}

void BoilerController::OnStart() {
  FryingPanController::OnStart();
  currents_ = WaterCurrents(Center(), PanRadius);
}

// With the defaults a level spans 0.2 and uses the first half of it: level 2 runs from 0.5 to 0.6,
// and a gap parts it from level 3 at 0.7.
Vector2 BoilerController::GetWaterLevelLimits(int waterLevel) const {
  float levelLength = (WaterLimits.y - WaterLimits.x) / static_cast<float>(WaterLevels),
        top = WaterLimits.x + levelLength * static_cast<float>(waterLevel);
  return {top, top + 0.5f * levelLength};
}

Ref<AttachableComponent> BoilerController::AttachTo(FoodGameObject& food) {
  return food.Owner().Add<BoilingFood>();
}

void BoilerController::OnTouch(Vector2 at) {
  // Stir measures from here; otherwise the first stroke would start where the last finger left
  // off.
  fingerBefore_ = at;
  Play(&GameAudioHub::WaterSplash);
  if (Distance(at, Center()) < PanRadius)
    FireEffect(&ParticleHub::BoilingRipple, at, 1, Lerp(Color(), Color::White(), 0.5f));
}

// Water slops over the rim.
void BoilerController::OnFoodCollision(FoodGameObject& food, Vector2 speed) {
  if (speed.Length() <= MinSpeedForFeedback) return;
  float hard = speed.Length() / SpeedForMaxRotation;
  SoundOfHit(food, speed, &GameAudioHub::FoodHitsPot, 0.8f);
  if (VeziraZizizur::Current().LimitParticles) return;
  Vector2 rim = Center() + (food.Center() - Center()).Normalized() * PanRadius;
  FireEffect(&ParticleHub::BoilingOverfillSplash, rim, 5 + static_cast<int>(5 * Clamp01(hard)), Color());
}

// The push grows with the way of the finger since the last frame, up to about 0.19 units, where
// ApplyForceAt caps it.
void BoilerController::Stir() {
  if (!HasTouch()) return;
  Vector2 way = TouchPos() - std::exchange(fingerBefore_, TouchPos());
  if (way.Length() > 0.0025f) stirring_.Play(&GameAudioHub::MovementInWater);
  ApplyForceAt(way * (4 * 20 * Time::DeltaTime()), TouchPos());
}

void BoilerController::Bubble() {
  // The chance is scaled by the frame time, so about rate effects come per second at any usual
  // frame length, and at most one per frame.
  auto often = [&](float rate) { return Random::Value() < rate * Time::DeltaTime(); };
  float bottom = Clamp01(BottomBubblesCrescendoCurve(BoillingPercentage)),
        top = Clamp01(TopBubblesCrescendoCurve(BoillingPercentage));
  if (often(14 * bottom))
    FireEffect(&ParticleHub::BoilingBottomBubbles, Center() + Random::InsideCircle() * PanRadius * 0.95f, 1);
  if (often(16 * top))
    FireEffect(&ParticleHub::BoilingBubbles, Center() + Random::InsideCircle() * PanRadius * 0.95f, 1);
  if (often(5 * top))
    FireEffect(&ParticleHub::BoilingSmoke, Center() + Random::InsideCircle() * PanRadius * 0.7f, 1);
}

void BoilerController::Sound() {
  boiling_.Play(&GameAudioHub::BoilingWaterLoop, Clamp01(0.5f * BoillingPercentage));
  float flow = HasTouch() ? 0 : 0.4f * Clamp01(currents_.Strength() / 5);
  waterMovementVolume_ = Lerp(waterMovementVolume_, flow, Clamp01(5 * Time::DeltaTime()));
  if (waterMovementVolume_ > 0.1f) flowing_.Play(&GameAudioHub::MovementInWater, waterMovementVolume_);
}

void BoilerController::OnFrame() {
  FryingPanController::OnFrame();
  // Calmed before stirring, so that the push of this frame is not weakened at once.
  currents_.Calm(Time::DeltaTime());
  Stir();
  Bubble();
  Sound();
  ApplyCookiingEffect();
}

// --- What floats in it

void BoilingBubbleGroup::OnFrame() {
  Ref<BoilerController> boiler = BoilerController::Current();
  if (!boiler) return;
  float dt = Time::DeltaTime();
  Vector2 centre = Owner().Parent()->Position().XY(), at = Owner().Position().XY(),
          force = boiler->GetForce(at), out = (at - orgCentre_).Normalized();
  // Only the part of the force across the line from orgCentre_ turns the group; a pull straight
  // outwards gives 0.
  angularVelocity_ += (force.y * out.x - force.x * out.y) * dt * 2000;
  angularVelocity_ -= angularVelocity_ * Clamp01(5 * dt);
  float angle = angularVelocity_ * dt * kDegToRad, c = std::cos(angle), s = std::sin(angle);
  Vector2 away = at - centre;
  Owner().SetPosition(centre + Vector2(c * away.x - s * away.y, s * away.x + c * away.y));
  untilNext_ -= dt;
  if (untilNext_ > 0) return;
  // That is 0.16 seconds at full boil and about 1.07 in cold water; the floor of 0.15 keeps the
  // divisor from zero.
  untilNext_ = 0.16f / std::max(0.15f, boiler->BoillingPercentage);
  FireEffect(&ParticleHub::BoilingBubbles, at, 1, Lerp(boiler->Color(), Color::White(), 0.5f));
}

// On reaching 1 it sets the exact initial scale one last time and then leaves the object alone.
void AnimateHeatBoiler::OnFrame() {
  Ref<BoilerController> boiler = BoilerController::Current();
  if (!boiler || isDone_) return;
  isDone_ = boiler->BoillingPercentage >= 1;
  Owner().SetLocalScale(initialScale_ * (isDone_ ? 1 : Clamp01(ScaleCurve(boiler->BoillingPercentage))));
}

}  // namespace Simmerly
