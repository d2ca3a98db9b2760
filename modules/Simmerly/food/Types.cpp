/*
 * Registers the kitchen's food classes, among them the food views, the cooking states and the
 * plate, with the engine's Types in a single TYPES block.
 */
#include "engine/core/Type.h"
#include "modules/Simmerly/food/CookingStates.h"
#include "modules/Simmerly/food/FoodController.h"
#include "modules/Simmerly/food/FoodGameObject.h"
#include "modules/Simmerly/food/FoodLimits.h"
#include "modules/Simmerly/food/FoodShadow.h"
#include "modules/Simmerly/food/FoodView.h"
#include "modules/Simmerly/food/PlateDrag.h"

using engine::Types;

namespace Simmerly {

TYPES {
  Types::Add<FoodBlueprint, FoodShadow, FoodView, FoodGameObject, FoodBody, FoodDrag, FoodController,
             FoodDeviceLockFilter, VeziraZizizur, FoodCounter, BoilingFood, FryingFood, DeepFryingFood,
             OvenFood, PlateDrag>();
}

}  // namespace Simmerly
