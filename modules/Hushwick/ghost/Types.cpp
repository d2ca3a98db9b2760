/*
 * Hands the types of this folder to the engine's Types in a single call; HeartBeatContainer comes
 * in through one of the other headers, since none bears its name.
 */
#include "engine/core/Type.h"
#include "modules/Hushwick/ghost/AnimationLists.h"
#include "modules/Hushwick/ghost/FoodContainer.h"
#include "modules/Hushwick/ghost/GhostContainer.h"
#include "modules/Hushwick/ghost/GhostIntroAnimatorContainer.h"
#include "modules/Hushwick/ghost/HotSpotContainer.h"

using engine::Types;

namespace Hushwick {

TYPES {
  Types::Add<GhostAnimations, AnimationListObject, AnimationReferenceObject, GhostContainer, HotSpotContainer,
             FoodContainer, GhostIntroAnimatorContainer, HeartBeatContainer>();
}

}  // namespace Hushwick
