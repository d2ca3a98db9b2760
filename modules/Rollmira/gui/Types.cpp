#include "engine/core/Type.h"
#include "modules/Rollmira/gui/GUIManager.h"
#include "modules/Rollmira/gui/SelectionGUI.h"

using engine::Types;

namespace Rollmira {

TYPES {
  Types::Add<GUIManager>("Rollmira.GUIManager");
  Types::Add<RoomArrowButton>("Rollmira.RoomArrowButton");
  Types::Add<StationNavigationCornerButtons>("Rollmira.StationNavigationCornerButtons");
  Types::Add<CircularMesh>("Rollmira.CircularMesh");
  Types::Add<SelectionGUI>("Rollmira.SelectionGUI");
  Types::Add<RotationGUI>("Rollmira.RotationGUI");
}

}  // namespace Rollmira
