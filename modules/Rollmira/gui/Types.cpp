/*
 * Registers the GUI components with the engine's type list, so a new one is added here.
 */
#include "engine/core/Type.h"
#include "modules/Rollmira/gui/GUIManager.h"
#include "modules/Rollmira/gui/SelectionGUI.h"

using engine::Types;

namespace Rollmira {

TYPES {
  Types::Add<GUIManager, RoomArrowButton, StationNavigationCornerButtons, CircularMesh, SelectionGUI,
             RotationGUI>();
}

}  // namespace Rollmira
