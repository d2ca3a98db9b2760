/*
 * Makes the four spare components known to the engine's type list.
 */
#include "engine/core/Type.h"
#include "modules/Tracklet/spare/SceneParts.h"

using engine::Types;

namespace Tracklet {

TYPES { Types::Add<Scaling, ScrollingUVs, ManuelActivator, SoundTester>(); }

}  // namespace Tracklet
