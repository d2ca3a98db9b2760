/*
 * Registers the priority hub, the UpdateManager and the GameManager with the engine's types.
 */
#include "engine/core/Type.h"
#include "modules/Greenvat/game/GameManager.h"
#include "modules/Greenvat/game/UpdateManager.h"

using engine::Types;

namespace Greenvat {

TYPES { Types::Add<UpdatePriorityHub, UpdateManager, GameManager>(); }

}  // namespace Greenvat
