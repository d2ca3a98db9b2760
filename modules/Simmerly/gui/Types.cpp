/*
 * Registers the fade controller, both buttons and the clock with the engine's Types.
 */
#include "engine/core/Type.h"
#include "modules/Simmerly/gui/GUIController.h"

using engine::Types;

namespace Simmerly {

TYPES { Types::Add<GUIController, BackButton, TrayButton, Clock>(); }

}  // namespace Simmerly
