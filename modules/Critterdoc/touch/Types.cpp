/*
 * Registers VirtualTouch, the component that hands out the touches, with the engine.
 */
#include "engine/core/Type.h"
#include "modules/Critterdoc/touch/VirtualTouch.h"

using engine::Types;

namespace Critterdoc {

TYPES { Types::Add<VirtualTouch>(); }

}  // namespace Critterdoc
