#include "engine/core/Type.h"
#include "modules/Greenvat/lab/LabController.h"

using engine::Types;

namespace Greenvat {

TYPES {
  Types::Add<LabController>("Greenvat.LabController");
  Types::Add<ChartOpener>("Greenvat.ChartOpener");
  Types::Add<LabWorkStation>("Greenvat.LabWorkStation");
  Types::Add<LabCamera>("Greenvat.LabCamera");
  Types::Add<LabCameraController>("Greenvat.LabCameraController");
}

}  // namespace Greenvat
