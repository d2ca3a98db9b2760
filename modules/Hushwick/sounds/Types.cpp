/*
 * Registers both music containers with the engine's types.
 */
#include "engine/core/Type.h"
#include "modules/Hushwick/sounds/Music.h"

using engine::Types;

namespace Hushwick {

TYPES { Types::Add<RegularMusicContainer, MenuMusicContainer>(); }

}  // namespace Hushwick
