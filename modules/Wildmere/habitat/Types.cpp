/*
 * Hands AnimalPopulation and BioGrid to the engine's Types.
 */
#include "engine/core/Type.h"
#include "modules/Wildmere/habitat/BioGrid.h"

using engine::Types;

namespace Wildmere {

TYPES { Types::Add<AnimalPopulation, BioGrid>(); }

}  // namespace Wildmere
