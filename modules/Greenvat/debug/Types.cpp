/*
 * Registers DeveloperAids with the engine's type list.
 */
#include "engine/core/Type.h"
#include "modules/Greenvat/debug/DeveloperAids.h"

using engine::Types;

namespace Greenvat {

TYPES { Types::Add<DeveloperAids>(); }

}  // namespace Greenvat
