#include "engine/core/Type.h"
#include "modules/Rollmira/rolling/RiceButton.h"
#include "modules/Rollmira/rolling/RollingTool.h"

using engine::Types;

namespace Rollmira {

TYPES {
  Types::Add<RollLayerBlueprint>("Rollmira.RollLayerBlueprint");
  Types::Add<RollingArea>("Rollmira.RollingArea");
  Types::Add<RollingTool>("Rollmira.RollingTool");
  Types::Add<RollingToolSheetDispenser>("Rollmira.RollingToolSheetDispenser");
  Types::Add<RollingToolRiceButton>("Rollmira.RollingToolRiceButton");
  Types::Add<RollingToolRiceSplash>("Rollmira.RollingToolRiceSplash");
}

}  // namespace Rollmira
