/*
 * Adds the watering can and its cistern to the engine's types.
 */
#include "engine/core/Type.h"
#include "modules/Greenvat/can/WateringCan.h"

using engine::Types;

namespace Greenvat {

TYPES { Types::Add<WateringCan, Cistern>(); }

}  // namespace Greenvat
