/*
 * Adds the four effect classes of this module to the engine's type registry in one call.
 */
#include "engine/core/Type.h"
#include "modules/Rollmira/effects/FoodShadow.h"
#include "modules/Rollmira/effects/HeatManager.h"
#include "modules/Rollmira/effects/ParticleEffectsManager.h"

using engine::Types;

namespace Rollmira {

TYPES { Types::Add<ParticleEffectsManager, FoodShadow, LeavingShadow, HeatManager>(); }

}  // namespace Rollmira
