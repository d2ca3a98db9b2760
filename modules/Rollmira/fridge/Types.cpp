/*
 * Passes the four fridge classes to the engine's Types in one call.
 */
#include "engine/core/Type.h"
#include "modules/Rollmira/fridge/Fridge.h"

using engine::Types;

namespace Rollmira {

TYPES { Types::Add<FoodLoader, FoodBox, FridgeRow, Fridge>(); }

}  // namespace Rollmira
