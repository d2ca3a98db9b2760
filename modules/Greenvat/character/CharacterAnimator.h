#pragma once
// Plays a plant's clips on top of what its body does by itself: one state after the other, with one request
// that waits. A clip fades in when it begins, and out when the plant comes back to its rest.
#include <vector>

#include "engine/animation/Animator.h"
#include "engine/core/Event.h"
#include "modules/Greenvat/character/AnimatorMetadata.h"
#include "modules/Greenvat/character/Reaction.h"
#include "modules/Greenvat/figure/TransformWeight.h"

namespace Greenvat {

class CharacterFigure;
class PlantHub;

// What a clip may drive: the whole plant, or its body only while its legs go on walking.
enum class CharacterMaskType { None, BodyOnly };

class CharacterAnimator {
 public:
  void Setup(const CharacterFigure& figure, const PlantHub& hub, int personality, float speed);
  void SetTransitionDuration(float seconds) { transitionDuration_ = seconds; }
  void LateTick(float seconds);

  void Play(ReactionEnum reaction);
  void AnimateSeedSpawn(bool fart = false);
  static inline bool alwaysFart = false, alwaysSpit = false;  // for developers: which way seeds come
  void AnimateIdleBreaker();                                  // every few times it is a greeting
  void AnimateHello();
  void FadeOut();
  void SetMaskType(CharacterMaskType type) { maskType_ = type; }
  CharacterMaskType GetMaskType() const { return maskType_; }

  bool IsPlaying() const { return animating_; }
  bool IsPlaying(ReactionEnum reaction) const { return animating_ && reaction_ == reaction; }
  bool IsLoopingIdle() const;
  bool IsIdling() const;
  bool IsCrossFading() const { return crossFadeID_ != 0; }
  float AnimationWeight() const { return animationWeight_; }
  float Lift() const { return lift_; }  // how far a clip has taken it off the ground, in its own units
  engine::Delegate<void()> onRest;

 private:
  void QueueNextID(int id);
  void AnimateID(int id);
  void StopAnimation();
  void FollowStates(float seconds, float step);
  void StartQueued();
  void FadeToRest(float seconds);
  void PoseJoints();
  int TakeVariation(const char* name, int& next) const;

  engine::Ref<engine::Animator> animator_;
  AnimatorMetadata animatorMetadata_;
  std::vector<TransformWeight> animatedTransformWeights_;
  float transitionDuration_ = 0.3f, prevAnimationWeight_ = 0, animationWeight_ = 0,
        animationWeightTransitionStart_ = 0, doingFadeOutTime_ = 0, maskWeight_ = 0, lift_ = 0;
  int crossFadeID_ = 0, nextAnimID_ = 0, jumpAnimID_ = 0, idleAnimID_ = 0,
      idleBreakerUntilHelloAsIdleBreaker_ = 1;
  bool animating_ = false, waitingForEndAnimation_ = false, doingFadeOut_ = false;
  const AnimatorStateMetadata* currentStateMetadata_ = nullptr;
  CharacterMaskType maskType_ = CharacterMaskType::None;
  ReactionEnum reaction_ = ReactionEnum::None;
};

}  // namespace Greenvat
