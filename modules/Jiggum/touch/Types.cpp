#include "engine/core/Type.h"
#include "modules/Jiggum/touch/TouchBlockers.h"

using engine::Types;

namespace Jiggum {

TYPES { Types::Add<DisableTouchSystemOnActivate, HostUITouchDisabler>(); }

}  // namespace Jiggum
