#include "engine/core/Type.h"
#include "modules/Greenvat/flat/stations/CloningMachineController.h"
#include "modules/Greenvat/flat/stations/CrossBreedController.h"
#include "modules/Greenvat/flat/stations/WaterTankController.h"

using engine::Types;

namespace Greenvat::Flat {

TYPES {
  Types::Add<CloningMachineController>("Greenvat.CloningMachineController");
  Types::Add<CrossBreedController>("Greenvat.CrossBreedController");
  Types::Add<WaterTankController>("Greenvat.WaterTankController");
}

}  // namespace Greenvat::Flat
