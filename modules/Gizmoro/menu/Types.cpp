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
  Types::Add<GridManager>("Gizmoro.GridManager");
  Types::Add<LevelButton>("Gizmoro.LevelButton");
  Types::Add<LoadGrid>("Gizmoro.LoadGrid");
  Types::Add<LoadLevelButton>("Gizmoro.LoadLevelButton");
  Types::Add<ShowGridButton>("Gizmoro.ShowGridButton");
  Types::Add<LevelBox>("Gizmoro.LevelBox");
  Types::Add<MenuSceneMenu>("Gizmoro.MenuSceneMenu");
  Types::Add<MenuSceneBackButton>("Gizmoro.MenuSceneBackButton");
}

}  // namespace Gizmoro
