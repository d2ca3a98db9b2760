/*
 * Gathers the tank's strength-based effects as public members of one component, so the hose
 * streams, the sink and the swimming plant can emit from a shared set after Setup.
 */
#pragma once
// The drops, splashes and bubbles of the tank.
#include "engine/scene/Component.h"
#include "toolkit/particles/StrengthBasedParticleSystem.h"

namespace Greenvat {

class WaterTankParticlesHub : public engine::Component {
 public:
  using Effect = Toolkit::StrengthBasedParticleSystem;
  void Fields(engine::FieldVisitor& f) override;
  void Setup();
  Effect mouthBubbleParticles, overfilldropletsParticles, plantSplashParticles, swimmingSplashParticles,
      sinkEvacuateWaterParticles, hoseDropletsParticles, streamHittingWaterParticles,
      streamHittingCharacterParticles, tankAmbientBubbles;
};

}  // namespace Greenvat
