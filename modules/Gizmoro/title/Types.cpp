/*
 * Adds the title screen's components to the engine's types. LoadLevelButton is listed beside its
 * base LevelButton, as each is a type of its own.
 */
#include "engine/core/Type.h"
#include "modules/Gizmoro/title/GridManager.h"
#include "modules/Gizmoro/title/LevelBox.h"
#include "modules/Gizmoro/title/LevelButton.h"
#include "modules/Gizmoro/title/LoadGrid.h"
#include "modules/Gizmoro/title/MenuSceneBackButton.h"
#include "modules/Gizmoro/title/MenuSceneMenu.h"

using engine::Types;

namespace Gizmoro {

TYPES {
  Types::Add<GridManager, LevelButton, LoadGrid, LoadLevelButton, ShowGridButton, LevelBox, MenuSceneMenu,
             MenuSceneBackButton>();
}

}  // namespace Gizmoro
