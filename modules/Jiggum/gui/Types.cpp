#include "engine/core/Type.h"
#include "modules/Jiggum/gui/DoorPopup.h"
#include "modules/Jiggum/gui/GUIManager.h"
#include "modules/Jiggum/gui/HostUILocalisedText.h"
#include "modules/Jiggum/gui/buttons/TriggerVideoButton.h"
#include "modules/Jiggum/gui/toolbar/GuiScrollBall.h"
#include "modules/Jiggum/gui/toolbar/JellyItem.h"

using engine::Types;

namespace Jiggum {

TYPES {
  Types::Add<GUICamera>("Jiggum.GUICamera");
  Types::Add<WidthProjectionCamera>("Jiggum.WidthProjectionCamera");
  Types::Add<ScreenFrame>("Jiggum.ScreenFrame");
  Types::Add<HostUILocalisedText>("Jiggum.HostUILocalisedText");
  Types::Add<DoorPopup>("Jiggum.DoorPopup");
  Types::Add<DoorPopups>("Jiggum.DoorPopups");
  Types::Add<MethodCallButton>("Jiggum.MethodCallButton");
  Types::Add<TriggerVideoButton>("Jiggum.TriggerVideoButton");
  Types::Add<GameHomeButton>("Jiggum.GameHomeButton");
  Types::Add<ZoomToggleButton>("Jiggum.ZoomToggleButton");
  Types::Add<GamePhotoButton>("Jiggum.GamePhotoButton");
  Types::Add<GameAlbumButton>("Jiggum.GameAlbumButton");
  Types::Add<GuiToolbar>("Jiggum.GuiToolbar");
  Types::Add<ToolbarBackgroundPlate>("Jiggum.ToolbarBackgroundPlate");
  Types::Add<GuiScrollBall>("Jiggum.GuiScrollBall");
  Types::Add<DrawItem>("Jiggum.DrawItem");
  Types::Add<DeleteItem>("Jiggum.DeleteItem");
  Types::Add<JellyItem>("Jiggum.JellyItem");
  Types::Add<InventoryToggleItem>("Jiggum.InventoryToggleItem");
  Types::Add<CharacterDirectionControl>("Jiggum.CharacterDirectionControl");
  Types::Add<CharacterAbilityControl>("Jiggum.CharacterAbilityControl");
  Types::Add<CharacterBar>("Jiggum.CharacterBar");
  Types::Add<CharacterBarButton>("Jiggum.CharacterBarButton");
  Types::Add<CharacterBarToggleButton>("Jiggum.CharacterBarToggleButton");
}

}  // namespace Jiggum
