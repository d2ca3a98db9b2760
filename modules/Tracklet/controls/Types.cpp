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
  Types::Add<CameraButton>("Tracklet.CameraButton");
  Types::Add<ThirdPersonStopButton>("Tracklet.ThirdPersonStopButton");
  Types::Add<ThirdPersonSpeedLever>("Tracklet.ThirdPersonSpeedLever");
  Types::Add<PauseButton>("Tracklet.PauseButton");
  Types::Add<Scaling>("Tracklet.Scaling");
  Types::Add<PauseController>("Tracklet.PauseController");
  Types::Add<ThirdPersonHornBlower>("Tracklet.ThirdPersonHornBlower");
  Types::Add<FirstPersonSpeedLever>("Tracklet.FirstPersonSpeedLever");
  Types::Add<CabinController>("Tracklet.CabinController");
  Types::Add<HornHandleController>("Tracklet.HornHandleController");
  Types::Add<SpeedometerController>("Tracklet.SpeedometerController");
  Types::Add<TeaCupController>("Tracklet.TeaCupController");
  Types::Add<TriggerController>("Tracklet.TriggerController");
}

}  // namespace Tracklet
