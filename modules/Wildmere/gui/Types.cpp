#include "engine/core/Type.h"
#include "modules/Wildmere/gui/BarButton.h"
#include "modules/Wildmere/gui/GuiController.h"
#include "modules/Wildmere/gui/GuiElement.h"
#include "modules/Wildmere/gui/LogoController.h"
#include "modules/Wildmere/gui/MagnifyingGlass.h"
#include "modules/Wildmere/gui/ToolBars.h"

using engine::Types;

namespace Wildmere {

TYPES {
  Types::Add<GuiController>("Wildmere.GuiController");
  Types::Add<GuiElement>("Wildmere.GuiElement");
  Types::Add<BarButton>("Wildmere.BarButton");
  Types::Add<OverViewToolBar>("Wildmere.OverViewToolBar");
  Types::Add<TreeBar>("Wildmere.TreeBar");
  Types::Add<FoodBar>("Wildmere.FoodBar");
  Types::Add<MagnifyingGlass>("Wildmere.MagnifyingGlass");
  Types::Add<LogoController>("Wildmere.LogoController");
}

}  // namespace Wildmere
