/*
 * Adds the camera components to engine::Types. LookAround is not among them, being abstract; its
 * two subclasses are.
 */
#include "engine/core/Type.h"
#include "modules/Tracklet/cameras/CameraController.h"
#include "modules/Tracklet/cameras/LookAround.h"
#include "modules/Tracklet/cameras/ThirdPersonCamera.h"

using engine::Types;

namespace Tracklet {

TYPES {
  Types::Add<CameraController, CameraEventController, FirstPersonCamera, ThirdPersonCamera, StationCamera>();
}

}  // namespace Tracklet
