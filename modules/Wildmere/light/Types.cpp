/*
 * Registers the module's four light types with the engine's type system at once.
 */
#include "engine/core/Type.h"
#include "modules/Wildmere/light/Light.h"
#include "modules/Wildmere/light/LightController.h"

using engine::Types;

namespace Wildmere {

TYPES { Types::Add<LightSet, Light, ShadowFilter, LightController>(); }

}  // namespace Wildmere
