#include "engine/core/Type.h"
#include "modules/Wildmere/camera/CameraController.h"
#include "modules/Wildmere/camera/CameraRotation.h"
#include "modules/Wildmere/camera/OverViewCameraController.h"
#include "modules/Wildmere/camera/ScreenShotCameraController.h"
#include "modules/Wildmere/camera/SkyboxRender.h"
#include "modules/Wildmere/camera/ZoomViewCameraController.h"

using engine::Types;

namespace Wildmere {

TYPES {
  Types::Add<CullableCamera>("Wildmere.CullableCamera");
  Types::Add<CameraFade>("Wildmere.CameraFade");
  Types::Add<CameraController>("Wildmere.CameraController");
  Types::Add<CameraRotation>("Wildmere.CameraRotation");
  Types::Add<OverViewCameraController>("Wildmere.OverViewCameraController");
  Types::Add<ZoomViewCameraController>("Wildmere.ZoomViewCameraController");
  Types::Add<ScreenShotCameraController>("Wildmere.ScreenShotCameraController");
  Types::Add<SkyboxRender>("Wildmere.SkyboxRender");
}

}  // namespace Wildmere
