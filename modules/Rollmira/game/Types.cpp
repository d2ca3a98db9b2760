#include "engine/core/Type.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Hubs.h"
#include "modules/Rollmira/game/LoaderController.h"

using engine::Types;

namespace Rollmira {

TYPES {
  Types::Add<Game>("Rollmira.Game");
  Types::Add<AnimationCurveHub>("Rollmira.AnimationCurveHub");
  Types::Add<TransitionsHub>("Rollmira.TransitionsHub");
  Types::Add<StationLimitsHub>("Rollmira.StationLimitsHub");
  Types::Add<LoaderController>("Rollmira.LoaderController");
}

}  // namespace Rollmira
