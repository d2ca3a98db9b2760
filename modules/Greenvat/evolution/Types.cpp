/*
 * Registers EvolutionManager and Seed with the engine's type list.
 */
#include "engine/core/Type.h"
#include "modules/Greenvat/evolution/EvolutionManager.h"
#include "modules/Greenvat/evolution/Seed.h"

using engine::Types;

namespace Greenvat {

TYPES { Types::Add<EvolutionManager, Seed>(); }

}  // namespace Greenvat
