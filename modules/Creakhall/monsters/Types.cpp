/*
 * Registers Monster with the engine's types and does nothing more.
 */
#include "engine/core/Type.h"
#include "modules/Creakhall/monsters/Monster.h"

using engine::Types;

namespace Creakhall {

TYPES { Types::Add<Monster>(); }

}  // namespace Creakhall
