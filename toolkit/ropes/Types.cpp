/*
 * Registers TubeRenderer with the engine's types.
 */
#include "engine/core/Type.h"
#include "toolkit/ropes/TubeRenderer.h"

using engine::Types;

namespace Toolkit {

TYPES { Types::Add<TubeRenderer>(); }

}  // namespace Toolkit
