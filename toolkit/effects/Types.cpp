#include "engine/core/Type.h"
#include "toolkit/effects/JiggleBone.h"
#include "toolkit/effects/ParticleEffect.h"
#include "toolkit/effects/ShadowManager.h"
#include "toolkit/effects/StickyParticles.h"

using engine::Types;

namespace Toolkit {

TYPES {
  Types::Add<ShadowManager>("Toolkit.ShadowManager");
  Types::Add<SimpleShadow>("Toolkit.SimpleShadow");
  Types::Add<StickyParticles>("Toolkit.StickyParticles");
  Types::Add<JiggleBone>("Toolkit.JiggleBone");
  Types::Add<SquashAndStretch>("Toolkit.SquashAndStretch");
  Types::Add<Rotate>("Toolkit.Rotate");
  Types::Add<Blinking>("Toolkit.Blinking");
  Types::Add<ParticleEffect>("Toolkit.ParticleEffect");
  Types::Add<ParticleHub>("Toolkit.ParticleHub");
}

}  // namespace Toolkit
