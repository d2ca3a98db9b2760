/*
 * Passes each tap on to the running station, which decides by its own state when to act on it.
 */
#include "modules/Greenvat/stations/crossbreed/CrossBreedButtons.h"

#include "modules/Greenvat/stations/crossbreed/CrossBreedController.h"

namespace Greenvat {

void ChangeCrossBreedButton::OnTap() { CrossBreedController::Station().ToggleCrossBreedPlant(); }
void PerformCrossBreedButton::OnTap() { CrossBreedController::Station().CrossBreedLeverPulled(); }

}  // namespace Greenvat
