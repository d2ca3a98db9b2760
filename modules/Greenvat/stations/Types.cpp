/*
 * Registers the classes of the stations with the engine's Types in one call, and has no other
 * logic or state.
 */
#include "engine/core/Type.h"
#include "modules/Greenvat/stations/cloning/CloningMachineController.h"
#include "modules/Greenvat/stations/crossbreed/BottleFitter.h"
#include "modules/Greenvat/stations/crossbreed/CrossBreedButtons.h"
#include "modules/Greenvat/stations/crossbreed/CrossBreedController.h"
#include "modules/Greenvat/stations/growlight/GrowLightController.h"
#include "modules/Greenvat/stations/growlight/LampPowerLever.h"
#include "modules/Greenvat/stations/nutrition/LiquidCondiment.h"
#include "modules/Greenvat/stations/nutrition/NutritionController.h"
#include "modules/Greenvat/stations/watertank/WaterTankController.h"
#include "modules/Greenvat/stations/watertank/WaterTankObjectManipulator.h"

using engine::Types;

namespace Greenvat {

// The list is made of template arguments, so each name must be known through one of the headers
// above, and a class that is removed or renamed breaks the build here. The call passes no values;
// a class missing from the list isn't registered by it.
TYPES {
  Types::Add<GrowLightController, LampCable, GrowLightLamp, LampPowerLever, NutritionController,
             LiquidCondiment, ShakeableContainer, CloningMachineController, CloningMachineWheel,
             CloningMachineMeterArrow, CloningMachineSeedlingPatch, CloningMachineWateringHose,
             CrossBreedController, ChangeCrossBreedButton, PerformCrossBreedButton, CrossBreedLever,
             CrossBreedMachine, CrossBreedSeed, CrossBreedSelector, BottleFitter, CrossBreedContainer,
             CrossBreedSelectorBox, CrossBreedSelectorRope, CrossBreedSelectorRopeMesh, WaterTankController,
             WaterTank, WaterSimulator, WaterTankHose, WaterTankParticlesHub, WaterTankObjectManipulator,
             WaterTankEvolutionFlowHandler>();
}

}  // namespace Greenvat
