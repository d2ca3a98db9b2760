/*
 * Registers the game controller and the loader controller with engine::Types.
 */
#include "engine/core/Type.h"
#include "modules/Wildmere/system/GameController.h"
#include "modules/Wildmere/system/LoaderController.h"

using engine::Types;

namespace Wildmere {

TYPES { Types::Add<GameController, LoaderController>(); }

}  // namespace Wildmere
