#include "engine/core/Type.h"
#include "modules/Hushwick/people/VictimContainer.h"
#include "modules/Hushwick/people/VictimIntroAnimatorContainer.h"
#include "modules/Hushwick/people/VictimLightAnimatorContainer.h"
#include "modules/Hushwick/people/VictimMetaData.h"

using engine::Types;

namespace Hushwick {

TYPES {
  Types::Add<VictimMetaData>("Hushwick.VictimMetaData");
  Types::Add<VictimContainer>("Hushwick.VictimContainer");
  Types::Add<VictimLightAnimatorContainer>("Hushwick.VictimLightAnimatorContainer");
  Types::Add<VictimIntroAnimatorContainer>("Hushwick.VictimIntroAnimatorContainer");
}

}  // namespace Hushwick
