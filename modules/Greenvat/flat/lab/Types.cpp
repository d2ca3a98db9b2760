/*
 * Registers the laboratory's controller in the engine's type list under a fixed name.
 */
#include "engine/core/Type.h"
#include "modules/Greenvat/flat/lab/LabController.h"

using engine::Types;

namespace Greenvat::Flat {

TYPES { Types::Add<LabController>("Greenvat.FlatLabController"); }

}  // namespace Greenvat::Flat
