/*
 * Registers the rolling classes with the engine's type registry in a single call.
 */
#include "engine/core/Type.h"
#include "modules/Rollmira/rolling/RiceButton.h"
#include "modules/Rollmira/rolling/RollFoodDragger.h"
#include "modules/Rollmira/rolling/RollingStation.h"
#include "modules/Rollmira/rolling/RollingTool.h"
#include "modules/Rollmira/rolling/SheetDispenser.h"

using engine::Types;

namespace Rollmira {

// RollingArea comes in through RollingTool.h; a class added to this list needs its header above.
TYPES {
  Types::Add<RollLayerBlueprint, RollingArea, RollToolPhysics2DFoodDragger, RollingStation, RollingTool,
             RollingToolSheetDispenser, RollingToolRiceButton, RollingToolRiceSplash>();
}

}  // namespace Rollmira
