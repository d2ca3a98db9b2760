/*
 * Sends a filled plate along the belt to the customer and afterwards piles it up with the other
 * empty ones. The state goes from None over OnConveyorBelt to Delivered, and only PutPlateAway
 * opens the way for the next plate. The pile arranges itself in Tick and, once told to clear,
 * slides off, drops its plates and slides back empty.
 */
#include "modules/RollmiraFlat/stations/ServingStation.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "modules/RollmiraFlat/customers/CharacterManager.h"
#include "modules/RollmiraFlat/game/Game.h"

using namespace engine;

namespace RollmiraFlat {

// --- Empty plates

void PlateStack::AddPlateToStack(Ref<SceneObject> plate) {
  for (const Ref<Food>& food : Food::Below(*plate)) Destroy(&food->Owner());
  plate->SetParent(&*plates);
  stack_.push_back(plate);
  // All plates get their order again, so that each later one is drawn over those below it.
  for (size_t i = 0; i < stack_.size(); ++i)
    for (const Ref<SpriteRenderer>& renderer : stack_[i]->GetAllBelow<SpriteRenderer>())
      renderer->SetSortingOrder(Order::kCounter + 4 + static_cast<int>(i));
  jelly_.Push(6);
  Game::Play(Sound::Plate, Random::Range(0.9f, 1.1f));
}

void PlateStack::Tick() {
  for (size_t i = 0; i < stack_.size(); ++i) {
    // The sideways shift repeats every three plates: the fifth, with i = 4, lies at x 0.03 and y
    // 0.83.
    Vector3 place(0.03f * static_cast<float>(i % 3), 0.15f + 0.17f * static_cast<float>(i));
    stack_[i]->SetLocalPosition(Lerp(stack_[i]->LocalPosition(), place, Share(10)));
    stack_[i]->SetLocalScale(Lerp(stack_[i]->LocalScale(), Vector3(0.42f, 0.34f, 1), Share(10)));
  }
  away_ = Lerp(away_, clearing_ ? 1 : 0, Share(4));
  plates->SetLocalPosition({7 * away_ * away_, 0.2f * away_});
  Squash(*plates, 1, jelly_.Step() * 0.5f);
  // Easing only creeps towards 1, so 0.97 counts as gone. Plates added during the slide are
  // destroyed with the rest.
  if (!clearing_ || away_ < 0.97f) return;
  for (const Ref<SceneObject>& plate : std::exchange(stack_, {})) Destroy(plate);
  clearing_ = false;
}

// --- The belt

void ServingStation::Fields(FieldVisitor& f) {
  Station::Fields(f);
  f("platingStation", platingStation), f("customerPlace", customerPlace), f("slats", slats),
      f("plateStack", plateStack);
}

void ServingStation::OnStationStart() {
  if (state_ != State::None) return;
  if (platingStation->HasPlate() && !platingStation->GetFoods().empty())
    StartRoutine(Deliver());
  else
    Game::Instance()->characterManager->ReactToEmptyPlate();
}

// It leaves the turntable, rides along and jumps off in front of the customer.
Routine ServingStation::Deliver() {
  state_ = State::OnConveyorBelt;
  // From here on FoodRoot() answers with this plate instead of the station.
  plate_ = platingStation->ReleasePlate();
  for (const Ref<Food>& food : GetFoods()) {
    food->SetPlace(*this);
    food->Hop(0.4f);
  }
  Game::Play(Sound::Serve);
  Game::Instance()->characterManager->PlateEnterOnConveyorBelt();
  Vector2 from = plate_->Position().XY(), to = customerPlace->Position().XY();
  constexpr float kSeconds = 1.9f;
  for (float time = 0; time < kSeconds; co_await NextFrame()) {
    time = std::min(time + Time::DeltaTime(), kSeconds);
    float share = time / kSeconds, along = SmoothStep(0, 1, share);
    // The belt starts and ends at rest and is fastest, at 3.5, halfway.
    beltSpeed_ = 14 * share * (1 - share);
    // Three hops that die down, about 0.42, 0.25 and 0.08 high. The height of the belt is reached
    // within the first quarter of the ride.
    float hop = 0.5f * std::abs(std::sin(share * 3 * kPi)) * (1 - share);
    plate_->SetPosition(Vector2(Lerp(from.x, to.x, along), Lerp(from.y, to.y, Clamp01(share * 4)) + hop));
    plate_->SetLocalScale(Lerp(1, 0.8f, share * 3));
  }
  beltSpeed_ = 0;
  for (const Ref<Food>& food : GetFoods()) food->Wobble(4);
  Game::Play(Sound::Plate);
  // Set last, so HaveMeal() stays false until the plate has stopped.
  state_ = State::Delivered;
}

std::vector<Ref<Food>> ServingStation::GetPlatingFoodStack() const {
  std::vector<Ref<Food>> foods = GetFoods();
  if (foods.empty()) return foods;
  Ref<Food> lowest = foods[0];
  // Works on a copy and takes its first entry for the lowest. That one stays even if its shape
  // does not cover its own centre; others stay if their centre lies over it.
  std::erase_if(foods, [&](const Ref<Food>& food) {
    return food != lowest && !lowest->Covers(food->Owner().Position().XY());
  });
  return foods;
}

void ServingStation::PutPlateAway() {
  // The exchange empties plate_, so the pile alone keeps the plate. Without a plate only the state
  // is reset.
  if (plate_) plateStack->AddPlateToStack(std::exchange(plate_, nullptr));
  state_ = State::None;
}

void ServingStation::Tick() {
  constexpr float kSlat = 1.2f;
  // Wrapping at one slat width lets a short row look endless: 1.1 plus 0.2 becomes 0.1, and each
  // slat then stands about where its neighbour was.
  scrolled_ = Repeat(scrolled_ + beltSpeed_ * Time::DeltaTime(), kSlat);
  for (size_t i = 0; i < slats.size(); ++i)
    slats[i]->SetLocalPosition(
        {kSlat * (static_cast<float>(i) - static_cast<float>(slats.size()) / 2) + scrolled_, 0});
}

}  // namespace RollmiraFlat
