#include "engine/core/Type.h"
#include "modules/Periodo/utils/Animators.h"
#include "modules/Periodo/utils/EffectGroup.h"
#include "modules/Periodo/utils/ShadowVolume.h"

using engine::Types;

namespace Periodo {

TYPES {
  Types::Add<DisplayIntervalAnimator>("Periodo.DisplayIntervalAnimator");
  Types::Add<EffectGroup>("Periodo.EffectGroup");
  Types::Add<Follow>("Periodo.Follow");
  Types::Add<MoveIntervalAnimator>("Periodo.MoveIntervalAnimator");
  Types::Add<RotationAnimator>("Periodo.RotationAnimator");
  Types::Add<ScaleParticles>("Periodo.ScaleParticles");
  Types::Add<ShadowVolume>("Periodo.ShadowVolume");
  Types::Add<UVAnimator>("Periodo.UVAnimator");
  Types::Add<UVFrameAnimator>("Periodo.UVFrameAnimator");
  Types::Add<WaveAnimator>("Periodo.WaveAnimator");
}

}  // namespace Periodo
