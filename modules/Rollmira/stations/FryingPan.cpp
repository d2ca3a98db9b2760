/*
 * Fries, shakes and cools food, with a knob to set the fire. The knob writes the wanted level, and
 * the pan's tick lets the real fire follow it, which drives flames, frying and sound alike.
 * Touches only change stored values such as the push; the ticks turn them into movement. Steam and
 * cooling run apart from the pan, over the foods found in the world.
 */
#include "modules/Rollmira/stations/FryingPan.h"

#include <cmath>
#include <numbers>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "modules/Rollmira/food/Food.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Particle.h"

using namespace engine;

namespace Rollmira {

static constexpr int kFlames = 14;
static constexpr float kFrying = 0.07f;  // a second on full fire; 1 is black
static constexpr float kCooling = 0.05f;

void FryingPan::Fields(FieldVisitor& f) {
  Station::Fields(f);
  f("pan", pan), f("manager", manager), f("flame", flame), f("sizzle", sizzle);
}

void FryingPan::Setup() {
  for (int i = 0; i < kFlames; ++i) {
    // Spreads the flames evenly on an oval, wider than high, beginning at the right.
    float angle = 2 * std::numbers::pi_v<float> * static_cast<float>(i) / kFlames;
    Ref<SceneObject> one = SceneObject::Create("Flame", &Owner());
    one->SetLocalPosition({1.68f * std::cos(angle), 1.2f * std::sin(angle)});
    one->Add<SpriteRenderer>()->SetSprite(flame);
    one->Get<SpriteRenderer>()->SetSortingOrder(23);
    flames_.push_back(one);
  }
}

void FryingPan::ReceiveFood(Food& food, Vector2 at) { food.LieOn(*this, *pan, at); }

void FryingPan::ShowFire(float fire) {
  for (size_t i = 0; i < flames_.size(); ++i) {
    // Each flame has its own phase, so they don't beat together; the height swings between 0.8 and
    // 1.2 times its size.
    float flicker = 1 + 0.2f * static_cast<float>(std::sin(Time::Now() * 11 + static_cast<double>(i) * 2.4));
    flames_[i]->SetLocalScale({fire * 0.8f, fire * 0.9f * flicker, 1});
  }
}

void FryingPan::Tick() {
  float step = Time::DeltaTime();
  bool selected = manager->Selected() == this;
  // This easing does not depend on the frame rate: 0.1 seconds covers about 39 percent of the way,
  // in one frame or in five. Leaving the pan lowers the fire but keeps the level, so it burns up
  // again on return.
  fire_ = Lerp(fire_, selected ? level_ : 0, 1 - std::exp(-5 * step));
  ShowFire(fire_);
  pan->SetLocalPosition(Lerp(pan->LocalPosition(), Vector3(push_), 1 - std::exp(-14 * step)));
  std::vector<Ref<Food>> foods = pan->GetAllBelow<Food>();
  // At full fire the shares add up to 1 in about 14 seconds.
  for (const Ref<Food>& food : foods) food->Fry(fire_ * kFrying * step);
  sizzle->SetVolume(foods.empty() ? 0 : fire_ * 0.6f);
}

Ref<Touchable> FryingPan::TakeTouch(Vector2 at) {
  if (!IsAt(at)) return nullptr;
  for (const Ref<Food>& food : pan->GetAllBelow<Food>()) food->Jump();
  Game::Play(Sound::Place);
  return this;
}

void FryingPan::MoveTouch(Vector2 from, Vector2 to) {
  constexpr float kMost = 0.45f;
  push_ += to - from;
  // The gathered push itself is cut, not just the picture, so a finger that went too far moves the
  // pan as soon as it turns back.
  if (push_.Length() > kMost) push_ = push_.Normalized() * kMost;
}

// --- The knob

Ref<Touchable> FireKnob::TakeTouch(Vector2 at) {
  if (Distance(at, Owner().Position().XY()) > 0.65f) return nullptr;
  moved_ = 0;
  Game::Play(Sound::Take);
  return this;
}

void FireKnob::MoveTouch(Vector2 from, Vector2 to) {
  moved_ += Distance(from, to);
  // Right and up both raise the level: 0.5 to the right adds 0.35. Right and down cancel out.
  pan->SetLevel(pan->GetFryingLevel() + (to.x - from.x + to.y - from.y) * 0.7f);
}

void FireKnob::EndTouch(Vector2) {
  // The whole path is measured, so a drag that returns to its start is no tap. A tap at level 0.2
  // gives full fire, at 0.5 none.
  if (moved_ < 0.15f) pan->SetLevel(pan->GetFryingLevel() > 0.3f ? 0 : 1);
}

void FireKnob::Tick() {
  // Follows the level and not the fire, so the knob stays turned while the pan is away.
  Quaternion turned = Quaternion::Euler({0, 0, -150 * pan->GetFryingLevel()});
  Owner().SetLocalRotation(Lerp(Owner().LocalRotation(), turned, 1 - std::exp(-15 * Time::DeltaTime())));
}

// --- Heat

void HeatManager::Tick() {
  float step = Time::DeltaTime();
  for (const Ref<Food>& food : World::FindAll<Food>()) {
    food->Cool(kCooling * step);
    // The chance grows with warmth and frame time: 0.8 at 0.02 seconds is 0.08 a frame, about four
    // puffs a second. Cooling comes first, so food that skips the steam still cools.
    if (food->Warmth() < 0.1f || Random::Value() > food->Warmth() * 5 * step) continue;
    Flight flight{.picture = steam,
                  .color = Color(1, 1, 1, 0.4f),
                  .speed = {Random::Range(-0.2f, 0.2f), 1},
                  .seconds = 1.1f,
                  .fromSize = 0.2f,
                  .toSize = 0.7f};
    Particle::Throw(flight, food->Owner().Position().XY() + Random::InsideCircle() * 0.4f);
  }
}

}  // namespace Rollmira
