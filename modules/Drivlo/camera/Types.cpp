/*
 * Adds the camera and QVLookAtParicleEffect to the engine's Types.
 */
#include "engine/core/Type.h"
#include "modules/Drivlo/camera/MainCamera.h"

using engine::Types;

namespace Drivlo {

TYPES { Types::Add<QVMainCamera, QVLookAtParicleEffect>(); }

}  // namespace Drivlo
