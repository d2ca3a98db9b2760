#include "modules/Rollmira/stations/Station.h"

#include <cmath>

#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "modules/Rollmira/food/Food.h"
#include "modules/Rollmira/game/Game.h"

using namespace engine;

namespace Rollmira {

void Station::ReceiveFood(Food& food, Vector2 at) { food.LieOn(*this, Owner(), at); }

bool Station::IsAt(Vector2 at) const {
  Vector2 away = at - Owner().Position().XY();
  return std::abs(away.x) <= size.x / 2 && std::abs(away.y) <= size.y / 2;
}

Vector2 Station::Fit(Vector2 at) const {
  Vector2 middle = Owner().Position().XY(), most = size * 0.5f - Vector2(0.6f, 0.5f);
  Vector2 away = at - middle;
  return middle + Vector2(Clamp(away.x, -most.x, most.x), Clamp(away.y, -most.y, most.y));
}

void StationManager::SelectNext() {
  Ref<Station> before = Selected();
  selected_ = (selected_ + 1) % subStations.size();
  Vector2 way = (Selected()->Owner().Position() - before->Owner().Position()).XY();
  for (const Ref<Food>& food : before->Owner().GetAllBelow<Food>())
    Selected()->BringFood(*food, food->Owner().Position().XY() + way);
}

void StationManager::Tick() {
  float share = 1 - std::exp(-9 * Time::DeltaTime());
  for (const Ref<Station>& station : subStations) {
    Vector2 place = station == Selected() ? worktop : worktop - Vector2(0, 6);
    station->Owner().SetPosition(Lerp(station->Owner().Position(), Vector3(place), share));
  }
}

Ref<Station> StationManager::StationAt(Vector2 at) const {
  for (const Ref<Station>& station : stations)
    if (station->IsAt(at)) return station;
  return nullptr;
}

Ref<Touchable> StationButton::TakeTouch(Vector2 at) {
  if (Distance(at, Owner().Position().XY()) > 0.65f) return nullptr;
  manager->SelectNext();
  scale_ = 0.7f;
  Game::Play(Sound::Place);
  return this;
}

void StationButton::Tick() {
  scale_ = Lerp(scale_, 1, 1 - std::exp(-10 * Time::DeltaTime()));
  Owner().SetLocalScale(scale_);
  Get<SpriteRenderer>()->SetSprite(pictures[manager->SelectedIndex()]);
}

}  // namespace Rollmira
