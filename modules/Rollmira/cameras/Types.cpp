/*
 * Enters the camera manager into the engine's type registry.
 */
#include "engine/core/Type.h"
#include "modules/Rollmira/cameras/CameraManager.h"

using engine::Types;

namespace Rollmira {

TYPES { Types::Add<CameraManager>(); }

}  // namespace Rollmira
