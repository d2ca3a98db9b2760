#pragma once
// Pepper out of a mill, for events of a scene to start.
#include "engine/core/Fields.h"
#include "engine/particles/ParticleSystem.h"

namespace Simmerly {

class LoaderParticles : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("pepperPS", pepperPS);
    f.Operation("Pepper", this, &LoaderParticles::Pepper);
  }
  void Pepper() { pepperPS->Play(); }

 private:
  engine::Ref<engine::ParticleSystem> pepperPS;
};

}  // namespace Simmerly
