/*
 * Adds the component that saves the open world to the engine's types.
 */
#include "engine/core/Type.h"
#include "modules/Gizmoro/saves/WorldSaver.h"

using engine::Types;

namespace Gizmoro {

TYPES { Types::Add<WorldSaver>(); }

}  // namespace Gizmoro
