#include "modules/Greenvat/stations/watertank/WaterTankParticlesHub.h"

using namespace engine;

namespace Greenvat {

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
  mouthBubbleParticles.Setup("MouthBubblesFx");
  overfilldropletsParticles.Setup("OverfillDropletsFx");
  plantSplashParticles.Setup("PlantSplashFX");
  swimmingSplashParticles.Setup("SwimmingSplashFx");
  sinkEvacuateWaterParticles.Setup("SinkFx");
  hoseDropletsParticles.Setup("HoseDropletsFx");
  streamHittingWaterParticles.Setup("StreamHitingWaterFx");
  streamHittingCharacterParticles.Setup("StreamHitingCharacterFx");
  tankAmbientBubbles.Setup("AmbientBubblesFx");
}

}  // namespace Greenvat
