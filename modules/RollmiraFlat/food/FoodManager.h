#pragma once
// Where food goes when a finger lets go of it, or holds it over something. It also keeps the restaurant from
// filling up, and warm food steaming.
#include "modules/RollmiraFlat/food/Food.h"

namespace RollmiraFlat {

class FoodManager : public Toolkit::MasterBehaviour {
 public:
  void Tick() override;
  void LetGo(Food& food, engine::Vector2 from, engine::Vector2 at, float seconds);
  void Hover(Food& food, engine::Vector2 at);

 private:
  void Tap(Food& food);
  void Steam(Food& food) const;
  float overTray_ = 0, overBorder_ = 0;  // seconds
};

}  // namespace RollmiraFlat
