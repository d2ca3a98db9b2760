/*
 * Adds the components of the controls to engine::Types in a single call. The classes are template
 * arguments, so one that joins the list needs its header included above.
 */
#include "engine/core/Type.h"
#include "modules/Tracklet/controls/CabInstruments.h"
#include "modules/Tracklet/controls/CameraButton.h"
#include "modules/Tracklet/controls/FirstPersonSpeedLever.h"
#include "modules/Tracklet/controls/HornHandleController.h"
#include "modules/Tracklet/controls/Pause.h"
#include "modules/Tracklet/controls/ThirdPersonControls.h"

using engine::Types;

namespace Tracklet {

TYPES {
  Types::Add<CameraButton, ThirdPersonStopButton, ThirdPersonSpeedLever, PauseButton, Scaling,
             PauseController, ThirdPersonHornBlower, FirstPersonSpeedLever, CabinController,
             HornHandleController, SpeedometerController, TeaCupController, TriggerController>();
}

}  // namespace Tracklet
