#include "engine/core/Type.h"
#include "modules/Wildmere/light/Ambience.h"
#include "modules/Wildmere/light/Light.h"

using engine::Types;

namespace Wildmere {

TYPES {
  Types::Add<LightSet>("Wildmere.LightSet");
  Types::Add<Light>("Wildmere.Light");
  Types::Add<ShadowFilter>("Wildmere.ShadowFilter");
  Types::Add<LightController>("Wildmere.LightController");
  Types::Add<Ambience>("Wildmere.Ambience");
}

}  // namespace Wildmere
