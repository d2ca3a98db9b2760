#include "engine/core/Type.h"
#include "modules/Periodo/lab/LabController.h"
#include "modules/Periodo/lab/Props.h"
#include "modules/Periodo/lab/TitleController.h"

using engine::Types;

namespace Periodo {

TYPES {
  Types::Add<Clock>("Periodo.Clock");
  Types::Add<FPSMeter>("Periodo.FPSMeter");
  Types::Add<LabController>("Periodo.LabController");
  Types::Add<MemoryMeter>("Periodo.MemoryMeter");
  Types::Add<TitleController>("Periodo.TitleController");
}

}  // namespace Periodo
