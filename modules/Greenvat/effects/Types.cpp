/*
 * Registers ParticleSystemHub with the engine's type list.
 */
#include "engine/core/Type.h"
#include "modules/Greenvat/effects/ParticleSystemHub.h"

using engine::Types;

namespace Greenvat {

TYPES { Types::Add<ParticleSystemHub>(); }

}  // namespace Greenvat
