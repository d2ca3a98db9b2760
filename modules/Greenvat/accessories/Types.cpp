/*
 * Puts AccessoryHub and FlowPivot into the engine's Types through one TYPES block.
 */
#include "engine/core/Type.h"
#include "modules/Greenvat/accessories/AccessoryHub.h"
#include "modules/Greenvat/accessories/FlowPivot.h"

using engine::Types;

namespace Greenvat {

TYPES { Types::Add<AccessoryHub, FlowPivot>(); }

}  // namespace Greenvat
