/*
 * Adds the victim's data, his container and his light and intro animator containers to the
 * engine's types in one Types::Add call.
 */
#include "engine/core/Type.h"
#include "modules/Hushwick/people/VictimContainer.h"
#include "modules/Hushwick/people/VictimIntroAnimatorContainer.h"
#include "modules/Hushwick/people/VictimLightAnimatorContainer.h"
#include "modules/Hushwick/people/VictimMetaData.h"

using engine::Types;

namespace Hushwick {

TYPES {
  Types::Add<VictimMetaData, VictimContainer, VictimLightAnimatorContainer, VictimIntroAnimatorContainer>();
}

}  // namespace Hushwick
