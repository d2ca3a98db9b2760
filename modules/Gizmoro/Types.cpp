/*
 * Adds ContentInfo to the engine's types, without a name.
 */
#include "engine/core/Type.h"
#include "modules/Gizmoro/Toy.h"

using engine::Types;

namespace Gizmoro {

TYPES { Types::Add<ContentInfo>(); }

}  // namespace Gizmoro
