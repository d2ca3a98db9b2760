/*
 * Registers this folder's behaviours with the engine's type registry, all in one place; Meal comes
 * in through PlateStack.h.
 */
#include "engine/core/Type.h"
#include "modules/Rollmira/serving/ChopstickHolder.h"
#include "modules/Rollmira/serving/ConveyorBelt.h"
#include "modules/Rollmira/serving/PlateStack.h"
#include "modules/Rollmira/serving/ServingChair.h"

using engine::Types;

namespace Rollmira {

TYPES { Types::Add<ChopstickHolder, ConveyorBelt, Meal, PlateStack, ServingChair>(); }

}  // namespace Rollmira
