/*
 * Adds the touch blocker to the engine's list of types.
 */
#include "engine/core/Type.h"
#include "modules/Jiggum/touch/TouchBlockers.h"

using engine::Types;

namespace Jiggum {

TYPES { Types::Add<HostUITouchDisabler>(); }

}  // namespace Jiggum
