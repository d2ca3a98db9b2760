#pragma once

namespace engine {

void AddParticleTypes();

}  // namespace engine
