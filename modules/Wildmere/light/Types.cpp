#include "engine/core/Type.h"
#include "modules/Wildmere/light/Ambience.h"
#include "modules/Wildmere/light/Light.h"

using engine::Types;

namespace Wildmere {

TYPES { Types::Add<LightSet, Light, ShadowFilter, LightController, Ambience>(); }

}  // namespace Wildmere
