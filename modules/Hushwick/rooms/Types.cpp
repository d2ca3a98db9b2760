/*
 * Registers the room, its handler, the spawner and the fade quad with the engine's types.
 */
#include "engine/core/Type.h"
#include "modules/Hushwick/rooms/FadeQuadContainer.h"
#include "modules/Hushwick/rooms/RoomsHandler.h"
#include "modules/Hushwick/rooms/Spawner.h"

using engine::Types;

namespace Hushwick {

TYPES { Types::Add<CRoom, RoomsHandler, Spawner, FadeQuadContainer>(); }

}  // namespace Hushwick
