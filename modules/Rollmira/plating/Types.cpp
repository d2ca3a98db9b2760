/*
 * Adds eight plating classes, from the food grid to the turntable, to engine::Types in a single
 * call inside the TYPES block.
 */
#include "engine/core/Type.h"
#include "modules/Rollmira/plating/PlateSwitching.h"
#include "modules/Rollmira/plating/PlatingFood.h"
#include "modules/Rollmira/plating/PlatingFoodDragger.h"
#include "modules/Rollmira/plating/PlatingStation.h"
#include "modules/Rollmira/plating/PlatingTool.h"
#include "modules/Rollmira/plating/SpinningPlate.h"

using engine::Types;

namespace Rollmira {

TYPES {
  Types::Add<FoodGrid, PresentationPlate, PlateSwitching, PlatingFood, PlatingFoodDragger, PlatingStation,
             PlatingTool, SpinningPlate>();
}

}  // namespace Rollmira
