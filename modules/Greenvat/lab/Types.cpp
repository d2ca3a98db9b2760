#include "engine/core/Type.h"
#include "modules/Greenvat/lab/LabController.h"

using engine::Types;

namespace Greenvat {

TYPES { Types::Add<LabController, ChartOpener, LabWorkStation, LabCamera, LabCameraController>(); }

}  // namespace Greenvat
