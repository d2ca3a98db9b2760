/*
 * Visits the two scene references by name after the base class's fields, and makes a plant at the
 * attach point, which must be set by then.
 */
#include "modules/Greenvat/stations/WorkStationController.h"

using namespace engine;

namespace Greenvat {

void WorkStationController::Fields(FieldVisitor& f) {
  SceneController::Fields(f);
  f("cameraController", cameraController), f("currentCharacterAttachPoint", currentCharacterAttachPoint);
}

CharacterPlant& WorkStationController::PlacePlant(const PlantSaveData& plant) {
  ReplacePlant(CharacterPlant::Make(plant, currentCharacterAttachPoint->Position()));
  return *currentPlant;
}

}  // namespace Greenvat
