/*
 * Registers both developer components with the engine's list of types.
 */
#include "engine/core/Type.h"
#include "modules/Hushwick/debug/DeveloperAids.h"

using namespace engine;

namespace Hushwick {

TYPES { Types::Add<ForceVictimDebug, PrintContentsOfEventBus>(); }

}  // namespace Hushwick
