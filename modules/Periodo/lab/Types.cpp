/*
 * Adds the lab's components to the engine's types in one TYPES block; a component must have its
 * header included above before it can be listed there.
 */
#include "engine/core/Type.h"
#include "modules/Periodo/lab/CongratulationsController.h"
#include "modules/Periodo/lab/LabController.h"
#include "modules/Periodo/lab/LabIntro.h"
#include "modules/Periodo/lab/Props.h"
#include "modules/Periodo/lab/PulldownChart.h"

using engine::Types;

namespace Periodo {

TYPES {
  Types::Add<BlobCollider, BodyGravityScale, Clock, CongratulationsController, FPSMeter, LabController,
             LabIntro, LabShelfCollider, MemoryMeter, PulldownChart, ScreenHandle, ToolButton>();
}

}  // namespace Periodo
