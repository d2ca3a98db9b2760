#include "engine/core/Type.h"
#include "modules/Rollmira/Managers.h"

using engine::Types;

namespace Rollmira {

TYPES {
  Types::Add<ShapeMachine>("Rollmira.ShapeMachine");
  Types::Add<ShaperTool>("Rollmira.ShaperTool");
  Types::Add<ShapePanelShapeSelector>("Rollmira.ShapePanelShapeSelector");
  Types::Add<ShapeMachineFlagButton>("Rollmira.ShapeMachineFlagButton");
  Types::Add<ShapeMachineHose>("Rollmira.ShapeMachineHose");
  Types::Add<ShapePanelControlButton>("Rollmira.ShapePanelControlButton");
  Types::Add<ShapePanelControlLever>("Rollmira.ShapePanelControlLever");
}

}  // namespace Rollmira
