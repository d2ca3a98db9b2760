#include "engine/core/Type.h"
#include "modules/Greenvat/chart/ChartController.h"
#include "modules/Greenvat/chart/ChartOpener.h"

using engine::Types;

namespace Greenvat {

TYPES {
  Types::Add<ChartController>("Greenvat.ChartController");
  Types::Add<ChartLine>("Greenvat.ChartLine");
  Types::Add<ChartInfoBox>("Greenvat.ChartInfoBox");
}

}  // namespace Greenvat
