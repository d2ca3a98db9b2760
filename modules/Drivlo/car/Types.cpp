/*
 * Registers the car's components with engine::Types in one list. CarExternalInput, the base for
 * classes that drive, is not in it, while QVCarExternalInputTouch is.
 */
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
  Types::Add<CarController, CarFrame, QVCarCollider, CarAntiRollForward, QVCarExternalInputTouch,
             QVFlightControl, CarSound, CarVisuals, CarTracks>();
}

}  // namespace Drivlo
