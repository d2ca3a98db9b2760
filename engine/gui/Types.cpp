/*
 * Registers GuiSkin as a type and then starts the GUI.
 */
#include "engine/core/Type.h"
#include "engine/gui/Gui.h"

namespace engine {

TYPES {
  Types::Add<GuiSkin>();
  StartGui();
}

}  // namespace engine
