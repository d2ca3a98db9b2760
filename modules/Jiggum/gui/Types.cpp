/*
 * Adds types of the gui to the engine's Types in one list: the camera, the frame, popups, buttons,
 * the toolbar and the character bar. BaseButton and HidingButton are not in it themselves, only
 * classes that build on them.
 */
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
  Types::Add<GUICamera, WidthProjectionCamera, ScreenFrame, HostUILocalisedText, DoorPopup, DoorPopups,
             MethodCallButton, TriggerVideoButton, GameHomeButton, ZoomToggleButton, GamePhotoButton,
             GameAlbumButton, GuiToolbar, ToolbarBackgroundPlate, GuiScrollBall, DrawItem, DeleteItem,
             JellyItem, InventoryToggleItem, CharacterDirectionControl, CharacterAbilityControl, CharacterBar,
             CharacterBarButton, CharacterBarToggleButton>();
}

}  // namespace Jiggum
