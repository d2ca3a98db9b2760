/*
 * Enters ten utility components, among them the animators for moving, turning and waving, into the
 * engine's type registry with one call.
 */
#include "engine/core/Type.h"
#include "modules/Periodo/utils/Animators.h"
#include "modules/Periodo/utils/EffectGroup.h"
#include "modules/Periodo/utils/ShadowVolume.h"

using engine::Types;

namespace Periodo {

TYPES {
  Types::Add<DisplayIntervalAnimator, EffectGroup, Follow, MoveIntervalAnimator, RotationAnimator,
             ScaleParticles, ShadowVolume, UVAnimator, UVFrameAnimator, WaveAnimator>();
}

}  // namespace Periodo
