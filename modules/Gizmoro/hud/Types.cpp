/*
 * Registers the HUD's dials and buttons with the engine's types, nothing more.
 */
#include "engine/core/Type.h"
#include "modules/Gizmoro/hud/HUDButtons.h"
#include "modules/Gizmoro/hud/HUDDials.h"

using engine::Types;

namespace Gizmoro {

TYPES { Types::Add<HUDBall, HUDWheel, HUDScrollWheel, HUDButton, HUDSecondButton, HUDBlockSwitch>(); }

}  // namespace Gizmoro
