/*
 * Adds the food, its blueprint, the draggers and the managing classes to the engine's types in one
 * call.
 */
#include "engine/core/Type.h"
#include "modules/Rollmira/food/Food.h"
#include "modules/Rollmira/food/FoodDragger.h"
#include "modules/Rollmira/food/FoodManager.h"

using engine::Types;

namespace Rollmira {

TYPES {
  Types::Add<Food, FoodBlueprint, Physics2DFoodDragger, TrayFoodDragger, FoodDraggerController,
             FoodManager>();
}

}  // namespace Rollmira
