#include "engine/core/Type.h"
#include "modules/Tracklet/stations/CargoControl.h"
#include "modules/Tracklet/stations/CargoCrane.h"
#include "modules/Tracklet/stations/Passenger.h"
#include "modules/Tracklet/stations/PassengerGui.h"

using engine::Types;

namespace Tracklet {

TYPES {
  Types::Add<CargoControl>("Tracklet.CargoControl");
  Types::Add<CraneTouchArea>("Tracklet.CraneTouchArea");
  Types::Add<CargoCrane>("Tracklet.CargoCrane");
  Types::Add<CargoCarButton>("Tracklet.CargoCarButton");
  Types::Add<CargoCraneButton>("Tracklet.CargoCraneButton");
  Types::Add<CargoStationController>("Tracklet.CargoStationController");
  Types::Add<Passenger>("Tracklet.Passenger");
  Types::Add<PassengerColors>("Tracklet.PassengerColors");
  Types::Add<PassengerSpawner>("Tracklet.PassengerSpawner");
  Types::Add<PassengerController>("Tracklet.PassengerController");
  Types::Add<PassengerGui>("Tracklet.PassengerGui");
  Types::Add<PassengerCar>("Tracklet.PassengerCar");
  Types::Add<SeatButton>("Tracklet.SeatButton");
  Types::Add<PassengerStationController>("Tracklet.PassengerStationController");
}

}  // namespace Tracklet
