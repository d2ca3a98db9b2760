#include "engine/core/Type.h"
#include "modules/Jiggum/view/GameCamera.h"
#include "modules/Jiggum/view/IdleMotions.h"
#include "modules/Jiggum/view/JelliesParticleHub.h"
#include "modules/Jiggum/view/JellyEye.h"

using engine::Types;

namespace Jiggum {

TYPES {
  Types::Add<GameCamera>("Jiggum.GameCamera");
  Types::Add<JellyEye>("Jiggum.JellyEye");
  Types::Add<ParticleEffect>("Jiggum.ParticleEffect");
  Types::Add<JelliesParticleHub>("Jiggum.JelliesParticleHub");
  Types::Add<ScaleAnimator>("Jiggum.ScaleAnimator");
  Types::Add<WaveAnimator>("Jiggum.WaveAnimator");
}

}  // namespace Jiggum
