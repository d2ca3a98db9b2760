#include "engine/core/Type.h"
#include "modules/Periodo/lab/CongratulationsController.h"
#include "modules/Periodo/lab/LabCamera.h"
#include "modules/Periodo/lab/LabController.h"
#include "modules/Periodo/lab/LabIntro.h"
#include "modules/Periodo/lab/Props.h"
#include "modules/Periodo/lab/PulldownChart.h"

using engine::Types;

namespace Periodo {

TYPES {
  Types::Add<BlobCollider>("Periodo.BlobCollider");
  Types::Add<BodyGravityScale>("Periodo.BodyGravityScale");
  Types::Add<Clock>("Periodo.Clock");
  Types::Add<CongratulationsController>("Periodo.CongratulationsController");
  Types::Add<FPSMeter>("Periodo.FPSMeter");
  Types::Add<LabCamera>("Periodo.LabCamera");
  Types::Add<LabController>("Periodo.LabController");
  Types::Add<LabDrag>("Periodo.LabDrag");
  Types::Add<LabIntro>("Periodo.LabIntro");
  Types::Add<LabShelfCollider>("Periodo.LabShelfCollider");
  Types::Add<MemoryMeter>("Periodo.MemoryMeter");
  Types::Add<PulldownChart>("Periodo.PulldownChart");
  Types::Add<ScreenHandle>("Periodo.ScreenHandle");
  Types::Add<ToolButton>("Periodo.ToolButton");
}

}  // namespace Periodo
