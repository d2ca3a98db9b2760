#include "engine/core/Type.h"
#include "modules/Wildmere/light/Ambience.h"
#include "modules/Wildmere/light/LightController.h"

using engine::Types;

namespace Wildmere {

TYPES {
  Types::Add<LightSet>("Wildmere.LightSet");
  Types::Add<LightController>("Wildmere.LightController");
  Types::Add<Ambience>("Wildmere.Ambience");
}

}  // namespace Wildmere
