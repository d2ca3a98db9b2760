#include "engine/core/Type.h"
#include "modules/Greenvat/flat/stations/CloningMachineController.h"
#include "modules/Greenvat/flat/stations/CrossBreedController.h"

using engine::Types;

namespace Greenvat::Flat {

TYPES {
  Types::Add<CloningMachineController>("Greenvat.CloningMachineController");
  Types::Add<CrossBreedController>("Greenvat.CrossBreedController");
}

}  // namespace Greenvat::Flat
