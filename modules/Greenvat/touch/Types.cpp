/*
 * Registers TouchSystem with the engine's type list through Types::Add.
 */
#include "engine/core/Type.h"
#include "modules/Greenvat/touch/TouchSystem.h"

using engine::Types;

namespace Greenvat {

TYPES { Types::Add<TouchSystem>(); }

}  // namespace Greenvat
