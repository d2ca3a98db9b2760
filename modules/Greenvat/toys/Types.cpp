/*
 * Registers the toy components with the engine's type system.
 */
#include "engine/core/Type.h"
#include "modules/Greenvat/toys/ToyManager.h"

using engine::Types;

namespace Greenvat {

TYPES { Types::Add<ToyManager, ExplodingMushroom, AttachingFlower, PotatoBall>(); }

}  // namespace Greenvat
