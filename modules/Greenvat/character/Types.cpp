/*
 * Adds CharacterPlant to the engine's types.
 */
#include "engine/core/Type.h"
#include "modules/Greenvat/character/CharacterPlant.h"

using engine::Types;

namespace Greenvat {

TYPES { Types::Add<CharacterPlant>(); }

}  // namespace Greenvat
