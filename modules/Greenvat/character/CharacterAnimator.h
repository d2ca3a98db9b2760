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
  void SetTransitionDuration(float seconds) { _transitionDuration = seconds; }
  void LateTick(float seconds);

  void Play(ReactionEnum reaction);
  void AnimateSeedSpawn(bool fart = false);
  void AnimateIdleBreaker();  // every few times it is a greeting
  void AnimateHello();
  void FadeOut();
  void SetMaskType(CharacterMaskType type) { _maskType = type; }
  CharacterMaskType GetMaskType() const { return _maskType; }

  bool IsPlaying() const { return _animating; }
  bool IsPlaying(ReactionEnum reaction) const { return _animating && reaction_ == reaction; }
  bool IsLoopingIdle() const;
  bool IsIdling() const;
  bool IsCrossFading() const { return _crossFadeID != 0; }
  float AnimationWeight() const { return _animationWeight; }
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

  engine::Ref<engine::Animator> _animator;
  AnimatorMetadata animatorMetadata;
  std::vector<TransformWeight> _animatedTransformWeights;
  float _transitionDuration = 0.3f, _prevAnimationWeight = 0, _animationWeight = 0,
        _animationWeightTransitionStart = 0, _doingFadeOutTime = 0, maskWeight_ = 0, lift_ = 0;
  int _crossFadeID = 0, _nextAnimID = 0, _jumpAnimID = 0, _idleAnimID = 0,
      _idleBreakerUntilHelloAsIdleBreaker = 1;
  bool _animating = false, _waitingForEndAnimation = false, _doingFadeOut = false;
  const AnimatorStateMetadata* _currentStateMetadata = nullptr;
  CharacterMaskType _maskType = CharacterMaskType::None;
  ReactionEnum reaction_ = ReactionEnum::None;
};

}  // namespace Greenvat
