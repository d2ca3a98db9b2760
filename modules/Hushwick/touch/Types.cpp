/*
 * Registers the two touch components with the engine's types through a TYPES block.
 */
#include "engine/core/Type.h"
#include "modules/Hushwick/touch/TouchInputParser.h"
#include "modules/Hushwick/touch/VirtualTouch.h"

using engine::Types;

namespace Hushwick {

TYPES { Types::Add<TouchInputParser, VirtualTouch>(); }

}  // namespace Hushwick
