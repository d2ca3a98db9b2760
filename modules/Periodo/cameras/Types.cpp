/*
 * Hands this folder's camera and drag types to the engine's type registry in one call.
 */
#include "engine/core/Type.h"
#include "modules/Periodo/cameras/LabCamera.h"
#include "modules/Periodo/cameras/PeriodicTableCamera.h"

using engine::Types;

namespace Periodo {

TYPES {
  Types::Add<LabCamera, LabDrag, BlobCamera, PTBlobMagnet, PeriodicTableCamera, PeriodicTableController>();
}

}  // namespace Periodo
