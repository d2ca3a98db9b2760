#include "modules/Simmerly/tools/DeepFryerController.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "modules/Simmerly/kitchen/GameCamera.h"
#include "modules/Simmerly/kitchen/ParticleHub.h"

using namespace engine;
using namespace Toolkit;

namespace Simmerly {

void DeepFryerController::Fields(FieldVisitor& f) {
  FryingPanController::Fields(f);
  f("basket", basket), f("coil", coil), f("needle", needle), f("oil", oil), f("HeatUpTime", HeatUpTime),
      f("HeatDownRate", HeatDownRate), f("MinimumHeat", MinimumHeat);
}

void DeepFryerController::OnStart() {
  FryingPanController::OnStart();
  RoradeVoriz::Instance()->AddTouchDelegate({this, &DeepFryerController::OnBasketTouch},
                                            TouchPriority::SHELVES);
}

// --- The basket

bool DeepFryerController::IsOnBasket(Vector2 at) const {
  constexpr float kRim = 0.7f;
  Vector2 away = at - Center();
  return std::abs(away.Length() - PanRadius) < kRim || (away.x > PanRadius && std::abs(away.y + 0.9f) < 1);
}

void DeepFryerController::OnBasketTouch(const TouchList& touches) {
  if (std::find(touches.begin(), touches.end(), hold_.Target()) == touches.end()) hold_ = nullptr;
  for (STTouch* touch : touches) {
    Vector2 at = FoodController::FingerOf(*touch);
    bool isEmptyPlace = !FoodController::Instance()->HitTestPoint(at);
    if (!hold_ && FoodController::IsFresh(*touch) &&
        (IsOnBasket(at) || (isEmptyPlace && Distance(at, Center()) < PanRadius))) {
      touch->Used = true;
      hold_ = touch;
      grabbed_ = at;
      tapTime = Time::Now();
      Play(&GameAudioHub::TouchDeepFryerBasket);
    }
    if (hold_.Target() != touch) continue;
    at_ = at;
    if (touch->Ended()) ReleaseBasket(*touch);
  }
}

// A tap lowers or lifts it, and so does a stroke.
void DeepFryerController::ReleaseBasket(const STTouch& touch) {
  hold_ = nullptr;
  float way = at_.y - grabbed_.y;
  if (std::abs(way) > 0.5f)
    SetUp(way > 0);
  else if (Time::Now() - tapTime < 0.2 && touch.State == STTouchState::Release)
    SetUp(!StateUp);
}

void DeepFryerController::SetUp(bool up) {
  if (up == StateUp) return;
  StateUp = up;
  Play(up ? &GameAudioHub::LiftDeepFryerBasket : &GameAudioHub::LowerDeepFryerBasket);
  for (const Ref<FoodGameObject>& food : Foods()) {
    food->Squash(up ? 4 : -4);
    FireEffect(up ? &ParticleHub::DeepFryerDripping : &ParticleHub::DeepFryerBubbels,
               food->GetCenterInWorld(), 14);
  }
}

void DeepFryerController::MoveBasket() {
  float target = StateUp ? 1 : 0;
  if (hold_) target = Clamp01(target + (at_.y - grabbed_.y) * 0.6f);
  up_ = Lerp(up_, target, 10 * Time::DeltaTime());
  basket->SetLocalScale(1 + 0.07f * up_);
  basket->SetLocalPosition({0, 0.22f * up_});
}

// --- Heat

void DeepFryerController::Heat() {
  OnTimer = Clamp(OnTimer + (StateUp ? -HeatDownRate : 1) * Time::DeltaTime(), 0.f, HeatUpTime);
  HeatPercent = Lerp(MinimumHeat, 1, SmoothStep(0, 1, OnTimer / HeatUpTime));
}

void DeepFryerController::ShowHeat() {
  constexpr float kTremble = 0.015f;
  float heat = (HeatPercent - MinimumHeat) / (1 - MinimumHeat);
  phase_ += (0.5f + 5 * heat) * Time::DeltaTime();
  PropertyBlock waves;
  waves.SetVector("_Waves", {0.1f + 0.25f * heat, phase_, 0, 0});
  oil->SetPropertyBlock(waves);
  coil->SetLocalPosition(Random::InsideCircle() * (kTremble * heat));
  Ref<SpriteRenderer> glow = coil->Get<SpriteRenderer>();
  glow->SetColor(glow->GetColor().WithAlpha(0.15f + 0.85f * heat));
  needle->SetLocalEulerAngles({0, 180 * heat - 90 - Random::Range(0.f, 5.f) * heat, 0});
  if (heat > 0.3f && Random::Value() < 3 * heat * Time::DeltaTime())
    FireEffect(&ParticleHub::DeepFryerSmoke, Center() + Random::InsideCircle() * PanRadius * 0.7f, 1);
}

// --- Food

void DeepFryerController::OnFoodLanded(FoodGameObject* food) {
  Play(StateUp ? &GameAudioHub::FoodHitsBasket : &GameAudioHub::FoodHitsOil);
  if (!StateUp) FireEffect(&ParticleHub::DeepFryerBubbels, food->GetCenterInWorld(), 20);
}

void DeepFryerController::Cook(FoodGameObject& food) {
  Vector2 at = food.GetCenterInWorld() + Random::InsideCircle() * (0.5f * food.Instance->Size().x);
  if (!StateUp && HeatPercent > 0.4f && Random::Value() < 22 * HeatPercent * Time::DeltaTime()) {
    FireEffect(&ParticleHub::DeepFryerBubbels, at, 2);
    food.Push(Random::InsideCircle() * 0.3f);
  }
  if (StateUp && food.Instance->Heat > 0.6f && Random::Value() < 3 * Time::DeltaTime())
    FireEffect(&ParticleHub::DeepFryerDripping, at, 1);
}

void DeepFryerController::Sound() {
  hum_.Play(&GameAudioHub::ElectricalHuming, 0.4f);
  oilLoop_.Play(&GameAudioHub::DeepFryingLoop, 0.6f * (HeatPercent - MinimumHeat));
  if (!StateUp && HeatPercent > 0.4f && !Foods().empty())
    foodLoop_.Play(&GameAudioHub::DeepFryingFoodLoop, HeatPercent - 0.2f);
}

void DeepFryerController::OnFrame() {
  Heat();
  MoveBasket();
  ShowHeat();
  for (const Ref<FoodGameObject>& food : Foods()) {
    if (IsFrying()) food->Instance->RootApplyToolEffect(Time::DeltaTime() / CookingDuration, CookingEffect);
    Cook(*food);
  }
  Sound();
}

}  // namespace Simmerly
