/*
 * Registers the world's component classes with the engine's types.
 */
#include "engine/core/Type.h"
#include "modules/Gizmoro/map/World.h"

using engine::Types;

namespace Gizmoro {

TYPES { Types::Add<ColorSettings, World, InitWorld, UpdateColor>(); }

}  // namespace Gizmoro
