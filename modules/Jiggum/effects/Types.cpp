/*
 * Registers the particle effects, their hub and both idle motions with the engine's type system.
 */
#include "engine/core/Type.h"
#include "modules/Jiggum/effects/IdleMotions.h"
#include "modules/Jiggum/effects/JelliesParticleHub.h"

using engine::Types;

namespace Jiggum {

TYPES { Types::Add<ParticleEffect, JelliesParticleHub, ScaleAnimator, WaveAnimator>(); }

}  // namespace Jiggum
