/*
 * Registers the two meters and TestColor with the engine's types.
 */
#include "engine/core/Type.h"
#include "modules/Greenvat/meters/Meters.h"

using engine::Types;

namespace Greenvat {

TYPES { Types::Add<FPSMeter, MemoryMeter, TestColor>(); }

}  // namespace Greenvat
