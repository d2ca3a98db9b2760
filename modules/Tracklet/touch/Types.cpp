/*
 * Hands TouchManager to the engine's type list in one call.
 */
#include "engine/core/Type.h"
#include "modules/Tracklet/touch/TouchManager.h"

using engine::Types;

namespace Tracklet {

TYPES { Types::Add<TouchManager>(); }

}  // namespace Tracklet
