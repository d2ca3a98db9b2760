/*
 * Makes the chart's controller, line, info box and opener known to the engine's types; ChartPlant,
 * no component, isn't listed.
 */
#include "engine/core/Type.h"
#include "modules/Greenvat/chart/ChartController.h"
#include "modules/Greenvat/chart/ChartInfoBox.h"
#include "modules/Greenvat/chart/ChartLine.h"
#include "modules/Greenvat/chart/ChartOpener.h"

using engine::Types;

namespace Greenvat {

TYPES { Types::Add<ChartController, ChartLine, ChartInfoBox, ChartOpener>(); }

}  // namespace Greenvat
