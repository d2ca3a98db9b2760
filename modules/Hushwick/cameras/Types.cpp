/*
 * Adds the camera containers, the light camera, the two placing components and the close-up camera
 * to the engine's type registry in one call.
 */
#include "engine/core/Type.h"
#include "modules/Hushwick/cameras/Cameras.h"
#include "modules/Hushwick/cameras/EdgePosition.h"
#include "modules/Hushwick/cameras/ZoomOnGaspoCamera.h"

using engine::Types;

namespace Hushwick {

TYPES {
  Types::Add<AtticCameraContainer, CameraContainer, RoomCameraContainer, TempCameraContainer, LightCamera,
             CStretchPosition, EdgePosition, ZoomOnGaspoCamera>();
}

}  // namespace Hushwick
