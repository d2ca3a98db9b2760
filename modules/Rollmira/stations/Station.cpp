#include "modules/Rollmira/stations/Station.h"

#include <cmath>

#include "modules/Rollmira/food/Food.h"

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

Ref<Station> StationManager::GetStation(StationType type) const {
  for (const Ref<Station>& station : stations)
    if (station->type == type) return station;
  return nullptr;
}

Ref<Station> StationManager::StationAt(Vector2 at) const {
  for (const Ref<Station>& station : stations)
    if (station->IsAt(at)) return station;
  return nullptr;
}

}  // namespace Rollmira
