#include "engine/core/Type.h"
#include "modules/Rollmira/Managers.h"

using engine::Types;

namespace Rollmira {

TYPES {
  Types::Add<Game>("Rollmira.Game");
  Types::Add<AnimationCurveHub>("Rollmira.AnimationCurveHub");
  Types::Add<TransitionsHub>("Rollmira.TransitionsHub");
  Types::Add<StationLimitsHub>("Rollmira.StationLimitsHub");
}

}  // namespace Rollmira
