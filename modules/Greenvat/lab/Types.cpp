/*
 * Registers the room's controller and its machines with the engine's types.
 */
#include "engine/core/Type.h"
#include "modules/Greenvat/lab/LabController.h"

using engine::Types;

namespace Greenvat {

TYPES { Types::Add<LabController, LabWorkStation>(); }

}  // namespace Greenvat
