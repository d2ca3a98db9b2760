/*
 * Adds the menu's components, from the grid and its buttons to the camera's ride, to the engine's
 * types; a new menu component is added to this list.
 */
#include "engine/core/Type.h"
#include "modules/Gizmoro/menu/GridManager.h"
#include "modules/Gizmoro/menu/LevelBox.h"
#include "modules/Gizmoro/menu/LevelButton.h"
#include "modules/Gizmoro/menu/LoadGrid.h"
#include "modules/Gizmoro/menu/MenuSceneBackButton.h"
#include "modules/Gizmoro/menu/MenuSceneMenu.h"

using engine::Types;

namespace Gizmoro {

TYPES {
  Types::Add<GridManager, LevelButton, LoadGrid, LoadLevelButton, ShowGridButton, LevelBox, MenuSceneMenu,
             MenuSceneBackButton>();
}

}  // namespace Gizmoro
