#include "engine/core/Type.h"
#include "modules/Greenvat/chart/ChartController.h"

using engine::Types;

namespace Greenvat {

TYPES { Types::Add<ChartController>("Greenvat.ChartController"); }

}  // namespace Greenvat
