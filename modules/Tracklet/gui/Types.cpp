/*
 * Adds the camera button, the stop sign, the speed lever and both pause components to the engine's
 * Types.
 */
#include "engine/core/Type.h"
#include "modules/Tracklet/gui/CameraButton.h"
#include "modules/Tracklet/gui/Pause.h"
#include "modules/Tracklet/gui/ThirdPersonControls.h"

using engine::Types;

namespace Tracklet {

TYPES {
  Types::Add<CameraButton, ThirdPersonStopButton, ThirdPersonSpeedLever, PauseButton, PauseController>();
}

}  // namespace Tracklet
