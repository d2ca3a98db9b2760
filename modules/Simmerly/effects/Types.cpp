/*
 * Registers the trail renderer and the particle hub with the engine's types.
 */
#include "engine/core/Type.h"
#include "modules/Simmerly/effects/ParticleHub.h"
#include "modules/Simmerly/effects/TimeTrailRenderer.h"

using engine::Types;

namespace Simmerly {

TYPES { Types::Add<TimeTrailRenderer, ParticleHub>(); }

}  // namespace Simmerly
