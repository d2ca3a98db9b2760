/*
 * Adds the four developer components to the engine's Types at once.
 */
#include "engine/core/Type.h"
#include "modules/Simmerly/debug/DeveloperAids.h"

using engine::Types;

namespace Simmerly {

TYPES { Types::Add<Version, TestGui, ForceToMouse, FoodGameObjectTest>(); }

}  // namespace Simmerly
