/*
 * Runs the frying pan and the knob of its fire. The knob sets a wanted level; the fire follows it
 * slowly, and only while this station is the current one. The order in Tick matters: ShowFire
 * settles the fire and Slide the pan's speed of this frame, and frying, butter and oil then use
 * these. Sauce and butter change only the target amount of liquid, which ShowOil approaches and
 * lets boil away.
 */
#include "modules/RollmiraFlat/stations/FryingPan.h"

#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "modules/RollmiraFlat/food/Food.h"
#include "modules/RollmiraFlat/game/Game.h"
#include "modules/RollmiraFlat/game/ParticleEffectsManager.h"
#include "modules/RollmiraFlat/stations/StationManager.h"
#include "modules/RollmiraFlat/tray/TrayManager.h"

using namespace engine;

namespace RollmiraFlat {

static constexpr int kFlames = 18;
// At full fire the amounts handed to Fry add up to 1 after about 14 seconds.
static constexpr float kFrying = 0.07f;       // a second on full fire; 1 is black
static constexpr Vector2 kRim{2.35f, 1.65f};  // half axes of the pan
static constexpr float kButterSeconds = 9;    // on full fire

void FryingPan::Fields(FieldVisitor& f) {
  Station::Fields(f);
  f("pan", pan), f("oil", oil), f("butter", butter), f("glow", glow), f("flame", flame), f("sizzle", sizzle);
}

void FryingPan::Setup() {
  home_ = pan->LocalPosition().XY();
  for (int i = 0; i < kFlames; ++i) {
    float angle = 2 * kPi * static_cast<float>(i) / kFlames;
    // The flames hang under the station, not under the pan, so they stay in place when the pan is
    // pushed.
    Ref<SceneObject> one = SceneObject::Create("Flame", &Owner());
    one->SetLocalPosition(home_ + Vector2(2.65f * std::cos(angle), 1.95f * std::sin(angle)));
    // Turns the top of the picture outward: the flame at angle 0, on the right, gets -90 degrees.
    one->SetLocalEulerAngles({0, 0, angle * kRadToDeg - 90});
    one->Add<SpriteRenderer>()->SetSprite(flame);
    one->Get<SpriteRenderer>()->SetSortingOrder(Order::kCounter + 3);
    flames_.push_back(one);
  }
}

void FryingPan::OnStationStart() {
  // A piece that has not nearly melted keeps its size and place when the child comes back.
  if (butterLife_ > 0.05f) return;
  butterLife_ = 1;
  butterAt_ = {};
}

// Measures in half axes of the rim, so the oval counts as a circle: 2.35 to the right gives 1,
// which is the rim itself. A share above 1 reaches beyond it.
bool FryingPan::IsInPan(Vector2 at, float share) const {
  Vector2 away = at - pan->Position().XY();
  return Vector2(away.x / kRim.x, away.y / kRim.y).Length() < share;
}

void FryingPan::ReceiveFood(Food& food, Vector2 at) {
  Vector2 middle = pan->Position().XY(), away = at - middle;
  float far = Vector2(away.x / kRim.x, away.y / kRim.y).Length();
  // Food dropped too far out is drawn in along the same direction: 2.35 to the right of the middle
  // becomes about 1.76. In the very middle the factor is 1, so nothing is divided by zero.
  food.LieOn(*this, *pan, middle + away * (far > 0.75f ? 0.75f / far : 1));
  jelly_.Push(1.5f);
}

// A quarter of its colour, and some more of it.
void FryingPan::OnCondimentParticleEnter(const Color& color, Vector2 at) {
  if (!IsInPan(at, 1)) return;
  // Older sauce fades with each drop: two drops of one colour make up about 44 percent of the mix.
  // In a cold, empty pan 25 drops reach the full amount.
  oilColorTarget_ = Lerp(oilColorTarget_, color, 0.25f);
  liquidAmountTarget_ = std::min(liquidAmountTarget_ + 0.04f, 1.f);
  ParticleEffectsManager::Emit(EffectType::FoodHeatOilBubbles, at, 1, color);
}

// --- A finger

Ref<Touchable> FryingPan::TakeTouch(Vector2 at) {
  if (!Game::Instance()->stationManager->IsAt(type) || !IsInPan(at, 1.2f)) return nullptr;
  for (const Ref<Food>& food : GetFoods()) food->Hop(0.45f);
  jelly_.Push(2);
  Game::Play(Sound::Place);
  return this;
}

void FryingPan::MoveTouch(Vector2 from, Vector2 to) {
  constexpr float kMost = 0.9f;
  push_ += to - from;
  // The sum itself is limited, so the pan answers at once when the finger turns back, however far
  // it went.
  if (push_.Length() > kMost) push_ = push_.Normalized() * kMost;
}

// --- Every frame

void FryingPan::ShowFire() {
  bool here = Game::Instance()->stationManager->IsAt(type);
  // Elsewhere the fire sinks to 0 but level_ stays, so it burns up again on return.
  fire_ = Lerp(fire_, here ? level_ : 0, Share(3));
  glow->SetColor(Color(1, 0.45f, 0.2f, 0.45f * fire_));
  for (size_t i = 0; i < flames_.size(); ++i) {
    // The offset by index keeps neighbouring flames out of step.
    float flicker = 1 + 0.2f * static_cast<float>(std::sin(Time::Now() * 11 + static_cast<double>(i) * 2.4));
    flames_[i]->SetLocalScale({fire_ * 0.95f, fire_ * 1.15f * flicker, 1});
  }
}

// The pan follows the finger; what is in it lags behind.
void FryingPan::Slide() {
  Vector2 before = pan->LocalPosition().XY(), now = Lerp(before, home_ + push_, Share(14));
  speed_ = now - before;
  pan->SetLocalPosition(now);
  Squash(*pan, 1, jelly_.Step(200, 8) * 0.15f);
  for (const Ref<Food>& food : GetFoods()) {
    food->Shift(speed_ * -0.55f);
    // The limit lies well outside the 0.75 at which dropped food lands, so only pushing brings
    // food over the rim.
    if (!IsInPan(pan->TransformPoint(food->Target()).XY(), 1.08f))
      Game::Instance()->trayManager->ThrowFood(*food);
  }
}

void FryingPan::FryAll() {
  std::vector<Ref<Food>> foods = GetFoods();
  for (const Ref<Food>& food : foods) {
    food->Fry(fire_ * kFrying * Time::DeltaTime());
    // The chance grows with the frame time, so each food gives about six bubbles a second on full
    // fire at any usual frame rate.
    if (Random::Value() > fire_ * 6 * Time::DeltaTime()) continue;
    ParticleEffectsManager::Emit(EffectType::FoodHeatOilBubbles,
                                 food->Owner().Position().XY() + Random::InsideCircle() * 0.6f, 1, oilColor_);
  }
  // Butter that has begun to melt counts as at least half wet. An empty pan thus sizzles at 0.3 at
  // most, one with food at 0.6.
  float wet = std::max(liquidAmount_, butterLife_ < 1 && butterLife_ > 0 ? 0.5f : 0.f);
  sizzle->SetVolume(fire_ * (foods.empty() ? wet * 0.3f : 0.6f));
}

void FryingPan::MeltButter() {
  if (fire_ > 0.05f && butterLife_ > 0) {
    butterLife_ -= fire_ * Time::DeltaTime() / kButterSeconds;
    // ShowOil takes away 0.012 a second on full fire, so melting butter still adds 0.018 net.
    liquidAmountTarget_ = std::min(liquidAmountTarget_ + fire_ * 0.03f * Time::DeltaTime(), 1.f);
  }
  butterSpeed_ = Lerp(butterSpeed_, speed_ * -0.7f, Share(5));
  butterAt_ += butterSpeed_;
  float far = Vector2(butterAt_.x / kRim.x, butterAt_.y / kRim.y).Length();
  // At the edge the piece is set back onto the limit and its speed turned round, so it bounces
  // instead of sticking outside.
  if (far > 0.75f) {
    butterAt_ *= 0.75f / far;
    butterSpeed_ = -butterSpeed_;
  }
  butter->Owner().SetLocalPosition(butterAt_);
  float left = std::sqrt(std::max(butterLife_, 0.f));
  butter->Owner().SetLocalScale({0.4f + 0.6f * left, left, 1});
  // Stays opaque until the last eighth of its life, then fades: at 0.0625 it is half visible.
  butter->SetColor(Color::White().WithAlpha(Clamp01(butterLife_ * 8)));
}

void FryingPan::ShowOil() {
  liquidAmountTarget_ = std::max(0.f, liquidAmountTarget_ - 0.012f * fire_ * Time::DeltaTime());
  liquidAmount_ = Lerp(liquidAmount_, liquidAmountTarget_, Share(4));
  oilColor_ = Lerp(oilColor_, oilColorTarget_, Share(2));
  oil->SetColor(oilColor_.WithAlpha(0.75f));
  oil->Owner().SetLocalPosition(Lerp(oil->Owner().LocalPosition(), Vector3(speed_ * -3), Share(8)));
  // The root makes the area follow the amount: a quarter of the liquid is half as wide and half as
  // high. The wave stretches one axis while it shrinks the other.
  float size = std::sqrt(liquidAmount_), wave = 0.03f * static_cast<float>(std::sin(Time::Now() * 5));
  oil->Owner().SetLocalScale({size * (1 + wave), size * (1 - wave), 1});
}

void FryingPan::Tick() {
  ShowFire();
  Slide();
  FryAll();
  MeltButter();
  ShowOil();
}

// --- The knob

Ref<Touchable> FryingPanFireKnob::TakeTouch(Vector2 at) {
  if (Distance(at, Owner().Position().XY()) > 0.95f) return nullptr;
  moved_ = 0;
  jelly_.Push(3);
  Game::Play(Sound::Take);
  return this;
}

void FryingPanFireKnob::MoveTouch(Vector2 from, Vector2 to) {
  moved_ += Distance(from, to);
  // Right and up both turn the fire higher: one unit either way adds 0.6, and SetLevel keeps the
  // result within 0 and 1.
  fryingPan->SetLevel(fryingPan->GetFryingLevel() + (to.x - from.x + to.y - from.y) * 0.6f);
}

void FryingPanFireKnob::EndTouch(Vector2) {
  // moved_ is the length of the whole path, so a drag that returns to its start is no tap.
  if (moved_ < 0.15f) fryingPan->SetLevel(fryingPan->GetFryingLevel() > 0.3f ? 0 : 1);
}

void FryingPanFireKnob::Tick() {
  Quaternion turned = Quaternion::Euler({0, 0, -150 * fryingPan->GetFryingLevel()});
  Owner().SetLocalRotation(Lerp(Owner().LocalRotation(), turned, Share(15)));
  Squash(Owner(), 1, jelly_.Step());
}

}  // namespace RollmiraFlat
