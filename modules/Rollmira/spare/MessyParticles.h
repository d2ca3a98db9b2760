#pragma once
// Particles that make a mess where they end: a set for each food that is worth it.
#include "engine/particles/ParticleSystem.h"
#include "modules/Rollmira/food/FoodBlueprint.h"
#include "toolkit/loop/MasterBehaviour.h"

namespace Rollmira {

class MessyParticles final : public Toolkit::MasterBehaviour {
 public:
  void Setup() override { system_ = Get<engine::ParticleSystem>(); }
  void Tick() override;
  void Emit(int particleCount, const engine::Vector3& position, const engine::Quaternion& rotation);

 private:
  void EmitMessy(const engine::Particle& particle) const;  // so far, the log says where
  engine::Ref<engine::ParticleSystem> system_;
};

class MessyParticleManager final : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override { f("messyParticles", messyParticles); }
  void Setup() override;
  engine::Ref<MessyParticles> BlueprintToMessyParticles(const FoodBlueprint& foodBlueprint) const;

 private:
  struct MessyParticleItem {
    engine::Ref<MessyParticles> messyParticlePrefab, messyParticleInstance;
    engine::Ref<FoodBlueprint> foodBlueprint;
    void Fields(engine::FieldVisitor& f) {
      f("messyParticlePrefab", messyParticlePrefab), f("foodBlueprint", foodBlueprint);
    }
  };
  std::vector<MessyParticleItem> messyParticles;
};

}  // namespace Rollmira
