/*
 * Registers the animation assets and components under fixed names. The names are written out as
 * strings, so renaming a class in C++ doesn't change the name it is registered under.
 */
#include "modules/Hushwick/animation/AddAnimationTypes.h"

#include "modules/Hushwick/animation/MatchingMeshAnimator.h"
#include "modules/Hushwick/animation/MirelEvents.h"
#include "modules/Hushwick/animation/ShadowHandler.h"
#include "modules/Hushwick/animation/puppet/PuppetAnimation.h"

using engine::Types;

void Hushwick::AddAnimationTypes() {
  // The framework has a MeshAnimationAsset and a MeshAnimator too; the prefix tells the module's
  // own apart from them.
  Types::Add<MeshAnimationAsset>("Hushwick.MeshAnimationAsset");
  Types::Add<Puppet>("Hushwick.Puppet");
  Types::Add<PuppetMotion>("Hushwick.PuppetMotion");
  Types::Add<PuppetAnimation>("Hushwick.PuppetAnimation");
  Types::Add<MeshAnimator>("Hushwick.MeshAnimator");
  Types::Add<MatchingMeshAnimator>("Hushwick.MatchingMeshAnimator");
  Types::Add<MirelEvents>("Hushwick.MirelEvents");
  Types::Add<PlaySoundAnimEvent>("Hushwick.PlaySoundAnimEvent");
  Types::Add<ShadowHandler>("Hushwick.ShadowHandler");
}
