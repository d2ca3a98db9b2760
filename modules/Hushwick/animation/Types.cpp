#include "engine/core/Type.h"
#include "modules/Hushwick/animation/MatchingMeshAnimator.h"
#include "modules/Hushwick/animation/MeshAnimationAsset.h"
#include "modules/Hushwick/animation/MeshAnimator.h"
#include "modules/Hushwick/animation/MirelEvents.h"
#include "modules/Hushwick/animation/PuppetAnimation.h"
#include "modules/Hushwick/animation/ShadowHandler.h"

using engine::Types;

namespace Hushwick {

TYPES {
  Types::Add<MeshAnimationAsset>("Hushwick.MeshAnimationAsset");
  Types::Add<MeshAnimator>("Hushwick.MeshAnimator");
  Types::Add<MatchingMeshAnimator>("Hushwick.MatchingMeshAnimator");
  Types::Add<MirelEvents>("Hushwick.MirelEvents");
  Types::Add<PlaySoundAnimEvent>("Hushwick.PlaySoundAnimEvent");
  Types::Add<PuppetAnimation>("Hushwick.PuppetAnimation");
  Types::Add<ShadowHandler>("Hushwick.ShadowHandler");
}

}  // namespace Hushwick
