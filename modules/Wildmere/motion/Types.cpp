/*
 * Registers the tween runner with the engine's type system.
 */
#include "engine/core/Type.h"
#include "modules/Wildmere/motion/DovideTween.h"

using engine::Types;

namespace Wildmere {

TYPES { Types::Add<DovideTween>(); }

}  // namespace Wildmere
