#include "engine/core/Type.h"
#include "modules/Rollmira/rolling/RiceButton.h"
#include "modules/Rollmira/rolling/RollFoodDragger.h"
#include "modules/Rollmira/rolling/RollingStation.h"
#include "modules/Rollmira/rolling/RollingTool.h"
#include "modules/Rollmira/rolling/SheetDispenser.h"

using engine::Types;

namespace Rollmira {

TYPES {
  Types::Add<RollLayerBlueprint>("Rollmira.RollLayerBlueprint");
  Types::Add<RollingArea>("Rollmira.RollingArea");
  Types::Add<RollToolPhysics2DFoodDragger>("Rollmira.RollToolPhysics2DFoodDragger");
  Types::Add<RollingStation>("Rollmira.RollingStation");
  Types::Add<RollingTool>("Rollmira.RollingTool");
  Types::Add<RollingToolSheetDispenser>("Rollmira.RollingToolSheetDispenser");
  Types::Add<RollingToolRiceButton>("Rollmira.RollingToolRiceButton");
  Types::Add<RollingToolRiceSplash>("Rollmira.RollingToolRiceSplash");
}

}  // namespace Rollmira
