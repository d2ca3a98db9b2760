#include "modules/Simmerly/tools/FryingPanController.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "modules/Simmerly/kitchen/GameCamera.h"
#include "modules/Simmerly/kitchen/ParticleHub.h"
#include "toolkit/physics2d/B2DWorld.h"

using namespace engine;
using namespace Toolkit;

namespace Simmerly {

void FryingPanController::Fields(FieldVisitor& f) {
  f("PanRadius", PanRadius), f("CookingEffect", CookingEffect), f("CookingDuration", CookingDuration),
      f("CollisionRotationPivot", CollisionRotationPivot), f("glow", glow);
}

void FryingPanController::OnStart() {
  constexpr int kSides = 28;
  BodyDef def;
  def.position = Center();
  BodyHandle wall = B2D::CreateBody(B2DModule::Simmerly().Instance->World(), def);
  for (int i = 0; i < kSides; ++i) {
    float angle = 2 * kPi * static_cast<float>(i) / kSides;
    Vector2 way(std::cos(angle), std::sin(angle));
    B2D::AddBoxShape(wall, 0.5f, PanRadius * kPi / kSides * 1.3f, way * (PanRadius + 0.5f), angle,
                     ShapeDef());
  }
  rest_ = target_ = CollisionRotationPivot->LocalPosition().XY();
  FoodController::Instance()->OnFoodLanded.Add(this, &FryingPanController::Landed);
  RoradeVoriz::Instance()->AddTouchDelegate({this, &FryingPanController::Touched}, TouchPriority::LAST);
}

void FryingPanController::OnDestroy() {
  if (FoodController::Instance())
    FoodController::Instance()->OnFoodLanded.Remove(this, &FryingPanController::Landed);
}

std::vector<Ref<FoodGameObject>> FryingPanController::Foods() const {
  std::vector<Ref<FoodGameObject>> foods;
  for (const Ref<FoodInstance>& food : FoodController::Instance()->GetActiveFood())
    if (food->Object && food->Object->Lies()) foods.push_back(food->Object);
  return foods;
}

Vector2 FryingPanController::SnapPositionToPan(Vector2 at, float size) const {
  Vector2 away = at - Center();
  float most = std::max(0.f, PanRadius - size / 2);
  return away.Length() > most ? Center() + away.Normalized() * most : at;
}

// --- Fingers

void FryingPanController::Touched(const TouchList& touches) {
  if (std::find(touches.begin(), touches.end(), touch_.Target()) == touches.end()) touch_ = nullptr;
  for (STTouch* touch : touches) {
    if (!touch_ && FoodController::IsFresh(*touch)) {
      touch->Used = true;
      touch_ = touch;
      finger_ = fingerBefore_ = FoodController::FingerOf(*touch);
      if (Distance(finger_, Center()) < PanRadius * 1.2f) OnTouch(finger_);
    }
    if (touch_.Target() != touch) continue;
    finger_ = FoodController::FingerOf(*touch);
    if (touch->Ended()) touch_ = nullptr;
  }
}

void FryingPanController::OnTouch(Vector2 at) {
  Play(&GameAudioHub::FoodHitsPan, 0.5f);
  FireEffect(&ParticleHub::FryingFizzling, at, 6);
}

void FryingPanController::ReactToMovement(Vector2 speed) {
  constexpr float kFar = 0.16f;
  target_ = rest_ + speed.Normalized() * std::min(kFar, speed.Length() * 0.04f);
}

// --- Food

void FryingPanController::OnFoodLanded(FoodGameObject* food) {
  Play(&GameAudioHub::FoodHitsPan);
  FireEffect(&ParticleHub::FryingFizzling, food->GetCenterInWorld(), 18);
  FireEffect(&ParticleHub::FryingSmoke, food->GetCenterInWorld(), 4);
  ReactToMovement(Random::InsideCircle() * 4);
}

void FryingPanController::ApplyCookiingEffect() {
  for (const Ref<FoodGameObject>& food : Foods()) {
    food->Instance->RootApplyToolEffect(Time::DeltaTime() / CookingDuration, CookingEffect);
    Cook(*food);
  }
}

void FryingPanController::Cook(FoodGameObject& food) {
  if (Random::Value() > 5 * Time::DeltaTime()) return;
  Vector2 at = food.GetCenterInWorld() + Random::InsideCircle() * (0.4f * food.Instance->Size().x);
  FireEffect(&ParticleHub::FryingFizzling, at, 3);
  if (Random::Value() < 0.4f) FireEffect(&ParticleHub::FryingSmoke, at, 1);
  food.Push(Random::InsideCircle() * 0.5f);
}

// The farther the finger from the middle, the steeper.
void FryingPanController::OnStep() {
  constexpr float kSlope = 16;
  Vector2 tilt = touch_ ? (finger_ - Center()) / PanRadius : Vector2();
  if (tilt.Length() > 1) tilt = tilt.Normalized();
  CollisionReactionMovement = tilt * kSlope;
  if (touch_)
    for (const Ref<FoodGameObject>& food : Foods()) food->Push(CollisionReactionMovement * Time::DeltaTime());
}

void FryingPanController::Sound() {
  float moved = Distance(finger_, fingerBefore_) / std::max(Time::DeltaTime(), 0.001f);
  stirring_ = Lerp(stirring_, touch_ ? Clamp01(moved / 12) : 0, 8 * Time::DeltaTime());
  sizzle_.Play(&GameAudioHub::FryingLoop, 0.35f * Clamp01(time_ / 2));
  food_.Play(&GameAudioHub::FryingLoop, Clamp01(static_cast<float>(Foods().size()) / 4), 1.1f);
  if (stirring_ > 0.05f) stir_.Play(&GameAudioHub::MovementInPan, stirring_, 1 + 0.2f * stirring_);
}

void FryingPanController::OnFrame() {
  float dt = Time::DeltaTime();
  time_ += dt;
  if (touch_) ReactToMovement(CollisionReactionMovement * 0.25f);
  Vector2 place = Lerp(CollisionRotationPivot->LocalPosition().XY(), target_, 12 * dt);
  CollisionRotationPivot->SetLocalPosition(place);
  if (Distance(place, target_) < 0.01f) target_ = rest_;
  if (glow) {
    float heat = Clamp01(time_ / 2) * (0.85f + 0.15f * std::sin(time_ * 3));
    glow->SetColor(glow->GetColor().WithAlpha(heat));
  }
  ApplyCookiingEffect();
  Sound();
  fingerBefore_ = finger_;
}

// --- Butter

void Butter::OnStart() {
  smearedAt_ = Owner().Position().XY();
  RoradeVoriz::Instance()->AddTouchDelegate({this, &Butter::OnTouch}, TouchPriority::FOOD);
}

void Butter::OnTouch(const TouchList& touches) {
  if (std::find(touches.begin(), touches.end(), touch_.Target()) == touches.end()) touch_ = nullptr;
  for (STTouch* touch : touches) {
    if (!touch_ && FoodController::IsFresh(*touch) &&
        Distance(FoodController::FingerOf(*touch), Owner().Position().XY()) < 0.6f) {
      touch->Used = true;
      touch_ = touch;
    }
    if (touch_.Target() == touch && touch->Ended()) touch_ = nullptr;
  }
}

void Butter::Smear() {
  constexpr float kStep = 0.3f;
  Vector2 at = Owner().Position().XY();
  if (Distance(at, smearedAt_) < kStep) return;
  smearedAt_ = at;
  Ref<SpriteRenderer> spot = SceneObject::Create("Melted", Owner().Parent())->Add<SpriteRenderer>();
  spot->SetSprite(melted);
  spot->SetSortingOrder(30);
  spot->Owner().SetPosition(at);
  spot->Owner().SetLocalScale(Random::Range(0.5f, 0.8f) * (1 - 0.5f * meltTime));
  trail_.push_back(spot);
  FireEffect(&ParticleHub::FryingFizzling, at, 2);
}

void Butter::OnFrame() {
  float dt = Time::DeltaTime();
  Ref<FryingPanController> pan = FryingPanController::Instance();
  Vector2 at = Owner().Position().XY();
  speed_ =
      touch_ ? (FoodController::FingerOf(*touch_) - at) * 14 : speed_ + pan->CollisionReactionMovement * dt;
  speed_ = speed_ * std::exp(-2 * dt);
  Vector2 place = pan->SnapPositionToPan(at + speed_ * dt, 0.8f);
  if (Distance(place, at + speed_ * dt) > 0.001f) speed_ = {};
  Owner().SetPosition(place);
  Smear();
  meltTime += dt / ButterMeltDuration;
  Owner().SetLocalScale(std::sqrt(std::max(0.f, 1 - meltTime)));
  for (const Ref<SpriteRenderer>& spot : trail_)
    spot->SetColor(spot->GetColor().WithAlpha(std::max(0.f, spot->GetColor().a - 0.12f * dt)));
  if (meltTime > 1.8f) Destroy(&Owner());
}

}  // namespace Simmerly
