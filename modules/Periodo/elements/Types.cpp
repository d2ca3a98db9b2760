#include "engine/core/Type.h"
#include "modules/Periodo/elements/Elements.h"

using engine::Types;

namespace Periodo {

TYPES { Types::Add<ElementList>("Periodo.ElementList"); }

}  // namespace Periodo
