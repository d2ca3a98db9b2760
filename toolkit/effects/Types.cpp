/*
 * Registers the components of these effects with the engine's type system in one place, the shadow
 * and particle ones among them.
 */
#include "engine/core/Type.h"
#include "toolkit/effects/JiggleBone.h"
#include "toolkit/effects/ParticleEffect.h"
#include "toolkit/effects/ShadowManager.h"
#include "toolkit/effects/StickyParticles.h"

using engine::Types;

namespace Toolkit {

TYPES {
  Types::Add<ShadowManager, SimpleShadow, StickyParticles, JiggleBone, SquashAndStretch, Rotate,
             ParticleEffect, ParticleHub>();
}

}  // namespace Toolkit
