/*
 * Adds the touch handling and the machine controls to the engine's types.
 */
#include "engine/core/Type.h"
#include "modules/Gizmoro/touch/TouchController.h"

using engine::Types;

namespace Gizmoro {

TYPES { Types::Add<TouchController, ToolController>(); }

}  // namespace Gizmoro
