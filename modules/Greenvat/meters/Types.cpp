#include "engine/core/Type.h"
#include "modules/Greenvat/meters/Meters.h"

using engine::Types;

namespace Greenvat {

TYPES {
  Types::Add<FPSMeter>("Greenvat.FPSMeter");
  Types::Add<MemoryMeter>("Greenvat.MemoryMeter");
  Types::Add<TestColor>("Greenvat.TestColor");
}

}  // namespace Greenvat
