/*
 * Registers the components of the cameras, with the fade and the skybox, in the engine's type
 * list. It is one variadic call inside TYPES, so a further component is one more name in its
 * argument list.
 */
#include "engine/core/Type.h"
#include "modules/Wildmere/cameras/CameraController.h"
#include "modules/Wildmere/cameras/CameraRotation.h"
#include "modules/Wildmere/cameras/OverViewCameraController.h"
#include "modules/Wildmere/cameras/ScreenShotCameraController.h"
#include "modules/Wildmere/cameras/SkyboxRender.h"
#include "modules/Wildmere/cameras/ZoomViewCameraController.h"

using engine::Types;

namespace Wildmere {

TYPES {
  Types::Add<CullableCamera, CameraFade, CameraController, CameraRotation, OverViewCameraController,
             ZoomViewCameraController, ScreenShotCameraController, SkyboxRender>();
}

}  // namespace Wildmere
