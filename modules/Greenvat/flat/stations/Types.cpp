/*
 * Registers CrossBreedController with the engine under the name "Greenvat.CrossBreedController".
 */
#include "engine/core/Type.h"
#include "modules/Greenvat/flat/stations/CrossBreedController.h"

using engine::Types;

namespace Greenvat::Flat {

TYPES {
  Types::Add<CrossBreedController>("Greenvat.CrossBreedController");
}

}  // namespace Greenvat::Flat
