/*
 * Registers the tea machine, its water stream particles, the glass and the glass manager as engine
 * types.
 */
#include "engine/core/Type.h"
#include "modules/Creakhall/topfloor/teamachine/Glasses.h"
#include "modules/Creakhall/topfloor/teamachine/TeaMachine.h"

using engine::Types;

namespace Creakhall {

TYPES { Types::Add<TopFloorWaterStreamParticles, TopFloorTeaMachine, TopFloorGlass, TopFloorGlassManager>(); }

}  // namespace Creakhall
