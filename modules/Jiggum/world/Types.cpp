/*
 * Adds PremadeWorld to the engine's types.
 */
#include "engine/core/Type.h"
#include "modules/Jiggum/world/PremadeWorld.h"

using engine::Types;

namespace Jiggum {

TYPES { Types::Add<PremadeWorld>(); }

}  // namespace Jiggum
