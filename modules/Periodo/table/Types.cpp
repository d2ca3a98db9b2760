#include "engine/core/Type.h"
#include "modules/Periodo/table/GridComponentsHandler.h"

using engine::Types;

namespace Periodo {

TYPES { Types::Add<GridComponentsHandler>("Periodo.GridComponentsHandler"); }

}  // namespace Periodo
