/*
 * Registers the main menu, its colour and back button components and the HUD controls with the
 * engine's types, in a single list and with no other logic.
 */
#include "engine/core/Type.h"
#include "modules/Gizmoro/gui/BackButton.h"
#include "modules/Gizmoro/gui/ColorWheelInit.h"
#include "modules/Gizmoro/gui/ColoredBlock.h"
#include "modules/Gizmoro/gui/HUDButtons.h"
#include "modules/Gizmoro/gui/HUDDials.h"
#include "modules/Gizmoro/gui/MainSceneMenu2.h"

using engine::Types;

namespace Gizmoro {

TYPES {
  Types::Add<MainSceneMenu2, ColorWheelInit, ColoredBlock, BackButton, HUDBall, HUDWheel, HUDScrollWheel,
             HUDButton, HUDSecondButton, HUDBlockSwitch>();
}

}  // namespace Gizmoro
