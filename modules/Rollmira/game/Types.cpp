/*
 * Puts Game and three hubs into the engine's type list in one call.
 */
#include "engine/core/Type.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Hubs.h"

using engine::Types;

namespace Rollmira {

TYPES { Types::Add<Game, AnimationCurveHub, TransitionsHub, StationLimitsHub>(); }

}  // namespace Rollmira
