/*
 * Adds the listed animation classes to the engine's type registry in a single call, which passes
 * only the classes and no names for them.
 */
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
  Types::Add<MeshAnimationAsset, MeshAnimator, MatchingMeshAnimator, MirelEvents, PlaySoundAnimEvent,
             PuppetAnimation, ShadowHandler>();
}

}  // namespace Hushwick
