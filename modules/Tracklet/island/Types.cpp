/*
 * Makes the island's components known to the engine's type list, in one call.
 */
#include "engine/core/Type.h"
#include "modules/Tracklet/island/Island.h"
#include "modules/Tracklet/island/Scenery.h"

using engine::Types;

namespace Tracklet {

TYPES { Types::Add<Island, RotateObject, StaticBatching, SwayingObject, SwayingTreeController>(); }

}  // namespace Tracklet
