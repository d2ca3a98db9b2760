/*
 * Moves the knife and cuts food along its path. MoveTouch splits the finger's way into short steps
 * for Pass, which notes where the blade enters each food and calls Slice once it has left. Stroke
 * feeds a whole flick through the same path, while Tick only eases the visible knife towards its
 * target, so cuts don't wait for the picture.
 */
#include "modules/Rollmira/stations/SlicingTool.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "modules/Rollmira/game/CameraManager.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/ParticleEffectsManager.h"
#include "modules/Rollmira/stations/StationManager.h"

using namespace engine;

namespace Rollmira {

static constexpr float kStep = 0.08f;       // a fast finger doesn't jump over food
static constexpr Vector2 kBlade{0, 1.25f};  // from the knife's middle to its tip

void SlicingTool::Setup() { home_ = target_ = Owner().LocalPosition().XY(); }

Ref<Touchable> SlicingTool::TakeTouch(Vector2 at) {
  // The knife can be taken only while its board is the selected station.
  if (Game::Instance()->stationManager->Selected() != board) return nullptr;
  held_ = true;
  started_.clear();
  Get<SpriteRenderer>()->SetSortingOrder(Order::kLifted);
  return this;
}

void SlicingTool::MoveTouch(Vector2 from, Vector2 to) {
  // Subtracting the blade puts the knife's tip, not its middle, under the finger.
  target_ = board->Owner().InverseTransformPoint(to - kBlade).XY();
  lean_ = Lerp(lean_, Clamp((from.x - to.x) * 120, -25.f, 25.f), Share(20));
  // Steps stay shorter than kStep: a way of 0.2 gives 2.5, cut to 2, plus 1, so three steps of
  // about 0.067.
  int steps = 1 + static_cast<int>(Distance(from, to) / kStep);
  for (int i = 0; i < steps; ++i)
    Pass(Lerp(from, to, static_cast<float>(i) / steps), Lerp(from, to, static_cast<float>(i + 1) / steps));
}

void SlicingTool::Pass(Vector2 from, Vector2 to) {
  for (const Ref<Food>& food : board->GetFoods()) {
    auto entry =
        std::find_if(started_.begin(), started_.end(), [&](const Started& one) { return one.food == food; });
    bool inside = food->Covers(to);
    // started_ holds the foods that the tip is in now; only a change between inside and outside
    // needs work.
    if (inside == (entry != started_.end())) continue;
    if (inside) {
      // Notes the point before the entry, so the cut reaches from one side of the food to the
      // other.
      started_.push_back({food, from});
    } else {
      // Copied first, because erasing makes the iterator invalid.
      Vector2 start = entry->at;
      started_.erase(entry);
      Slice(*food, start, to);
    }
  }
}

void SlicingTool::Slice(Food& food, Vector2 from, Vector2 to) {
  // Ignores mere grazes, and stops making pieces once the limit on food is reached.
  if (Distance(from, to) < 0.2f || Food::All().size() >= Food::kMost) return;
  Ref<Food> piece = food.CutInTwo(from, to);
  if (!piece) return;
  food.Hop(Random::Range(0.15f, 0.4f));
  piece->Hop(Random::Range(0.15f, 0.4f));
  Game::Play(Sound::Cut, Random::Range(0.9f, 1.2f));
  Game::Instance()->cameraManager->Shake(0.12f);
  for (int i = 0; i < 8; ++i)
    ParticleEffectsManager::Emit(EffectType::SlicingToolFoodBits, Lerp(from, to, Random::Value()), 1,
                                 food.Blueprint()->particleColor);
}

// The whole way at once; the knife is seen to follow.
void SlicingTool::Stroke(Vector2 from, Vector2 to) {
  // Lengthens the way by 1.2 at both ends, so that food under the start or end of the flick can be
  // entered and left too.
  Vector2 further = (to - from).Normalized() * 1.2f;
  started_.clear();
  Owner().SetPosition(from - kBlade);
  MoveTouch(from - further, to + further);
  untilHome_ = 0.25f;
  Get<SpriteRenderer>()->SetSortingOrder(Order::kLifted);
}

void SlicingTool::Rest() {
  target_ = home_;
  lean_ = 0;
  Get<SpriteRenderer>()->SetSortingOrder(Order::kTool);
}

void SlicingTool::EndTouch(Vector2) {
  held_ = false;
  Rest();
}

void SlicingTool::Tick() {
  // Counts down only while above zero, so one stroke brings one return home.
  if (untilHome_ > 0 && (untilHome_ -= Time::DeltaTime()) <= 0) Rest();
  Owner().SetLocalPosition(Lerp(Owner().LocalPosition(), Vector3(target_), Share(held_ ? 40 : 14)));
  Owner().SetLocalEulerAngles({0, 0, lean_});
}

bool CuttingStation::OnQuickSwipe(Food& food, Vector2 from, Vector2 to) {
  // Only a flick at least 0.4 downwards cuts: from height 1 to 0.5 does, to 0.7 doesn't.
  if (to.y > from.y - 0.4f) return false;
  ReceiveFood(food, food.Owner().Position().XY() - (to - from));
  // Puts the food at its target at once, since Stroke cuts within this same call and tests where
  // the food is now.
  food.Owner().SetPosition(FoodRoot().TransformPoint(food.Target()));
  slicingTool->Stroke(from, to);
  return true;
}

}  // namespace Rollmira
