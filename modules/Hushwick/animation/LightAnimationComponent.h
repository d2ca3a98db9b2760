#pragma once
// What the actors' animation players share: the animator below the actor's "Animator", and those of its light
// and face.
#include <string>

#include "modules/Hushwick/animation/MatchingMeshAnimator.h"
#include "modules/Hushwick/game/Container.h"

namespace Hushwick {

class LightAnimationComponent : public LightComponentBase {
 public:
  using Animation = engine::Ref<MirelEngine::MeshAnimationAsset>;
  explicit LightAnimationComponent(engine::SceneObject* transform);
  virtual void Animate(int frame) = 0;

  void SetLoop(bool loop);
  // None: the one that belongs to the main animation.
  void SetMatchingAnimation(const Animation& anim_Light, const Animation& anim_Face);
  void PlayMatchingAnimation(bool loop, const Animation& anim_Light, const Animation& anim_Face,
                             float speedMultiplier, int frame);
  void SetSpeedMultiplier(float value) { speedMultiplier = value; }
  bool HasAnimationToPlay() const { return animationToPlay.Alive(); }
  float AnimationToPlayDuration() const;  // at its speed; -1 without one
  std::string AnimationToPlayName() const { return animationToPlay ? animationToPlay->Name() : ""; }
  engine::SceneObject* GetMatchingLightAnimatorTransform() const;  // or null
  void Stop();

  engine::Ref<MeshAnimator> myMeshAnimator;

 protected:
  Animation animationToPlay;
  engine::Ref<MatchingMeshAnimator> matchingAnimatorLight, matchingAnimatorFace;
  float speedMultiplier = 1;

 private:
  engine::Ref<MatchingMeshAnimator> FindOverlay(const char* child) const;
};

}  // namespace Hushwick
