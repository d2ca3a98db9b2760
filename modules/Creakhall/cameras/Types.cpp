/*
 * Registers two camera types with the engine's type list.
 */
#include "engine/core/Type.h"
#include "modules/Creakhall/cameras/CameraController.h"

using engine::Types;

namespace Creakhall {

TYPES { Types::Add<CameraController, CameraTargetController>(); }

}  // namespace Creakhall
