/*
 * Adds the tracker of the child's progress to the engine's types.
 */
#include "engine/core/Type.h"
#include "modules/Periodo/saves/EvolutionTracker.h"

using engine::Types;

namespace Periodo {

TYPES { Types::Add<EvolutionTracker>(); }

}  // namespace Periodo
