/*
 * Makes the back button known to the engine's types.
 */
#include "engine/core/Type.h"
#include "modules/Periodo/gui/BackButton.h"

using engine::Types;

namespace Periodo {

TYPES { Types::Add<BackButton>(); }

}  // namespace Periodo
