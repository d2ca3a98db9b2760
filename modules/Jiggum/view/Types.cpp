/*
 * Registers the view's types with the engine, all eight in a single TYPES block that hands them to
 * Types::Add.
 */
#include "engine/core/Type.h"
#include "modules/Jiggum/view/Backdrop.h"
#include "modules/Jiggum/view/GameCamera.h"
#include "modules/Jiggum/view/IdleMotions.h"
#include "modules/Jiggum/view/JelliesParticleHub.h"
#include "modules/Jiggum/view/JellyEye.h"

using engine::Types;

namespace Jiggum {

TYPES {
  Types::Add<FarAway, BackWall, GameCamera, JellyEye, ParticleEffect, JelliesParticleHub, ScaleAnimator,
             WaveAnimator>();
}

}  // namespace Jiggum
