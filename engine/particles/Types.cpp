/*
 * Registers the particle system type and its run in each frame.
 */
#include "engine/core/Type.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/scene/Frame.h"

namespace engine {

TYPES {
  Types::Add<ParticleSystem>();
  Frame::Add(Phase::kEffects, &ParticleSystem::RunAll);
}

}  // namespace engine
