/*
 * Registers the chart's controller with the engine's types under a fixed name.
 */
#include "engine/core/Type.h"
#include "modules/Greenvat/flat/chart/ChartController.h"

using engine::Types;

namespace Greenvat::Flat {

TYPES { Types::Add<ChartController>("Greenvat.ChartController"); }

}  // namespace Greenvat::Flat
