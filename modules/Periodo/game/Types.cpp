/*
 * Makes the two components of the scene change known to the engine's types.
 */
#include "engine/core/Type.h"
#include "modules/Periodo/game/SceneSwitch.h"

using engine::Types;

namespace Periodo {

TYPES { Types::Add<BufferBackground, SceneSwitch>(); }

}  // namespace Periodo
