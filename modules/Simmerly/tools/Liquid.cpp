#include "modules/Simmerly/tools/Liquid.h"

#include <cmath>

#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "modules/Simmerly/character/CharacterController.h"
#include "modules/Simmerly/food/FoodController.h"
#include "modules/Simmerly/kitchen/ParticleHub.h"
#include "modules/Simmerly/tools/DrinkingGlass.h"
#include "toolkit/utils/HSBColor.h"

using namespace engine;

namespace Simmerly {

static constexpr float MinimumFillPercent = 0.16f, MinimumEmptyPercent = 0.06f;
static constexpr float kHeight = 1.78f;  // of a full glass

// What one frame adds at sixty frames a second.
static float Step(float share) { return share * 60 * Time::DeltaTime(); }

void Liquid::Fields(FieldVisitor& f) { f("body", body), f("foam", foam), f("WaterColor", WaterColor); }

void Liquid::OnStart() {
  if (FoodController::Instance()) state_ = FoodController::Instance()->Liquid;
  shown_ = state_.filledPercent;
}

void Liquid::OnDestroy() {
  if (state_.filledPercent > 0) state_.filledPercent = std::max(state_.filledPercent, MinimumEmptyPercent);
  if (FoodController::Instance()) FoodController::Instance()->Liquid = state_;
}

Vector2 Liquid::Surface() const { return Owner().TransformPoint({0, shown_ * kHeight}).XY(); }

bool Liquid::IsBelow(Vector2 at) const {
  Vector2 away = at - Surface();
  return !IsEmpty() && std::abs(away.x) < 0.75f && away.y > -0.5f && away.y < 4;
}

// --- Filling

void Liquid::Pour(float water, const Color& color) {
  if (IsEmpty()) {
    state_ = {color, MinimumFillPercent, water > 0 ? 1.f : 0.f, {}};
  }
  DrinkingGlass::WasUpdated = true;
  intencity_ = 1;
  state_.filledPercent = Clamp01(state_.filledPercent + Step(0.005f));
  state_.waterPercent = Clamp01(state_.waterPercent + Step(water));
  if (state_.filledPercent >= 1) OverFlow();
}

// Juice colours clear water at once, and other juice slowly.
void Liquid::Fill(const Color& color) {
  float share = state_.waterPercent > 0.9f ? 10 : 0.6f;
  Pour(-0.04f, color);
  state_.colorTarget = Toolkit::HSBColor::Lerp(Toolkit::HSBColor::FromColor(state_.colorTarget),
                                               Toolkit::HSBColor::FromColor(color), share * Time::DeltaTime())
                           .ToColor();
}

void Liquid::FillWater() {
  water_.Play(&GameAudioHub::WaterTapLoop);
  Pour(0.004f, WaterColor);
  if (state_.waterPercent > 0.8f)
    state_.colorTarget = Lerp(state_.colorTarget, WaterColor, 2 * Time::DeltaTime());
  if (state_.waterPercent > 0.5f) FoodController::Instance()->ClearLiquidFood();
}

void Liquid::OverFlow() { FireEffect(&ParticleHub::DeepFryerDripping, Surface(), 1, state_.colorTarget); }

void Liquid::EmptyContents() {
  intencity_ = 1;
  state_.filledPercent -= 0.5f * Time::DeltaTime();
  if (state_.filledPercent > MinimumEmptyPercent) return;
  state_ = {};
  FoodController::Instance()->ClearLiquidFood();
}

// --- Spices

void Liquid::AddSplatColor(const Color& color) {
  state_.colorTarget = Lerp(state_.colorTarget, color, 0.08f).WithAlpha(state_.colorTarget.a);
  intencity_ = 1;
}

void Liquid::AddSpiceTaste(SpiceTaste taste, float multiplier) {
  if (IsEmpty()) return;
  for (const Ref<FoodInstance>& food : FoodController::Instance()->liquidFood)
    food->AddSpiceTaste(taste, multiplier);
  FoodCooking spiced;
  spiced.Tastes = state_.Tastes;
  bool isFull = spiced.AddSpiceTaste(taste, multiplier);
  state_.Tastes = spiced.Tastes;
  FoodController::Instance()->Liquid = state_;
  if (isFull && CharacterController::Instance())
    CharacterController::Instance()->ReactToOverSpice(nullptr, &Owner());
}

// --- Every frame

void Liquid::OnFrame() {
  float dt = Time::DeltaTime();
  if (state_.filledPercent > 0 && state_.filledPercent < MinimumFillPercent) EmptyContents();
  shown_ = Lerp(shown_, state_.filledPercent, 8 * dt);
  intencity_ = std::max(0.f, intencity_ - dt / 2.5f);
  phase_ += 8 * dt;
  bool isSeen = shown_ > 0.01f;
  body->SetEnabled(isSeen);
  foam->SetEnabled(isSeen);
  float wave = 0.05f * intencity_ * std::sin(phase_), width = Lerp(0.79f, 1, shown_);
  body->Owner().SetLocalScale({1, shown_, 1});
  foam->Owner().SetLocalPosition({0, shown_ * kHeight + wave * 0.4f});
  foam->Owner().SetLocalScale({width, 1 + 3 * std::abs(wave), 1});
  foam->Owner().SetLocalEulerAngles({0, 0, 60 * wave});
  Color color = Lerp(state_.colorTarget, Color::White(), 0.4f * state_.waterPercent);
  color.a = Lerp(0.95f, 0.6f, state_.waterPercent);
  body->SetColor(color);
  foam->SetColor(Lerp(color, Color::White(), 0.35f).WithAlpha(color.a));
}

}  // namespace Simmerly
