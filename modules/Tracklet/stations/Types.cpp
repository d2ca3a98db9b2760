/*
 * Hands the classes of the cargo and passenger stations to the engine's type list, all in one
 * Types::Add call inside the TYPES block.
 */
#include "engine/core/Type.h"
#include "modules/Tracklet/stations/CargoControl.h"
#include "modules/Tracklet/stations/CargoCrane.h"
#include "modules/Tracklet/stations/Passenger.h"
#include "modules/Tracklet/stations/PassengerGui.h"

using engine::Types;

namespace Tracklet {

TYPES {
  Types::Add<CargoControl, CraneTouchArea, CargoCrane, CargoCarButton, CargoCraneButton,
             CargoStationController, Passenger, PassengerSpawner, PassengerController, PassengerGui,
             PassengerCar, SeatButton, PassengerStationController>();
}

}  // namespace Tracklet
