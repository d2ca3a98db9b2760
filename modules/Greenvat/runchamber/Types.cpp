/*
 * Adds the two run chamber components to the engine's Types.
 */
#include "engine/core/Type.h"
#include "modules/Greenvat/runchamber/RunSimmulator.h"

using engine::Types;

namespace Greenvat {

TYPES { Types::Add<Lane, RunSimmulator>(); }

}  // namespace Greenvat
