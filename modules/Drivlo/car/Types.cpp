#include "engine/core/Type.h"
#include "modules/Drivlo/car/CarController.h"
#include "modules/Drivlo/car/CarInputTouch.h"
#include "modules/Drivlo/car/CarRig.h"
#include "modules/Drivlo/car/CarSound.h"
#include "modules/Drivlo/car/CarTracks.h"
#include "modules/Drivlo/car/CarVisuals.h"
#include "modules/Drivlo/car/FlightControl.h"

using engine::Types;

namespace Drivlo {

TYPES {
  Types::Add<CarController>("Drivlo.CarController");
  Types::Add<CarFrame>("Drivlo.CarFrame");
  Types::Add<QVCarCollider>("Drivlo.QVCarCollider");
  Types::Add<CarAntiRollForward>("Drivlo.CarAntiRollForward");
  Types::Add<QVCarExternalInputTouch>("Drivlo.QVCarExternalInputTouch");
  Types::Add<QVFlightControl>("Drivlo.QVFlightControl");
  Types::Add<CarSound>("Drivlo.CarSound");
  Types::Add<CarVisuals>("Drivlo.CarVisuals");
  Types::Add<CarTracks>("Drivlo.CarTracks");
}

}  // namespace Drivlo
