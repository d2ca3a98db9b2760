#include "engine/core/Type.h"
#include "modules/Rollmira/stations/CameraManager.h"
#include "modules/Rollmira/stations/DoorStation.h"
#include "modules/Rollmira/stations/StationKinds.h"
#include "modules/Rollmira/stations/StationManager.h"

using engine::Types;

namespace Rollmira {

TYPES {
  Types::Add<DoorStation>("Rollmira.DoorStation");
  Types::Add<CameraManager>("Rollmira.CameraManager");
  Types::Add<Station>("Rollmira.Station");
  Types::Add<FoodPreparationStation>("Rollmira.FoodPreparationStation");
  Types::Add<FryingStation>("Rollmira.FryingStation");
  Types::Add<ServingStation>("Rollmira.ServingStation");
  Types::Add<StationManager>("Rollmira.StationManager");
}

}  // namespace Rollmira
