#include "engine/core/Type.h"
#include "modules/Greenvat/stations/CloningMachineController.h"
#include "modules/Greenvat/stations/CrossBreedController.h"
#include "modules/Greenvat/stations/GrowLightController.h"
#include "modules/Greenvat/stations/NutritionController.h"
#include "modules/Greenvat/stations/WaterTankController.h"

using engine::Types;

namespace Greenvat {

TYPES {
  Types::Add<CloningMachineController>("Greenvat.CloningMachineController");
  Types::Add<CrossBreedController>("Greenvat.CrossBreedController");
  Types::Add<GrowLightController>("Greenvat.GrowLightController");
  Types::Add<NutritionController>("Greenvat.NutritionController");
  Types::Add<WaterTankController>("Greenvat.WaterTankController");
}

}  // namespace Greenvat
