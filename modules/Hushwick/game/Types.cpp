/*
 * Registers CBArea with the engine's types through the TYPES block.
 */
#include "engine/core/Type.h"
#include "modules/Hushwick/game/CBArea.h"

using engine::Types;

namespace Hushwick {

TYPES { Types::Add<CBArea>(); }

}  // namespace Hushwick
