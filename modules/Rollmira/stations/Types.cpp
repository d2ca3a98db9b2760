/*
 * Registers the common station, the special ones and their manager with the engine as types.
 */
#include "engine/core/Type.h"
#include "modules/Rollmira/stations/DoorStation.h"
#include "modules/Rollmira/stations/StationKinds.h"
#include "modules/Rollmira/stations/StationManager.h"

using engine::Types;

namespace Rollmira {

TYPES {
  Types::Add<DoorStation, Station, FoodPreparationStation, FryingStation, ServingStation, StationManager>();
}

}  // namespace Rollmira
