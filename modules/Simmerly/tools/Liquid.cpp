/*
 * Keeps the level, colour, water share and taste of the drink in the glass, and draws them as a
 * body and a foam sprite. The state is taken from the food controller at the start and handed back
 * at the end, so it outlives this object. Juice and water both go through Pour, which is called
 * once a frame while something flows. OnFrame then lets the drawn level follow the real one, rocks
 * the surface and drains small remainders.
 */
#include "modules/Simmerly/tools/Liquid.h"

#include <cmath>

#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "modules/Simmerly/effects/ParticleHub.h"
#include "modules/Simmerly/food/FoodController.h"
#include "modules/Simmerly/guests/CharacterController.h"
#include "modules/Simmerly/tools/DrinkingGlass.h"
#include "toolkit/values/HSBColor.h"

using namespace engine;

namespace Simmerly {

// Pouring into an empty glass starts at the first value, and a level that falls below it drains by
// itself in OnFrame. At the second value or less the glass counts as empty. At 0.5 a second, the
// way from 0.16 to 0.06 takes 0.2 seconds.
static constexpr float MinimumFillPercent = 0.16f, MinimumEmptyPercent = 0.06f;
static constexpr float kHeight = 1.78f;  // of a full glass

// What one frame adds at sixty frames a second.
static float Step(float share) { return share * 60 * Time::DeltaTime(); }

void Liquid::Fields(FieldVisitor& f) {
  f("body", body), f("foam", foam), f("WaterColor", WaterColor), f("IntencityCurve", IntencityCurve);
}

void Liquid::OnStart() {
  if (FoodController::Instance()) state_ = FoodController::Instance()->Liquid;
  currentColor_ = state_.colorTarget;
  // The drawn level starts at the stored one, so a glass that is brought along full doesn't fill
  // up again before the eye.
  shown_ = state_.filledPercent;
}

void Liquid::OnDestroy() {
  if (state_.filledPercent > 0) state_.filledPercent = std::max(state_.filledPercent, MinimumEmptyPercent);
  if (FoodController::Instance()) FoodController::Instance()->Liquid = state_;
}

// Uses the drawn level, not the real one, so that drops and effects meet the surface where it is
// seen.
Vector2 Liquid::Surface() const { return Owner().TransformPoint({0, shown_ * kHeight}).XY(); }

bool Liquid::IsBelow(Vector2 at) const {
  // True when the liquid lies below the point: up to 4 above the surface, or at most 0.5 beneath
  // it. An empty glass catches nothing.
  Vector2 away = at - Surface();
  return !IsEmpty() && std::abs(away.x) < 0.75f && away.y > -0.5f && away.y < 4;
}

// --- Filling

void Liquid::MoveSurface() { lastFill_ = Time::Now(); }

void Liquid::Pour(float water, const Color& color) {
  // The colour passed in counts only here, for the first drop. Water poured on juice therefore
  // doesn't recolour it, but raises waterPercent, which makes it clearer in Show.
  if (IsEmpty()) {
    currentColor_ = state_.colorTarget = color;
    state_.filledPercent = MinimumFillPercent;
    state_.waterPercent = water > 0 ? 1.f : 0.f;
    state_.empty = false;
  }
  DrinkingGlass::WasUpdated = true;
  MoveSurface();
  // That is 0.3 a second, so a glass goes from 0.16 to full in 2.8 seconds.
  state_.filledPercent = Clamp01(state_.filledPercent + Step(0.005f));
  state_.waterPercent = Clamp01(state_.waterPercent + Step(water));
  if (state_.filledPercent >= 1) OverFlow();
}

// Juice colours clear water at once, and other juice slowly.
void Liquid::Fill(const Color& color) {
  // This must be tested before Pour, which lowers the water share at once: -0.04 is 2.4 a second,
  // so pure water loses its share in about 0.4 seconds.
  if (!IsEmpty() && state_.waterPercent >= 1) {
    forceColorActive_ = true;
    forceColor_ = color;
    forceColorTimer_ = 0;
  }
  Pour(-0.04f, color);
  using Toolkit::HSBColor;
  currentColor_ =
      HSBColor::Lerp(HSBColor::FromColor(currentColor_), HSBColor::FromColor(color), 0.2f * Time::DeltaTime())
          .ToColor();
  state_.colorTarget = currentColor_;
}

// More than half water: it is judged as water.
void Liquid::FillWater() {
  waterPouringLoopSource_.Play(&GameAudioHub::WaterTapLoop);
  Pour(0.004f, WaterColor);
  if (state_.waterPercent > 0.5f) FoodController::Instance()->ClearLiquidFood();
}

void Liquid::FillWaterTo(float p) {
  currentColor_ = state_.colorTarget = WaterColor;
  state_.filledPercent = p;
  state_.waterPercent = 1;
  state_.empty = false;
  MoveSurface();
}

void Liquid::OverFlow() { FireEffect(&ParticleHub::DeepFryerDripping, Surface(), 1, currentColor_); }

void Liquid::EmptyContents() {
  MoveSurface();
  emptyingFlag_ = true;
  state_.filledPercent -= 0.5f * Time::DeltaTime();
  if (state_.filledPercent > MinimumEmptyPercent) return;
  // Reset leaves currentColor_ alone, so what is still seen sinking keeps its colour.
  state_.Reset();
  FoodController::Instance()->ClearLiquidFood();
}

// --- Spices

void Liquid::AddSplatColor(const Color& color) {
  currentColor_ = state_.colorTarget = Lerp(currentColor_, color, 0.02f).WithAlpha(currentColor_.a);
}

void Liquid::AddSpiceTaste(SpiceTaste taste, float multiplier) {
  if (IsEmpty()) return;
  for (const Ref<FoodInstance>& food : FoodController::Instance()->liquidFood)
    food->RootAddSpiceTaste(taste, multiplier);
  // A temporary FoodCooking applies the same taste rule to the glass as to food. The result is
  // copied back, and the controller gets it at once rather than at OnDestroy.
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
  constexpr float AfterMath = 2.5f, kForced = 0.5f;  // seconds
  float dt = Time::DeltaTime();
  // The share is clamped, so a long frame lands on the real level and doesn't shoot past it.
  shown_ = Lerp(shown_, state_.filledPercent, Clamp01((emptyingFlag_ ? 40 : 5) * dt));
  auto since = static_cast<float>(Time::Now() - lastFill_);
  // The waves calm down over 2.5 seconds after the last movement: 1.25 seconds after it the curve
  // is read at 0.5. As lastFill_ starts far in the past, a new glass begins calm.
  float intencity = 0.2f * state_.filledPercent + IntencityCurve(Clamp01(1 - since / AfterMath));
  // Wrapping at a full turn keeps the number small without a jump in the sine.
  t_ = std::fmod(t_ + 8 * intencity * dt, 2 * kPi);
  if (forceColorActive_) {
    forceColorTimer_ += dt;
    forceColorActive_ = forceColorTimer_ < kForced;
    currentColor_ = state_.colorTarget = Lerp(currentColor_, forceColor_, Clamp01(10 * dt));
  }
  Show(intencity);
  if (state_.filledPercent > 0 && state_.filledPercent < MinimumFillPercent) EmptyContents();
}

void Liquid::Show(float intencity) {
  constexpr float MaxWaveHeight = 0.1f;
  bool isSeen = shown_ > 0.01f;
  body->SetEnabled(isSeen);
  foam->SetEnabled(isSeen);
  float wave = MaxWaveHeight * intencity * std::sin(t_), width = Lerp(0.79f, 1, shown_);
  body->Owner().SetLocalScale({1, shown_, 1});
  foam->Owner().SetLocalPosition({0, shown_ * kHeight + wave * 0.4f});
  foam->Owner().SetLocalScale({width, 1 + 3 * std::abs(wave), 1});
  foam->Owner().SetLocalEulerAngles({0, 0, 60 * wave});
  Color color = currentColor_.WithAlpha(Lerp(0.95f, 0.6f, Clamp01(state_.waterPercent)));
  body->SetColor(color);
  foam->SetColor(Lerp(color, Color::White(), 0.35f).WithAlpha(color.a));
}

}  // namespace Simmerly
