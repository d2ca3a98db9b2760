/*
 * Registers the food classes with the engine, each under a string made of the namespace and the
 * class name.
 */
#include "engine/core/Type.h"
#include "modules/RollmiraFlat/food/Condiment.h"
#include "modules/RollmiraFlat/food/Food.h"
#include "modules/RollmiraFlat/food/FoodBlueprint.h"
#include "modules/RollmiraFlat/food/FoodManager.h"
#include "modules/RollmiraFlat/food/Fridge.h"
#include "modules/RollmiraFlat/food/PlatingFoodAccessory.h"

using engine::Types;

namespace RollmiraFlat {

// The strings don't follow the classes: after a class is renamed here, its registered name stays
// the same until the string is edited too.
TYPES {
  Types::Add<FoodManager>("RollmiraFlat.FoodManager");
  Types::Add<FoodBlueprint>("RollmiraFlat.FoodBlueprint");
  Types::Add<Food>("RollmiraFlat.Food");
  Types::Add<FoodBox>("RollmiraFlat.FoodBox");
  Types::Add<Fridge>("RollmiraFlat.Fridge");
  Types::Add<PlatingFoodAccessory>("RollmiraFlat.PlatingFoodAccessory");
  Types::Add<PlatingFoodAccessoryBox>("RollmiraFlat.PlatingFoodAccessoryBox");
  Types::Add<Condiment>("RollmiraFlat.Condiment");
}

}  // namespace RollmiraFlat
