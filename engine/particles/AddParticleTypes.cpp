/*
 * Registers the class by name and its RunAll, once for all systems, in the effects phase.
 */
#include "engine/particles/AddParticleTypes.h"

#include "engine/particles/ParticleSystem.h"
#include "engine/scene/Frame.h"

namespace engine {

void AddParticleTypes() {
  Types::Add<ParticleSystem>("ParticleSystem");
  Frame::Add(Phase::kEffects, &ParticleSystem::RunAll);
}

}  // namespace engine
