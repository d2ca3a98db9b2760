#include "engine/core/Type.h"
#include "modules/Gizmoro/hud/HUDButtons.h"
#include "modules/Gizmoro/hud/HUDDials.h"
#include "modules/Gizmoro/hud/HUDRounds.h"

using engine::Types;

namespace Gizmoro {

TYPES {
  Types::Add<HUDBall, HUDWheel, HUDJoystick, HUDColorWheel, ColorWheelMesh, HUDScrollWheel, HUDButton,
             HUDSecondButton, HUDBlockSwitch>();
}

}  // namespace Gizmoro
