/*
 * Registers the food object and the food inventory with the engine's types.
 */
#include "engine/core/Type.h"
#include "modules/Wildmere/food/FoodGameObject.h"
#include "modules/Wildmere/food/FoodInventoryController.h"

using engine::Types;

namespace Wildmere {

TYPES { Types::Add<FoodGameObject, FoodInventoryController>(); }

}  // namespace Wildmere
