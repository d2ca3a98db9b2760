#include "engine/core/Type.h"
#include "modules/Tracklet/cameras/CameraController.h"
#include "modules/Tracklet/cameras/LookAround.h"
#include "modules/Tracklet/cameras/ThirdPersonCamera.h"

using engine::Types;

namespace Tracklet {

TYPES {
  Types::Add<CameraController>("Tracklet.CameraController");
  Types::Add<CameraEventController>("Tracklet.CameraEventController");
  Types::Add<FirstPersonCamera>("Tracklet.FirstPersonCamera");
  Types::Add<ThirdPersonCamera>("Tracklet.ThirdPersonCamera");
  Types::Add<StationCamera>("Tracklet.StationCamera");
}

}  // namespace Tracklet
