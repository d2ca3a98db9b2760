/*
 * Sends a plate of food to the customer and brings it back. The state runs from Filling through
 * Going, Served and Returning to Filling again: Serve starts the trip, TakeBack starts the return,
 * and Tick moves the plate and changes state when it arrives. Food is taken and given only while
 * Filling.
 */
#include "modules/Rollmira/stations/ServingStation.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "modules/Rollmira/customers/CharacterManager.h"
#include "modules/Rollmira/food/Food.h"
#include "modules/Rollmira/game/Game.h"

using namespace engine;

namespace Rollmira {

void ServingStation::Fields(FieldVisitor& f) {
  Station::Fields(f);
  f("plate", plate), f("arrow", arrow), f("customerPlace", customerPlace);
}

void ServingStation::Setup() { home_ = plate->Position().XY(); }

void ServingStation::ReceiveFood(Food& food, Vector2 at) { food.LieOn(*this, *plate, at); }

std::vector<Ref<Food>> ServingStation::GetFoods() const {
  std::vector<Ref<Food>> foods = plate->GetAllBelow<Food>();
  std::sort(foods.begin(), foods.end(), [](const auto& a, const auto& b) { return a->Order() < b->Order(); });
  return foods;
}

std::vector<Ref<Food>> ServingStation::GetPlatingFoodStack() const {
  std::vector<Ref<Food>> foods = GetFoods();
  // An empty plate returns here, since the next line needs a first element.
  if (foods.empty()) return foods;
  Ref<Food> lowest = foods[0];
  // Keeps food whose middle lies over the lowest one; the lowest itself stays without that test.
  std::erase_if(foods, [&](const Ref<Food>& food) {
    return food != lowest && !lowest->Covers(food->Owner().Position().XY());
  });
  return foods;
}

void ServingStation::Serve() {
  if (state_ != State::Filling || GetFoods().empty() ||
      !Game::Instance()->characterManager->IsSomebodyHungry())
    return;
  state_ = State::Going;
  Game::Play(Sound::Serve);
}

Ref<Touchable> ServingStation::TakeTouch(Vector2 at) {
  if (arrowScale_ > 0.5f && Distance(at, arrow->Position().XY()) < 0.85f) {
    Serve();
    return this;
  }
  // Each touch counts its push from zero, so several short ones don't add up to a serving.
  pushed_ = 0;
  return IsAt(at) && state_ == State::Filling ? this : nullptr;
}

void ServingStation::MoveTouch(Vector2 from, Vector2 to) {
  // The sum is signed: 0.5 up and then 0.2 down leaves 0.3, which is not enough to serve.
  pushed_ += to.y - from.y;
  if (pushed_ > 0.7f) Serve();
}

void ServingStation::Tick() {
  bool away = state_ == State::Going || state_ == State::Served;
  Vector2 target = away ? customerPlace : home_;
  float share = 1 - std::exp(-6 * Time::DeltaTime());
  plate->SetPosition(Lerp(plate->Position(), Vector3(target), share));
  plate->SetLocalScale(Lerp(plate->LocalScale().x, away ? 0.72f : 1, share));
  // The easing only nears its target, so within 0.05 counts as arrived.
  if (Distance(plate->Position().XY(), target) < 0.05f) {
    if (state_ == State::Going) state_ = State::Served;
    if (state_ == State::Returning) state_ = State::Filling;
  }
  // The same conditions as in Serve, so the arrow grows only when a tap on it would work.
  bool ready = state_ == State::Filling && !GetFoods().empty() &&
               Game::Instance()->characterManager->IsSomebodyHungry();
  arrowScale_ = Lerp(arrowScale_, ready ? 1 : 0, share * 1.5f);
  arrow->SetLocalScale(arrowScale_ * (1 + 0.06f * static_cast<float>(std::sin(Time::Now() * 5))));
}

}  // namespace Rollmira
