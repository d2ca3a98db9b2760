/*
 * Registers the tank's particle effects as fields and sets each one up under its effect name,
 * after which other tank code can emit from them directly.
 */
#include "modules/Greenvat/stations/watertank/WaterTankParticlesHub.h"

using namespace engine;

namespace Greenvat {

// Each key repeats its member's spelling, while Setup passes different names for the same effects,
// so the two lists have to be kept in step by hand.
void WaterTankParticlesHub::Fields(FieldVisitor& f) {
  f("mouthBubbleParticles", mouthBubbleParticles), f("overfilldropletsParticles", overfilldropletsParticles);
  f("plantSplashParticles", plantSplashParticles), f("swimmingSplashParticles", swimmingSplashParticles);
  f("sinkEvacuateWaterParticles", sinkEvacuateWaterParticles),
      f("hoseDropletsParticles", hoseDropletsParticles);
  f("streamHittingWaterParticles", streamHittingWaterParticles),
      f("streamHittingCharacterParticles", streamHittingCharacterParticles);
  f("tankAmbientBubbles", tankAmbientBubbles);
}

void WaterTankParticlesHub::Setup() {
  // The effect is set up first and its transform is hung below the owner afterwards.
  auto ready = [this](Effect& effect, const char* name) {
    effect.Setup(name);
    effect.transform().SetParent(&Owner());  // it goes with the scene
  };
  ready(mouthBubbleParticles, "MouthBubblesFx");
  ready(overfilldropletsParticles, "OverfillDropletsFx");
  ready(plantSplashParticles, "PlantSplashFX");
  ready(swimmingSplashParticles, "SwimmingSplashFx");
  ready(sinkEvacuateWaterParticles, "SinkFx");
  ready(hoseDropletsParticles, "HoseDropletsFx");
  ready(streamHittingWaterParticles, "StreamHitingWaterFx");
  ready(streamHittingCharacterParticles, "StreamHitingCharacterFx");
  ready(tankAmbientBubbles, "AmbientBubblesFx");
}

}  // namespace Greenvat
