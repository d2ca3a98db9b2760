/*
 * Reads the station's settings after those of its base, and for a given plant first places it,
 * then calls Lead with the grow light's character controller and touch locomotion.
 */
#include "modules/Greenvat/stations/growlight/GrowLightController.h"

#include "modules/Greenvat/stations/growlight/CharacterGrowLightController.h"

using namespace engine;

namespace Greenvat {

void GrowLightController::Fields(FieldVisitor& f) {
  WorkStationController::Fields(f);
  f("lamp", lamp), f("maxAvoidBendAngle", maxAvoidBendAngle), f("minAvoidBendAngle", minAvoidBendAngle);
  f("animationDelay", animationDelay), f("moveDelay", moveDelay);
}

void GrowLightController::SetCurrentPlant(const PlantSaveData& plant) {
  PlacePlant(plant);
  Lead<CharacterGrowLightController>(std::make_unique<TouchLocomotion>());
}

}  // namespace Greenvat
