/*
 * Joins the parts of the water station and gives its plant a way to swim. Other classes reach
 * tank, hose and particles through Station, which takes the running scene controller for this
 * type. A second class follows the evolution's fade: it empties the tank when the screen is white
 * and fades the pane by the share it is told.
 */
#include "modules/Greenvat/stations/watertank/WaterTankController.h"

#include "modules/Greenvat/evolution/EvolutionManager.h"
#include "modules/Greenvat/stations/watertank/CharacterWaterTankController.h"
#include "modules/Greenvat/stations/watertank/WaterTankLocomotion.h"

using namespace engine;

namespace Greenvat {

void WaterTankController::Fields(FieldVisitor& f) {
  WorkStationController::Fields(f);
  f("waterTank", waterTank), f("hose", hose), f("waterTankParticlesHub", waterTankParticlesHub);
}

WaterTankController& WaterTankController::Station() {
  // The cast to a reference throws when another kind of station is running, so this is for code
  // that lives in the water station.
  return dynamic_cast<WaterTankController&>(*SceneController::Instance());
}

void WaterTankController::Setup() {
  // The particles come first, so that they are ready for whatever the base class sets up.
  waterTankParticlesHub->Setup();
  WorkStationController::Setup();
}

void WaterTankController::SetCurrentPlant(const PlantSaveData& plant) {
  PlacePlant(plant).KeepAboveFloor();
  Lead<CharacterWaterTankController>(std::make_unique<WaterTankLocomotion>());
}

void WaterTankController::FixedTick() {
  if (!currentPlant) return;
  // The plant may be moving in some other way at the moment; then the cast gives null and the
  // physics step is skipped.
  if (auto* locomotion = dynamic_cast<WaterTankLocomotion*>(&currentPlant->Movement().Locomotion()))
    locomotion->FixedTick();
}

// --- The pane

void WaterTankEvolutionFlowHandler::Fields(FieldVisitor& f) {
  f("waterTank", waterTank), f("affectedRenderers", affectedRenderers),
      f("normalizedFadeToAlphaCurve", normalizedFadeToAlphaCurve);
}

void WaterTankEvolutionFlowHandler::Setup() {
  // An EvolutionManager must already exist here, since its instance is used without a test.
  EvolutionManager& evolution = *EvolutionManager::Instance();
  evolution.FadeOutComplete.Add(this, &WaterTankEvolutionFlowHandler::OnScreenWhite);
  evolution.FadeUpdate.Add(this, &WaterTankEvolutionFlowHandler::OnFadeUpdate);
}

void WaterTankEvolutionFlowHandler::OnScreenWhite() {
  waterTank->waterLevel = 0;
  // A share of 0 switches the pane off at once, without waiting for the next fade update.
  OnFadeUpdate(0);
}

void WaterTankEvolutionFlowHandler::OnFadeUpdate(float share) {
  PropertyBlock block;
  block.SetColor("_Color", Color::White().WithAlpha(Clamp01(normalizedFadeToAlphaCurve(share))));
  for (const Ref<MeshRenderer>& renderer : affectedRenderers) {
    // The share decides whether the pane is drawn, not the alpha, so a curve that gives 0 later on
    // leaves it enabled but clear.
    renderer->SetEnabled(share > 0);
    renderer->SetPropertyBlock(block);
  }
}

}  // namespace Greenvat
