/*
 * Adds the gizmo component to the engine's list of types.
 */
#include "engine/core/Type.h"
#include "modules/Wildmere/debug/ShowPositionGizmo.h"

using engine::Types;

namespace Wildmere {

TYPES { Types::Add<ShowPositionGizmo>(); }

}  // namespace Wildmere
