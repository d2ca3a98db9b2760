/*
 * Adds the component DisableTouchSystemOnActivate to the engine's types.
 */
#include "engine/core/Type.h"
#include "modules/Jiggum/spare/DisableTouchSystemOnActivate.h"

using engine::Types;

namespace Jiggum {

TYPES { Types::Add<DisableTouchSystemOnActivate>(); }

}  // namespace Jiggum
