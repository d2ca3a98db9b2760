/*
 * Adds the three camera components to the engine's types together.
 */
#include "engine/core/Type.h"
#include "modules/Gizmoro/cameras/CameraController.h"

using engine::Types;

namespace Gizmoro {

TYPES { Types::Add<CameraController, CameraOffsetCalculator, MoveToTargetPosition>(); }

}  // namespace Gizmoro
