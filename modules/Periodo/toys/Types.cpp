/*
 * Enters the module's three toy components into the engine's type registry.
 */
#include "engine/core/Type.h"
#include "modules/Periodo/toys/ToyBox.h"
#include "modules/Periodo/toys/ToyDrag.h"

using engine::Types;

namespace Periodo {

TYPES { Types::Add<ToyBox, ToyDrag, ToyMagnetic>(); }

}  // namespace Periodo
