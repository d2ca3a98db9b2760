#include "engine/core/Type.h"
#include "modules/Rollmira/stations/CameraManager.h"
#include "modules/Rollmira/stations/DoorStation.h"
#include "modules/Rollmira/stations/StationKinds.h"
#include "modules/Rollmira/stations/StationManager.h"

using engine::Types;

namespace Rollmira {

TYPES {
  Types::Add<DoorStation, CameraManager, Station, FoodPreparationStation, FryingStation, ServingStation,
             StationManager>();
}

}  // namespace Rollmira
