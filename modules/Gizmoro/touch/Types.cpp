#include "engine/core/Type.h"
#include "modules/Gizmoro/touch/CameraController.h"
#include "modules/Gizmoro/touch/TouchController.h"

using engine::Types;

namespace Gizmoro {

TYPES {
  Types::Add<TouchController>("Gizmoro.TouchController");
  Types::Add<ToolController>("Gizmoro.ToolController");
  Types::Add<CameraController>("Gizmoro.CameraController");
  Types::Add<CameraOffsetCalculator>("Gizmoro.CameraOffsetCalculator");
  Types::Add<MoveToTargetPosition>("Gizmoro.MoveToTargetPosition");
}

}  // namespace Gizmoro
