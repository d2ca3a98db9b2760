/*
 * Runs the cloning station from placing the plant to everybody's way out. SetCurrentPlant has to
 * come before Setup, which hands the plant to the patch manager. From then on Tick passes touches
 * on to the plants, waits until the seedlings have popped, then gives hints and opens the gate.
 * The hints and the fade-out share the gate's state, and either may be the first to open it.
 */
#include "modules/Greenvat/stations/cloning/CloningMachineController.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "modules/Greenvat/character/CutSceneLocomotion.h"
#include "modules/Greenvat/evolution/EvolutionManager.h"
#include "modules/Greenvat/game/Tracking.h"
#include "modules/Greenvat/stations/cloning/CharacterCloningMachineController.h"

using namespace engine;

namespace Greenvat {

void CloningMachineController::Fields(FieldVisitor& f) {
  WorkStationController::Fields(f);
  patchManager_.Fields(f);
  f("wheel", wheel), f("bridge", bridge), f("exitPathLookAtTransform", exitPathLookAtTransform),
      f("mainPlantExitPath", mainPlantExitPath), f("gateOpenCurve", gateOpenCurve);
}

CloningMachineController& CloningMachineController::Station() {
  // Throws std::bad_cast if the current scene is another one, so call it only while this station
  // runs.
  return dynamic_cast<CloningMachineController&>(*SceneController::Instance());
}

void CloningMachineController::Setup() {
  WorkStationController::Setup();
  if (EvolutionManager::Instance()) EvolutionManager::Instance()->DisableSeedSpawning();
  patchManager_.Setup(*currentPlant);
}

// Its earlier little ones stay behind.
void CloningMachineController::SetCurrentPlant(const PlantSaveData& plant) {
  PlacePlant(plant);
  Game().numberOfSeedlings = 0;
  // Needs the plant placed above, since Lead reaches through currentPlant. The flag set next holds
  // until the fade-out clears it.
  Lead<CharacterCloningMachineController>(std::make_unique<LocomotionIdle>());
  currentPlant->Movement().ignoreMovementAndCollision = true;
}

// --- Fingers

CharacterPlant* CloningMachineController::PlantAt(const Toolkit::STTouch& touch) const {
  float distance = 0;
  const Ray ray = touch.ToRay();
  // The big plant wins where it and a seedling lie on the same ray.
  return currentPlant->GetBounds().Raycast(ray, distance) ? currentPlant.Get()
                                                          : patchManager_.TouchRayToPlant(ray);
}

bool CloningMachineController::ShouldReceiveTouch(const Toolkit::STTouch& touch) {
  return interactedPlants_.size() < kMostTouched && PlantAt(touch);
}

void CloningMachineController::ReceiveTouch(Toolkit::STTouch& touch) {
  InteractedPlant& held = interactedPlants_.emplace_back();
  // Dereferenced below without a check, so it relies on ShouldReceiveTouch having found a plant
  // for this touch.
  held.targetPlant = PlantAt(touch);
  held.panState.Take(touch, [](const Toolkit::STTouch& t) { return t.ScreenPositionAtDepthOnPlane(0); });
  held.targetPlant->OnTouchStart();
}

// --- Each frame

void CloningMachineController::Tick() {
  interactedPlants_.remove_if([](const InteractedPlant& held) {
    if (!held.panState->IsEnded()) {
      if (held.targetPlant) held.targetPlant->OnTouchUpdate(*held.panState);
      return false;
    }
    if (held.targetPlant) held.targetPlant->OnTouchEnd(&*held.panState);
    return true;
  });
  const float seconds = Time::DeltaTime();
  if (!IsDoingTransition() && patchManager_.AllSeedlingsPopped()) Hint(seconds);
  if (!gateIsOpen_) return;
  gateTime_ += seconds;
  // Swings past its goal and settles: curve values of 1.15, 0.92 and 1 give 103.5, 82.8 and 90
  // degrees.
  bridge->SetLocalEulerAngles({0, 0, 90 * gateOpenCurve(gateTime_)});
}

// When all are there, the way out opens; a little later the way back is shown once more.
void CloningMachineController::Hint(float seconds) {
  // Two hints at most: the first 1 s after the seedlings are out, the second 4 to 4.5 s later,
  // when OpenGate has nothing left to do.
  if (hints_ > 1 || (nextHintTime_ -= seconds) > 0) return;
  ++hints_;
  nextHintTime_ = Random::Range(4.0f, 4.5f);
  HintAtWayBack();
  OpenGate();
}

void CloningMachineController::OpenGate() {
  if (std::exchange(gateIsOpen_, true)) return;
  Sounds().PlayEffect("cloningGateOpen", -0.1f);
}

// The big one goes first.
void CloningMachineController::OnFadeOutStart() {
  WorkStationController::OnFadeOutStart();
  Tracking::SendEvent("[In-App]-Plant Seeding Success", {"Plant Name", currentPlant->Species().name, "Count",
                                                         std::to_string(Game().numberOfSeedlings)});
  CutsceneSubSet step;
  step.walkingTime = 3;
  step.spline = mainPlantExitPath;
  step.reachEndBeforeNext = true;
  step.lookAt = exitPathLookAtTransform;
  step.lookAtWeight = 1;
  auto exit = std::make_unique<CutSceneLocomotion>(std::make_unique<LocomotionIdle>(), std::vector{step});
  exit->shouldCollide = false;
  CharacterMovement& movement = currentPlant->Movement();
  movement.SetLocomotion(std::move(exit));
  movement.ignoreMovementAndCollision = false;
  movement.speedBoostModifier = 2;
  // The next scene waits for the seedlings' way out, but at least 1 s, even if none has popped.
  loadSceneDelay = std::max(1.0f, patchManager_.MakePoppedOutSeedlingsExit());
  cameraController->zoomDuration = 2 * loadSceneDelay;
  // Lets them out when the fade begins before a hint has opened the gate; otherwise it does
  // nothing.
  OpenGate();
}

}  // namespace Greenvat
