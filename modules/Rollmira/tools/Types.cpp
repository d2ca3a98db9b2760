#include "engine/core/Type.h"
#include "modules/Rollmira/tools/ToolGUI.h"
#include "modules/Rollmira/tools/ToolManager.h"

using engine::Types;

namespace Rollmira {

// Whoever has it does nothing with the food.
class ToolRadio final : public Tool {};

TYPES {
  Types::Add<ToolRadio>("Rollmira.ToolRadio");
  Types::Add<ToolGUI>("Rollmira.ToolGUI");
  Types::Add<ToolGUISelectStation>("Rollmira.ToolGUISelectStation");
  Types::Add<SelectStationToolGUI>("Rollmira.SelectStationToolGUI");
  Types::Add<ToolManager>("Rollmira.ToolManager");
}

}  // namespace Rollmira
