/*
 * Reports where particles end, and finds the particle set that belongs to a food. The manager
 * makes one instance for each listed item at setup, and every caller asking for that food shares
 * it, so emitting also moves the emitter for the others.
 */
#include "modules/Rollmira/spare/MessyParticles.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/scene/World.h"

using namespace engine;

namespace Rollmira {

void MessyParticles::Emit(int particleCount, const Vector3& position, const Quaternion& rotation) {
  Owner().SetPosition(position);
  Owner().SetRotation(rotation);
  system_->Emit(particleCount);
}

void MessyParticles::Tick() {
  constexpr float kNearItsEnd = 0.1f;  // seconds
  for (Particle& particle : system_->Particles()) {
    // Caught early, because a particle's time seldom lands on zero exactly: with frames of 0.02
    // seconds, about five of them fall within this last tenth.
    if (particle.remainingLifetime >= kNearItsEnd) continue;
    EmitMessy(particle);
    particle.remainingLifetime = 0;
  }
}

void MessyParticles::EmitMessy(const Particle& particle) const {
  Vector3 at = system_->WorldPositionOf(particle);
  Log::Info(Format("{0}, {1}, {2}", at.x, at.y, at.z), this);
}

void MessyParticleManager::Setup() {
  for (MessyParticleItem& item : messyParticles)
    item.messyParticleInstance = Instantiate(item.messyParticlePrefab);
}

Ref<MessyParticles> MessyParticleManager::BlueprintToMessyParticles(
    const FoodBlueprint& foodBlueprint) const {
  // Compares addresses, so an equal copy of a blueprint is not found. Of duplicates the first one
  // wins.
  auto found = std::ranges::find_if(messyParticles,
                                    [&](const auto& item) { return item.foodBlueprint == &foodBlueprint; });
  return found == messyParticles.end() ? Ref<MessyParticles>() : found->messyParticleInstance;
}

}  // namespace Rollmira
