/*
 * Adds the component classes of this folder to the engine's types in one call; CameraScript, the
 * base that the camera views share, is not itself in the list.
 */
#include "engine/core/Type.h"
#include "modules/Drivlo/spare/CarMain.h"
#include "modules/Drivlo/spare/CarViews.h"
#include "modules/Drivlo/spare/LinePaint.h"
#include "modules/Drivlo/spare/SimpleCarWheel.h"
#include "modules/Drivlo/spare/Small.h"

using engine::Types;

namespace Drivlo {

TYPES {
  Types::Add<CarCameras, CamFixTo, CamSmoothFollow, CamMouseOrbit, CamSmoothLookAt, CamFreeView,
             CamLookAtFromPos, CamMapFollow, CameraControl, CarMain, SimpleCarWheel, LinePaint,
             CarExternalInputRandom, QVBouncer, QVProximityTrigger, QVCameraButton, GameSceneController,
             MainSceneController>();
}

}  // namespace Drivlo
