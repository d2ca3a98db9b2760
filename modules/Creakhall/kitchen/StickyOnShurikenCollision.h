#pragma once
// Every drop of the spray beside it that hits something sticks there, and splashes.
#include "engine/particles/ParticleSystem.h"

namespace Creakhall {

class StickyOnShurikenCollision : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("normalOffset", normalOffset); }
  void OnStart() override;

 private:
  void OnHit(const engine::ParticleHit& hit);
  float normalOffset = -0.5f;
};

}  // namespace Creakhall
