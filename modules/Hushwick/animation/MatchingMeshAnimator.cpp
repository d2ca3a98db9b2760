/*
 * Keeps a second flip-book in step with a main one by deriving its name from the main animation's
 * name and a suffix. LoadAnimation turns the name into an asset or nothing, and the set and play
 * methods hand the result to the MeshAnimator on the same object. For a light it also remembers
 * the material's starting intensity, so that it can be dimmed later.
 */
#include "modules/Hushwick/animation/MatchingMeshAnimator.h"

#include "engine/core/Log.h"
#include "engine/render/Renderer.h"
#include "modules/Hushwick/animation/MeshAssetLoader.h"

using namespace engine;

namespace Hushwick {

void MatchingMeshAnimator::Fields(FieldVisitor& f) {
  f("animationNameEnd", animationNameEnd);
  f("animationFolder", animationFolder_);
}

void MatchingMeshAnimator::OnCreate() {
  Ref<Renderer> renderer = Get<Renderer>();
  // Read once as the base for SetMaterialMultiplier. The suffix must already be "_Light" here; if
  // it is set later, the base stays 0.
  if (animationNameEnd == "_Light" && renderer && renderer->SharedMaterial())
    intensity_ = renderer->OwnMaterial().GetFloat("_Intensity");
}

void MatchingMeshAnimator::OnEnable() {
  myMeshanimator = Get<MeshAnimator>();
  if (!myMeshanimator) Log::Error("myMeshanimator can not be null!", this);
}

// The companion of "Idle_LowMem" is "Idle_Face_LowMem".
MatchingMeshAnimator::Animation MatchingMeshAnimator::LoadAnimation(const std::string& animationName) const {
  static const std::string kLowMemory = "_LowMem";
  std::string name = animationName;
  bool lowMemory = false;
  // The marker is cut out wherever it stands and put back behind the suffix, as the companion's
  // name ends with it.
  for (size_t at; (at = name.find(kLowMemory)) != std::string::npos; lowMemory = true)
    name.erase(at, kLowMemory.size());
  name += animationNameEnd + (lowMemory ? kLowMemory : "");
  // Asked first, because the loader passes even unknown names on to be loaded. The light copy may
  // be missing: "Idle_Face_LowMem" then falls back to "Idle_Face".
  return MeshAssetLoader::AnimationExists(name) ? MeshAssetLoader::LoadAnimationAsset(name) : nullptr;
}

// An overlay may be played before it was ever enabled.
MeshAnimator& MatchingMeshAnimator::Animator() {
  if (!myMeshanimator) myMeshanimator = Get<MeshAnimator>();
  return *myMeshanimator;
}

void MatchingMeshAnimator::SetMatchingAnimation(const Animation& animationToPlay) {
  MeshAnimator& animator = Animator();
  // Set before the stop below, so that frame 0 is that of the new animation.
  animator.Animation = animationToPlay;
  if (animationToPlay) animator.SetLoop(0);
  animator.Stop(0);
}

void MatchingMeshAnimator::PlayMatchingAnimation(const Animation& animationToPlay, bool loop, int frame,
                                                 float speedMultiplier) {
  MeshAnimator& animator = Animator();
  // A running animator would take only a new speed and direction from Play, so it is stopped
  // before the animation is exchanged.
  animator.Stop(0);
  animator.Animation = animationToPlay;
  if (animationToPlay) SetLoop(loop);
  // Puts the animator on the starting frame, since Play goes on from the current one. With no
  // animation it stays stopped.
  animator.Stop(frame);
  if (animationToPlay) animator.Play(speedMultiplier);
}

void MatchingMeshAnimator::SetLoop(bool loop) { Animator().SetLoop(loop ? -1 : 0); }
void MatchingMeshAnimator::SetSpeedMultiplier(float speed) { Animator().SetSpeedMultiplier(speed); }

void MatchingMeshAnimator::SetMaterialMultiplier(float mult) {
  Ref<Renderer> renderer = Get<Renderer>();
  // Scales the remembered base, not the current value, so calls don't add up: with a base of 2, a
  // multiplier of 0.5 gives 1 however often it is set.
  if (animationNameEnd == "_Light" && renderer && renderer->SharedMaterial())
    renderer->OwnMaterial().SetFloat("_Intensity", intensity_ * mult);
}

}  // namespace Hushwick
