/*
 * Registers the sound hub and the ambience component with engine::Types.
 */
#include "engine/core/Type.h"
#include "modules/Wildmere/sounds/Ambience.h"
#include "modules/Wildmere/sounds/AudioHub.h"

using engine::Types;

namespace Wildmere {

TYPES { Types::Add<AudioHub, Ambience>(); }

}  // namespace Wildmere
