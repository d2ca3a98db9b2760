#include "engine/core/Type.h"
#include "modules/Rollmira/food/Condiment.h"
#include "modules/Rollmira/food/Food.h"
#include "modules/Rollmira/food/FoodBlueprint.h"
#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/food/Fridge.h"
#include "modules/Rollmira/food/PlatingFoodAccessory.h"

using engine::Types;

namespace Rollmira {

TYPES {
  Types::Add<FoodManager>("Rollmira.FoodManager");
  Types::Add<FoodBlueprint>("Rollmira.FoodBlueprint");
  Types::Add<Food>("Rollmira.Food");
  Types::Add<FoodBox>("Rollmira.FoodBox");
  Types::Add<Fridge>("Rollmira.Fridge");
  Types::Add<PlatingFoodAccessory>("Rollmira.PlatingFoodAccessory");
  Types::Add<PlatingFoodAccessoryBox>("Rollmira.PlatingFoodAccessoryBox");
  Types::Add<Condiment>("Rollmira.Condiment");
}

}  // namespace Rollmira
