/*
 * Registers the two components of MainCamera.h with the engine's types.
 */
#include "engine/core/Type.h"
#include "modules/Drivlo/cameras/MainCamera.h"

using engine::Types;

namespace Drivlo {

TYPES { Types::Add<QVMainCamera, QVLookAtParicleEffect>(); }

}  // namespace Drivlo
