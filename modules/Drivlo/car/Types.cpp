#include "engine/core/Type.h"
#include "modules/Drivlo/car/CamViews.h"
#include "modules/Drivlo/car/CarController.h"
#include "modules/Drivlo/car/CarInputTouch.h"
#include "modules/Drivlo/car/CarMain.h"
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
  Types::Add<CarExternalInputRandom>("Drivlo.CarExternalInputRandom");
  Types::Add<CarAntiRollForward>("Drivlo.CarAntiRollForward");
  Types::Add<CarCameras>("Drivlo.CarCameras");
  Types::Add<CamFixTo>("Drivlo.CamFixTo");
  Types::Add<CamSmoothFollow>("Drivlo.CamSmoothFollow");
  Types::Add<CamMouseOrbit>("Drivlo.CamMouseOrbit");
  Types::Add<CamSmoothLookAt>("Drivlo.CamSmoothLookAt");
  Types::Add<CamFreeView>("Drivlo.CamFreeView");
  Types::Add<CamLookAtFromPos>("Drivlo.CamLookAtFromPos");
  Types::Add<CamMapFollow>("Drivlo.CamMapFollow");
  Types::Add<CameraControl>("Drivlo.CameraControl");
  Types::Add<CarMain>("Drivlo.CarMain");
  Types::Add<SimpleCarWheel>("Drivlo.SimpleCarWheel");
  Types::Add<QVCarExternalInputTouch>("Drivlo.QVCarExternalInputTouch");
  Types::Add<QVFlightControl>("Drivlo.QVFlightControl");
  Types::Add<CarSound>("Drivlo.CarSound");
  Types::Add<CarVisuals>("Drivlo.CarVisuals");
  Types::Add<CarTracks>("Drivlo.CarTracks");
}

}  // namespace Drivlo
