#include "engine/core/Type.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Hubs.h"
#include "modules/Rollmira/game/LoaderController.h"

using engine::Types;

namespace Rollmira {

TYPES { Types::Add<Game, AnimationCurveHub, TransitionsHub, StationLimitsHub, LoaderController>(); }

}  // namespace Rollmira
