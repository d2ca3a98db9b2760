/*
 * Moves the knife after the finger and cuts food along the stroke. MoveTouch, EndTouch and Stroke
 * all end in TryCut, which finds the food, splits it, drives the pieces apart and throws off
 * crumbs. The touch methods only set target_ and lean_ through Show or Rest; Tick does the moving.
 * CuttingStation feeds in flicks that began on food, by putting the food back and calling Stroke.
 */
#include "modules/RollmiraFlat/stations/SlicingTool.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "modules/RollmiraFlat/game/CameraManager.h"
#include "modules/RollmiraFlat/game/Game.h"
#include "modules/RollmiraFlat/game/ParticleEffectsManager.h"
#include "modules/RollmiraFlat/stations/StationManager.h"

using namespace engine;

namespace RollmiraFlat {

static constexpr Vector2 kBlade{0, 1.25f};  // from the knife's middle to its tip
static constexpr float kAhead = 0.75f;      // how near food must be
static constexpr float kUnit = 2.5f;        // of the speeds below

void SlicingTool::Setup() { home_ = target_ = Owner().LocalPosition().XY(); }

Ref<Touchable> SlicingTool::TakeTouch(Vector2 at) {
  if (Game::Instance()->stationManager->Selected() != board) return nullptr;
  held_ = true;
  slicedFromTouch_ = false;
  started_ = at;
  startTime_ = Time::Now();
  // Clearing untilHome_ stops the return left over from a Stroke, which would otherwise send the
  // knife home from under the finger.
  sliceSpeed_ = untilHome_ = 0;
  Get<SpriteRenderer>()->SetSortingOrder(Order::kLifted);
  return this;
}

void SlicingTool::Show(Vector2 from, Vector2 to) {
  // The tip, not the middle, goes to the finger. The result is in the board's space but is used as
  // the knife's local position, so those two spaces have to agree.
  target_ = board->Owner().InverseTransformPoint(to - kBlade).XY();
  lean_ = Lerp(lean_, Clamp((from.x - to.x) * 120, -25.f, 25.f), Share(20));
}

void SlicingTool::MoveTouch(Vector2 from, Vector2 to) {
  Show(from, to);
  float way = Distance(from, to) / kUnit;
  // Squaring favours quick strokes: 0.25 units in 0.02 seconds give way 0.1 and speed 0.5, enough
  // to cut, while half that distance gives 0.125. The floor on the frame time avoids dividing by
  // zero.
  sliceSpeed_ = way * way / std::max(Time::DeltaTime(), 0.001f);
  if (sliceSpeed_ > 0.1f) TryCut(from, to, sliceSpeed_ / 10);
}

void SlicingTool::EndTouch(Vector2 at) {
  constexpr double kFlick = 1;  // seconds
  held_ = false;
  // Only a touch that has cut nothing gets this second chance, as slicedFromTouch_ is set by a
  // successful TryCut.
  if (!slicedFromTouch_ && Time::Now() - startTime_ < kFlick && Distance(started_, at) > 0.2f)
    TryCut(started_, at, sliceSpeed_);
  Rest();
}

// The knife is seen to follow.
void SlicingTool::Stroke(Vector2 from, Vector2 to) {
  // The knife jumps to the start, then Tick glides it to the end and, after a quarter second,
  // home.
  Owner().SetPosition(from - kBlade);
  Show(from, to);
  TryCut(from, to, 1);
  untilHome_ = 0.25f;
  Get<SpriteRenderer>()->SetSortingOrder(Order::kLifted);
}

// The uppermost one.
Ref<Food> SlicingTool::Ahead(Vector2 start, Vector2 way) const {
  constexpr int kSteps = 10;
  std::vector<Ref<Food>> foods = board->GetFoods();
  // Probes 11 points, 0.075 apart, from the start outwards. The nearest point that hits wins, and
  // height only decides between foods at the same point; GetFoods gives the lowest first, hence
  // the reverse walk.
  for (int i = 0; i <= kSteps; ++i)
    for (auto food = foods.rbegin(); food != foods.rend(); ++food)
      if ((*food)->Covers(start + way * (kAhead * static_cast<float>(i) / kSteps))) return *food;
  return nullptr;
}

bool SlicingTool::TryCut(Vector2 start, Vector2 end, float normalizedSpeed) {
  constexpr double kPause = 0.2;
  // Each cut adds a piece, so the number of foods is checked before cutting. A miss does not start
  // the pause, because lastCutTime_ is set only after a successful cut.
  if (Time::Now() - lastCutTime_ < kPause || Food::All().size() >= Food::kMost) return false;
  Vector2 way = (end - start).Normalized();
  Ref<Food> food = Ahead(start, way);
  Ref<Food> piece = food ? food->CutInTwo(start, start + way) : nullptr;
  if (!piece) return false;
  lastCutTime_ = Time::Now();
  slicedFromTouch_ = true;
  PushApart(*food, *piece, way, normalizedSpeed);
  Game::Play(Sound::Cut, Random::Range(0.9f, 1.2f));
  Game::Instance()->cameraManager->Shake(0.12f);
  Vector2 middle = (food->Owner().Position() + piece->Owner().Position()).XY() / 2;
  for (int i = 0; i < 8; ++i)
    ParticleEffectsManager::Emit(EffectType::SlicingToolFoodBits, middle + way * Random::Range(-0.5f, 0.5f),
                                 1, food->Blueprint()->particleColor);
  CheckMinArea(*food, start, way);
  CheckMinArea(*piece, start, way);
  return true;
}

// Along the stroke, and away from each other.
void SlicingTool::PushApart(Food& food, Food& piece, Vector2 way, float normalizedSpeed) {
  float strength = cuttingSpeedToStrengthCurve(normalizedSpeed);
  Vector2 apart = (food.Owner().Position() - piece.Owner().Position()).XY().Normalized();
  // The vertical push follows the stroke. Straight up at strength 0.5 it is 2 * (1 + 2.5) = 7 plus
  // a random part; a level stroke counts as downward and gives -2.
  float lift = 2 * ((way.y > 0 ? 2 : -2) * strength + 5 * strength * way.y) + strength * Random::Value();
  Vector2 along(2.5f * strength * way.x, lift);
  apart = apart * Random::Range(0.5f, 1.f);
  // Runs from 6 at strength 0 to 60 at strength 1 and above; the two pieces turn in opposite
  // directions.
  float spin = 6 * (1 + 9 * std::min(strength, 1.f));
  food.Slide((along + apart) * kUnit, -spin);
  piece.Slide((along - apart) * kUnit, spin);
  for (Food* one : {&food, &piece}) {
    one->Hop(Random::Range(0.15f, 0.4f));
    board->KeepInside(*one);
  }
}

// Crumbs fly off the board, away from the cut.
void SlicingTool::CheckMinArea(Food& food, Vector2 start, Vector2 way) {
  if (!food.IsTooSmall()) return;
  Vector2 from = food.Owner().Position().XY() - start;
  float side = from.x * way.y - from.y * way.x > 0 ? 1.f : -1.f;
  food.ThrowAway(Vector2(side * Random::Range(0.2f, 0.3f), Random::Range(0.5f, 0.7f)) * 15);
}

void SlicingTool::Rest() {
  target_ = home_;
  lean_ = 0;
  Get<SpriteRenderer>()->SetSortingOrder(Order::kTool);
}

void SlicingTool::Tick() {
  // The first test makes the countdown end in a single Rest, as later frames find untilHome_ at or
  // below 0.
  if (untilHome_ > 0 && (untilHome_ -= Time::DeltaTime()) <= 0) Rest();
  Owner().SetLocalPosition(Lerp(Owner().LocalPosition(), Vector3(target_), Share(held_ ? 40 : 14)));
  Owner().SetLocalEulerAngles({0, 0, lean_});
}

bool CuttingStation::OnQuickSwipe(Food& food, Vector2 from, Vector2 to) {
  // Only a flick that ends at least 0.4 lower is taken as a cut; for others the food is left
  // untouched.
  if (to.y > from.y - 0.4f) return false;
  // Taking the finger's way off again puts the food where it lay before the flick dragged it. It
  // is then set on its target at once, so that Stroke finds it there in the same call.
  ReceiveFood(food, food.Owner().Position().XY() - (to - from));
  food.Owner().SetPosition(FoodRoot().TransformPoint(food.Target()));
  slicingTool->Stroke(from, to);
  return true;
}

}  // namespace RollmiraFlat
