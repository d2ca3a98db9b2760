/*
 * Adds the music and the pause handler to the engine's types.
 */
#include "engine/core/Type.h"
#include "modules/Critterdoc/sounds/ClinicMusic.h"
#include "modules/Critterdoc/sounds/PauseHandler.h"

using engine::Types;

namespace Critterdoc {

TYPES { Types::Add<ClinicMusic, PauseHandler>(); }

}  // namespace Critterdoc
