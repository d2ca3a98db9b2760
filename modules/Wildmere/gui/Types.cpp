#include "engine/core/Type.h"
#include "modules/Wildmere/gui/ButtonView.h"
#include "modules/Wildmere/gui/GuiController.h"
#include "modules/Wildmere/gui/LogoController.h"
#include "modules/Wildmere/gui/MagnifyingGlass.h"
#include "modules/Wildmere/gui/PhotoPreview.h"
#include "modules/Wildmere/gui/Rotate.h"
#include "modules/Wildmere/gui/ToolBars.h"

using engine::Types;

namespace Wildmere {

TYPES {
  Types::Add<GuiAlignment>("Wildmere.GuiAlignment");
  Types::Add<GuiElement>("Wildmere.GuiElement");
  Types::Add<GuiController>("Wildmere.GuiController");
  Types::Add<Button>("Wildmere.Button");
  Types::Add<ButtonView>("Wildmere.ButtonView");
  Types::Add<BackButton>("Wildmere.BackButton");
  Types::Add<CameraButton>("Wildmere.CameraButton");
  Types::Add<HomeButton>("Wildmere.HomeButton");
  Types::Add<PlayButton>("Wildmere.PlayButton");
  Types::Add<TreeButton>("Wildmere.TreeButton");
  Types::Add<TreeToolButton>("Wildmere.TreeToolButton");
  Types::Add<ZoomToolButton>("Wildmere.ZoomToolButton");
  Types::Add<FoodButton>("Wildmere.FoodButton");
  Types::Add<AnimalIcon>("Wildmere.AnimalIcon");
  Types::Add<BottomBar>("Wildmere.BottomBar");
  Types::Add<OverViewToolBar>("Wildmere.OverViewToolBar");
  Types::Add<OverViewToolBarView>("Wildmere.OverViewToolBarView");
  Types::Add<TreeBar>("Wildmere.TreeBar");
  Types::Add<TreeBarView>("Wildmere.TreeBarView");
  Types::Add<FoodBar>("Wildmere.FoodBar");
  Types::Add<FoodBarView>("Wildmere.FoodBarView");
  Types::Add<ZoomInToolBar>("Wildmere.ZoomInToolBar");
  Types::Add<ZoomInToolBarView>("Wildmere.ZoomInToolBarView");
  Types::Add<MagnifyingGlass>("Wildmere.MagnifyingGlass");
  Types::Add<Rotate>("Wildmere.Rotate");
  Types::Add<PhotoPreview>("Wildmere.PhotoPreview");
  Types::Add<CameraToolIndicator>("Wildmere.CameraToolIndicator");
  Types::Add<LogoController>("Wildmere.LogoController");
  Types::Add<LogoBirdSoundController>("Wildmere.LogoBirdSoundController");
}

}  // namespace Wildmere
