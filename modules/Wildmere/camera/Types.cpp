#include "engine/core/Type.h"
#include "modules/Wildmere/camera/CameraController.h"
#include "modules/Wildmere/camera/CameraRotation.h"
#include "modules/Wildmere/camera/OverViewCameraController.h"
#include "modules/Wildmere/camera/ZoomViewCameraController.h"

using engine::Types;

namespace Wildmere {

TYPES {
  Types::Add<CameraController>("Wildmere.CameraController");
  Types::Add<OverViewCameraController>("Wildmere.OverViewCameraController");
  Types::Add<ZoomViewCameraController>("Wildmere.ZoomViewCameraController");
  Types::Add<CameraRotation>("Wildmere.CameraRotation");
}

}  // namespace Wildmere
