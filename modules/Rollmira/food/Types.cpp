#include "engine/core/Type.h"
#include "modules/Rollmira/food/Food.h"
#include "modules/Rollmira/food/FoodDragger.h"
#include "modules/Rollmira/food/FoodManager.h"

using engine::Types;

namespace Rollmira {

TYPES {
  Types::Add<Food>("Rollmira.Food");
  Types::Add<FoodBlueprint>("Rollmira.FoodBlueprint");
  Types::Add<Physics2DFoodDragger>("Rollmira.Physics2DFoodDragger");
  Types::Add<TrayFoodDragger>("Rollmira.TrayFoodDragger");
  Types::Add<FoodDraggerController>("Rollmira.FoodDraggerController");
  Types::Add<FoodManager>("Rollmira.FoodManager");
}

}  // namespace Rollmira
