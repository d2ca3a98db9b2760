#include "engine/core/Type.h"
#include "modules/Gizmoro/hud/HUDButtons.h"
#include "modules/Gizmoro/hud/HUDDials.h"
#include "modules/Gizmoro/hud/HUDRounds.h"

using engine::Types;

namespace Gizmoro {

TYPES {
  Types::Add<HUDBall>("Gizmoro.HUDBall");
  Types::Add<HUDWheel>("Gizmoro.HUDWheel");
  Types::Add<HUDJoystick>("Gizmoro.HUDJoystick");
  Types::Add<HUDColorWheel>("Gizmoro.HUDColorWheel");
  Types::Add<ColorWheelMesh>("Gizmoro.ColorWheelMesh");
  Types::Add<HUDScrollWheel>("Gizmoro.HUDScrollWheel");
  Types::Add<HUDButton>("Gizmoro.HUDButton");
  Types::Add<HUDSecondButton>("Gizmoro.HUDSecondButton");
  Types::Add<HUDBlockSwitch>("Gizmoro.HUDBlockSwitch");
}

}  // namespace Gizmoro
