#pragma once
#include "modules/Rollmira/stations/Station.h"

namespace Rollmira {

class ShapingStation final : public Station {
 public:
  void OnMoveSceneFoodToTray() override;
  void OnFoodCreate(Food& food) override;
  bool InterceptTouch(const STTouch& touch) override;
  // What the machine holds can be taken out of its bowl.
  engine::Ref<FoodInstance> TryGettingDraggedFood(FoodInstance& food) override;
};

}  // namespace Rollmira
