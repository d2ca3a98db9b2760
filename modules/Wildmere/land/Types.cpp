#include "engine/core/Type.h"
#include "modules/Wildmere/land/NatureController.h"
#include "modules/Wildmere/land/NatureSegment.h"

using engine::Types;

namespace Wildmere {

TYPES {
  Types::Add<NatureController>("Wildmere.NatureController");
  Types::Add<NatureSegment>("Wildmere.NatureSegment");
}

}  // namespace Wildmere
