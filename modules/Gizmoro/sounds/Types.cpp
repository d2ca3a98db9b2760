/*
 * Makes MusicPlayer and MusicSync known to the engine's types.
 */
#include "engine/core/Type.h"
#include "modules/Gizmoro/sounds/Sounds.h"

using engine::Types;

namespace Gizmoro {

TYPES { Types::Add<MusicPlayer, MusicSync>(); }

}  // namespace Gizmoro
