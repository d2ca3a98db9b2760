#pragma once
// The puffs, drops and sparks that plants and machines share. Each is made when it is first seen.
#include "engine/scene/Component.h"
#include "toolkit/particles/StrengthBasedParticleSystem.h"
#include "toolkit/registry/SingleBehaviour.h"

namespace Greenvat {

class ParticleSystemHub
    : public Toolkit::SingleBehaviour<ParticleSystemHub, Toolkit::SinglePolicy::kHolderClears> {
 public:
  using Effect = Toolkit::StrengthBasedParticleSystem;
  void Fields(engine::FieldVisitor& f) override;
  // At once, or every frame as long as it lasts.
  static void Play(Effect ParticleSystemHub::*effect, const engine::Vector3& position, float strength = 1);
  static void Emit(Effect ParticleSystemHub::*effect, const engine::Vector3& position, float strength = 1);

  // Belongs to the scene from the first time on.
  Effect& Ready(Effect ParticleSystemHub::*effect);

  // Of what a plant has in its mouth.
  static void SetNutritionParticleColors(const std::vector<engine::Color>& colors);

  Effect warmParticleSystem, warmTrailParticleSystem, drippingParticleSystem, drippingTurnParticleSystem,
      puddlesParticleSystem, bounceSplashParticleSystem, floorParticleSystem, footstepsInWaterParticleSystem,
      mushroomExplostionParticles, speedParticleSystem, spitParticles, fartParticles, landParticles, seedPoof,
      seedParticles, chewingParticles, pukeParticles, nutritionTriggerParticles,
      pottedPlantSegmentRemovalParticles, flyEatenParticles;
};

}  // namespace Greenvat
