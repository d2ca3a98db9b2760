/*
 * Adds PathPoint and Walker to the engine's types through Types::Add.
 */
#include "engine/core/Type.h"
#include "modules/Hushwick/movement/Move.h"

using engine::Types;

namespace Hushwick {

TYPES { Types::Add<PathPoint, Walker>(); }

}  // namespace Hushwick
