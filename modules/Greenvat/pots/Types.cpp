/*
 * Adds the potted plant classes to the engine's Types in one call.
 */
#include "engine/core/Type.h"
#include "modules/Greenvat/pots/Pot.h"

using engine::Types;

namespace Greenvat {

TYPES {
  Types::Add<PottedPlantBlueprint, PottedPlantSegmentAnimations, PottedPlant, Pot, PottedPlantMeter>();
}

}  // namespace Greenvat
