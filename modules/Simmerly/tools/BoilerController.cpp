#include "modules/Simmerly/tools/BoilerController.h"

#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "modules/Simmerly/kitchen/ParticleHub.h"

using namespace engine;

namespace Simmerly {

// --- Currents

static Vector2 NoLonger(Vector2 way, float most) {
  return way.Length() > most ? way.Normalized() * most : way;
}

size_t WaterCurrents::PosToForceIndex(Vector2 at) const {
  Vector2 away = at - centre_;
  int ring = std::min(static_cast<int>(away.Length() / radius_ * kRings), kRings - 1);
  float angle = std::atan2(away.y, away.x);
  if (angle < 0) angle += 2 * kPi;
  int sector = Clamp(static_cast<int>(angle / (2 * kPi) * kSectors), 0, kSectors - 1);
  return static_cast<size_t>(ring + sector * kRings);
}

void WaterCurrents::ApplyForceAt(Vector2 force, Vector2 at) {
  Vector2& there = forces_[PosToForceIndex(at)];
  there = NoLonger(there + NoLonger(force, 15 * Time::DeltaTime()), 2);
}

void WaterCurrents::Calm(float seconds) {
  for (Vector2& force : forces_) force *= 1 - Clamp01(seconds);
}

float WaterCurrents::Strength() const {
  float sum = 0;
  for (Vector2 force : forces_) sum += force.SqrLength();
  return sum;
}

// --- The pot

void BoilerController::Fields(FieldVisitor& f) {
  FryingPanController::Fields(f);
  f("water", water), f("surface", surface), f("BaseColor", BaseColor), f("WarmupTime", WarmupTime);
}

void BoilerController::OnStart() {
  FryingPanController::OnStart();
  currents_ = WaterCurrents(Center(), PanRadius);
  color_ = colorTarget = BaseColor;
  FoodController::Instance()->OnFoodGameObjectSpawned.Add(this, &BoilerController::OnFoodSpawned);
}
void BoilerController::OnDestroy() {
  if (FoodController::Instance())
    FoodController::Instance()->OnFoodGameObjectSpawned.Remove(this, &BoilerController::OnFoodSpawned);
  FryingPanController::OnDestroy();
}

// The water takes the colour of what was put in last.
void BoilerController::OnFoodSpawned(FoodGameObject* food) {
  const FoodBlueprint& kind = *food->Instance->OriginBlueprint;
  if (!kind.BoilColorless) colorTarget = Lerp(Color::White(), kind.BoilColor, 0.8f);
}

void BoilerController::OnTouch(Vector2 at) {
  Play(&GameAudioHub::WaterSplash, 0.6f);
  FireEffect(&ParticleHub::BoilingRipple, at, 1);
  FireEffect(&ParticleHub::BoilingSplash, at, 5);
}

void BoilerController::OnFoodLanded(FoodGameObject* food) {
  Play(&GameAudioHub::WaterSplash);
  FireEffect(&ParticleHub::BoilingSplash, food->GetCenterInWorld(), 16);
  FireEffect(&ParticleHub::BoilingRipple, food->GetCenterInWorld(), 2);
  ReactToMovement(Random::InsideCircle() * 3);
}

// It bobs, the more the water boils.
void BoilerController::Cook(FoodGameObject& food) {
  float own = static_cast<float>(food.InstanceId() % 7);
  food.SetBob((0.02f + 0.05f * BoillingPercentage) * (1 + std::sin(phase_ * 1.4f + own)));
  if (Random::Value() < 3 * BoillingPercentage * Time::DeltaTime())
    FireEffect(&ParticleHub::BoilingBubbles, food.GetCenterInWorld() + Random::InsideCircle(), 2);
}

void BoilerController::OnStep() {
  for (const Ref<FoodInstance>& instance : FoodController::Instance()->GetActiveFood()) {
    Ref<FoodGameObject> food = instance->Object;
    if (!food) continue;
    Vector2 at = food->GetCenterInWorld();
    if (food->Dragging())
      currents_.ApplyForceAt(food->Velocity(), at);
    else
      food->Push(currents_.GetForce(at) * (7 * Time::DeltaTime()));
  }
}

void BoilerController::Bubble() {
  if (Random::Value() < 26 * BoillingPercentage * Time::DeltaTime())
    FireEffect(&ParticleHub::BoilingBubbles, Center() + Random::InsideCircle() * PanRadius * 0.95f, 1);
  if (Random::Value() < 5 * BoillingPercentage * Time::DeltaTime())
    FireEffect(&ParticleHub::BoilingSmoke, Center() + Random::InsideCircle() * PanRadius * 0.7f, 1);
}

void BoilerController::ShowWater() {
  phase_ += (0.8f + 4 * BoillingPercentage) * Time::DeltaTime();
  color_ = Lerp(color_, colorTarget, 0.8f * BoillingPercentage * Time::DeltaTime());
  PropertyBlock waves;
  waves.SetVector("_Waves", {0.14f + 0.2f * BoillingPercentage, phase_, 0, 0});
  water->SetPropertyBlock(waves);
  surface->SetPropertyBlock(waves);
  water->SetColor(color_);
  surface->SetColor(color_.WithAlpha(surface->GetColor().a));
}

void BoilerController::Sound() {
  boiling_.Play(&GameAudioHub::BoilingWaterLoop, 0.6f * BoillingPercentage);
  bool isStirring = touch_ && Distance(finger_, fingerBefore_) > 0.005f;
  if (isStirring) stirring_.Play(&GameAudioHub::MovementInWater, 0.6f);
  float flow = touch_ ? 0 : 0.4f * Clamp01(currents_.Strength() / 5);
  waterMovementVolume = Lerp(waterMovementVolume, flow, 5 * Time::DeltaTime());
  if (waterMovementVolume > 0.1f) flowing_.Play(&GameAudioHub::MovementInWater, waterMovementVolume);
}

void BoilerController::OnFrame() {
  BoillingPercentage = SmoothStep(0, 1, (time_ - 0.5f) / WarmupTime);
  currents_.Calm(Time::DeltaTime());
  if (touch_) {
    currents_.ApplyForceAt((finger_ - fingerBefore_) * 6, finger_);
    if (Distance(finger_, fingerBefore_) > 0.08f && Random::Value() < 0.3f)
      FireEffect(&ParticleHub::BoilingRipple, finger_, 1);
  }
  FryingPanController::OnFrame();
  ShowWater();
  Bubble();
}

}  // namespace Simmerly
