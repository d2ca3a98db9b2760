#include "engine/core/Type.h"
#include "modules/Periodo/utils/Animators.h"
#include "modules/Periodo/utils/EffectGroup.h"

using engine::Types;

namespace Periodo {

TYPES {
  Types::Add<BopAnimation>("Periodo.BopAnimation");
  Types::Add<EffectGroup>("Periodo.EffectGroup");
  Types::Add<MoveIntervalAnimator>("Periodo.MoveIntervalAnimator");
  Types::Add<RotationAnimator>("Periodo.RotationAnimator");
  Types::Add<WaveAnimator>("Periodo.WaveAnimator");
}

}  // namespace Periodo
