/*
 * Registers the cameras' components with the engine's type list: the controllers for overview,
 * ground and screenshots, the globe's rotation, the fade and the sky. It runs no camera logic
 * itself.
 */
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
  Types::Add<CullableCamera, CameraFade, CameraController, CameraRotation, OverViewCameraController,
             ZoomViewCameraController, ScreenShotCameraController, SkyboxRender>();
}

}  // namespace Wildmere
