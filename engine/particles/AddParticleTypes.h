#pragma once

namespace engine {

// Names the particle systems' class for content, and lets them run.
void AddParticleTypes();

}  // namespace engine
