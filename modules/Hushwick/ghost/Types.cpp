#include "engine/core/Type.h"
#include "modules/Hushwick/ghost/AnimationLists.h"
#include "modules/Hushwick/ghost/FoodContainer.h"
#include "modules/Hushwick/ghost/GaspoButtonContainer.h"
#include "modules/Hushwick/ghost/GhostContainer.h"
#include "modules/Hushwick/ghost/GhostIntroAnimatorContainer.h"
#include "modules/Hushwick/ghost/HotSpotContainer.h"
#include "modules/Hushwick/ghost/ZoomOnGaspoCamera.h"

using engine::Types;

namespace Hushwick {

TYPES {
  Types::Add<GhostAnimations>("Hushwick.GhostAnimations");
  Types::Add<AnimationListObject>("Hushwick.AnimationListObject");
  Types::Add<AnimationReferenceObject>("Hushwick.AnimationReferenceObject");
  Types::Add<GhostContainer>("Hushwick.GhostContainer");
  Types::Add<ZoomOnGaspoCamera>("Hushwick.ZoomOnGaspoCamera");
  Types::Add<HotSpotContainer>("Hushwick.HotSpotContainer");
  Types::Add<FoodContainer>("Hushwick.FoodContainer");
  Types::Add<GaspoButtonContainer>("Hushwick.GaspoButtonContainer");
  Types::Add<GhostIntroAnimatorContainer>("Hushwick.GhostIntroAnimatorContainer");
  Types::Add<HeartBeatContainer>("Hushwick.HeartBeatContainer");
}

}  // namespace Hushwick
