#include "engine/core/Type.h"
#include "modules/Rollmira/tools/SimpleTools.h"
#include "modules/Rollmira/tools/ToolGUI.h"
#include "modules/Rollmira/tools/ToolManager.h"

using engine::Types;

namespace Rollmira {

// Whoever has it does nothing with the food.
class ToolRadio final : public Tool {};

TYPES { Types::Add<ToolRadio, ToolEmpty, ToolTest, ToolGUI, ToolGUISelectStation, ToolManager>(); }

}  // namespace Rollmira
