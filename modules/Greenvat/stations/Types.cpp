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

TYPES {
  Types::Add<GrowLightController>("Greenvat.GrowLightController");
  Types::Add<LampCable>("Greenvat.LampCable");
  Types::Add<GrowLightLamp>("Greenvat.GrowLightLamp");
  Types::Add<LampPowerLever>("Greenvat.LampPowerLever");
  Types::Add<NutritionController>("Greenvat.NutritionController");
  Types::Add<LiquidCondiment>("Greenvat.LiquidCondiment");
  Types::Add<ShakeableContainer>("Greenvat.ShakeableContainer");
  Types::Add<CloningMachineController>("Greenvat.CloningMachineController");
  Types::Add<CloningMachineWheel>("Greenvat.CloningMachineWheel");
  Types::Add<CloningMachineMeterArrow>("Greenvat.CloningMachineMeterArrow");
  Types::Add<CloningMachineSeedlingPatch>("Greenvat.CloningMachineSeedlingPatch");
  Types::Add<CloningMachineWateringHose>("Greenvat.CloningMachineWateringHose");
  Types::Add<CrossBreedController>("Greenvat.CrossBreedController");
  Types::Add<ChangeCrossBreedButton>("Greenvat.ChangeCrossBreedButton");
  Types::Add<PerformCrossBreedButton>("Greenvat.PerformCrossBreedButton");
  Types::Add<CrossBreedLever>("Greenvat.CrossBreedLever");
  Types::Add<CrossBreedMachine>("Greenvat.CrossBreedMachine");
  Types::Add<CrossBreedSeed>("Greenvat.CrossBreedSeed");
  Types::Add<CrossBreedSelector>("Greenvat.CrossBreedSelector");
  Types::Add<BottleFitter>("Greenvat.BottleFitter");
  Types::Add<CrossBreedContainer>("Greenvat.CrossBreedContainer");
  Types::Add<CrossBreedSelectorBox>("Greenvat.CrossBreedSelectorBox");
  Types::Add<CrossBreedSelectorRope>("Greenvat.CrossBreedSelectorRope");
  Types::Add<CrossBreedSelectorRopeMesh>("Greenvat.CrossBreedSelectorRopeMesh");
  Types::Add<WaterTankController>("Greenvat.WaterTankController");
  Types::Add<WaterTank>("Greenvat.WaterTank");
  Types::Add<WaterSimulator>("Greenvat.WaterSimulator");
  Types::Add<WaterTankHose>("Greenvat.WaterTankHose");
  Types::Add<WaterTankParticlesHub>("Greenvat.WaterTankParticlesHub");
  Types::Add<WaterTankObjectManipulator>("Greenvat.WaterTankObjectManipulator");
  Types::Add<WaterTankEvolutionFlowHandler>("Greenvat.WaterTankEvolutionFlowHandler");
}

}  // namespace Greenvat
