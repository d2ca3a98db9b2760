#include "modules/Greenvat/character/CharacterAnimator.h"

#include <algorithm>
#include <map>
#include <utility>

#include "engine/core/Random.h"
#include "engine/scene/World.h"
#include "modules/Greenvat/figure/CharacterFigure.h"

using namespace engine;

namespace Greenvat {

static const int kRest = Animator::Hash("IdleNeutralLoop"),
                 kIdleLoop = Animator::Hash("TransitionToIdleLoop"), kMask = Animator::Hash("FullBodyBlend"),
                 kInterrupt = Animator::Hash("interrupt"), kSpit = Animator::Hash("EvolutionSpit"),
                 kFart = Animator::Hash("EvolutionFart"), kHello = Animator::Hash("Hello");

static int StateOf(ReactionEnum reaction) {
  static const std::map<ReactionEnum, int> kStates{
      {ReactionEnum::StationLike, Animator::Hash("StationLikeStart")},
      {ReactionEnum::StationDislike, Animator::Hash("StationDislikeStart")},
      {ReactionEnum::EvolutionBuildup, Animator::Hash("EvolutionBuildupStart")},
      {ReactionEnum::Eat, Animator::Hash("EatLoop")},
      {ReactionEnum::Taste, Animator::Hash("TasteLoop")},
      {ReactionEnum::JumpBuildup, Animator::Hash("JumpBuildup")},
      {ReactionEnum::Surprised, Animator::Hash("ReactionSurprised")},
      {ReactionEnum::Tap, Animator::Hash("Tap")},
      {ReactionEnum::LookRight, Animator::Hash("ReactionLookRight")},
      {ReactionEnum::LookLeft, Animator::Hash("ReactionLookLeft")},
      {ReactionEnum::Hate, Animator::Hash("ReactionHate")},
      {ReactionEnum::Puke, Animator::Hash("ReactionPuke")},
      {ReactionEnum::Yummy, Animator::Hash("ReactionYummy")},
      {ReactionEnum::IdleLoop, kIdleLoop}};
  const auto found = kStates.find(reaction);
  return found == kStates.end() ? 0 : found->second;
}

// --- What it has

// Plants that are set up one after the other jump and idle in different ways.
int CharacterAnimator::TakeVariation(const char* name, int& next) const {
  static constexpr std::array kSuffixes{"", "B", "C"};
  const int id = Animator::Hash(std::string(name) + kSuffixes[static_cast<size_t>(next)]);
  if (!_animator->HasState(id)) return Animator::Hash(name);
  next = (next + 1) % static_cast<int>(kSuffixes.size());
  return id;
}

void CharacterAnimator::Setup(const CharacterFigure& figure, const PlantHub& hub, int personality,
                              float speed) {
  static int _jumpID = 0, _idleID = 0;
  _animator = figure.AddAnimator(hub);
  if (!_animator) return;
  animatorMetadata = AnimatorMetadata(_animator->Controller()->Graph());
  _animatedTransformWeights = figure.AnimatedJoints(_animator->Controller()->Clips());
  _jumpAnimID = TakeVariation("Jump", _jumpID);
  _idleAnimID = TakeVariation("Idle", _idleID);
  _animator->SetFloat("personality", static_cast<float>(std::min(personality, 4)) / 4);
  _animator->SetSpeed(speed);
  _idleBreakerUntilHelloAsIdleBreaker = Random::Range(4, 8);
}

bool CharacterAnimator::IsLoopingIdle() const { return _animating && _animator->Current().Is(kRest); }
bool CharacterAnimator::IsIdling() const {
  return _animating &&
         (_animator->Current().Is(_idleAnimID) || _animator->Current().Is(kIdleLoop) || IsLoopingIdle());
}

// --- Requests

void CharacterAnimator::Play(ReactionEnum reaction) {
  reaction_ = reaction;
  switch (reaction) {
    case ReactionEnum::None:
      return;
    case ReactionEnum::SpawnSeed:
      return AnimateSeedSpawn();
    case ReactionEnum::Jump:
    case ReactionEnum::HelloJump:
      return QueueNextID(_jumpAnimID);
    case ReactionEnum::Idle:
      return QueueNextID(_idleAnimID);
    case ReactionEnum::Hello:
      return AnimateHello();
    default:
      QueueNextID(StateOf(reaction));
  }
}

void CharacterAnimator::AnimateSeedSpawn(bool fart) {
  QueueNextID(fart || Random::Value() <= 0.5f ? kFart : kSpit);
}

void CharacterAnimator::AnimateHello() {
  _idleBreakerUntilHelloAsIdleBreaker = Random::Range(4, 8);
  QueueNextID(kHello);
}

void CharacterAnimator::AnimateIdleBreaker() {
  if (--_idleBreakerUntilHelloAsIdleBreaker <= 0) return AnimateHello();
  QueueNextID(_idleAnimID);
}

void CharacterAnimator::FadeOut() {
  if (_animating) QueueNextID(kRest);
}

// What plays already goes on. A newer request takes the place of the one that waits.
void CharacterAnimator::QueueNextID(int id) {
  if (!_animator || !_animator->HasState(id)) return;
  if (_animating && _currentStateMetadata && _currentStateMetadata->animGroupID == id) return;
  if (!std::exchange(_doingFadeOut, id == kRest) && _doingFadeOut) {
    _doingFadeOutTime = 0;
    _animationWeightTransitionStart = _animationWeight;
  }
  const bool isInterruptible = _currentStateMetadata && _currentStateMetadata->hasInterruptTransition;
  if (!_animating || (!isInterruptible && !_nextAnimID)) return AnimateID(id);
  if (isInterruptible && (!_nextAnimID || id == kRest)) {
    _animator->SetTrigger(kInterrupt);
    _waitingForEndAnimation = true;
  }
  _nextAnimID = id;
}

// Rest is only come to by what a state leads to.
void CharacterAnimator::AnimateID(int id) {
  if (id == kRest) return;
  if (id == kIdleLoop) id = kRest;
  if (_animating) {
    _animator->CrossFade(id, _transitionDuration);
  } else {
    for (const TransformWeight& joint : _animatedTransformWeights) joint.ShowSpecies();
    _animator->Play(id, 0, 0);
  }
  _animator->SetEnabled(true);
  _animating = true;
  _crossFadeID = id;
  _currentStateMetadata = animatorMetadata.GetAnimatorStateMetadata(id);
}

void CharacterAnimator::StopAnimation() {
  _currentStateMetadata = nullptr;
  _nextAnimID = _crossFadeID = 0;
  _animating = _waitingForEndAnimation = _doingFadeOut = false;
  _animationWeight = 0;
  reaction_ = ReactionEnum::None;
  _animator->SetEnabled(false);
  onRest();
}

// --- Each frame, after the clips have written their pose

void CharacterAnimator::LateTick(float seconds) {
  if (!_animator) return;
  const float step = seconds / _transitionDuration;
  _prevAnimationWeight = _animationWeight;
  maskWeight_ = MoveTowards(maskWeight_, _maskType == CharacterMaskType::BodyOnly ? 1.0f : 0.0f, step);
  lift_ = 0;
  if (!_animating) return;
  _animator->SetFloat(kMask, maskWeight_);
  FollowStates(seconds, step);
  PoseJoints();
}

void CharacterAnimator::FollowStates(float seconds, float step) {
  _animationWeight = MoveTowards(_animationWeight, 1, step);
  const AnimatorStateInfo now = _animator->Current();
  const bool isGoing = _animator->InTransition();
  if (now.Is(_crossFadeID)) _crossFadeID = 0;
  const float remaining = now.length * Clamp01(1 - now.normalizedTime);
  const AnimatorStateMetadata* shown =
      animatorMetadata.GetAnimatorStateMetadata((isGoing ? _animator->Next() : now).nameHash);
  if (_nextAnimID) {
    if (_waitingForEndAnimation ? shown != _currentStateMetadata : remaining <= _transitionDuration) {
      _currentStateMetadata = shown;
      StartQueued();
    }
  } else if (remaining > 0 || now.loop || isGoing || _crossFadeID ||
             (_currentStateMetadata && _currentStateMetadata->hasAutoTransition)) {
    if (!_crossFadeID && shown != _currentStateMetadata) {
      _currentStateMetadata = shown;
      if (shown && shown->nameHash == kRest) onRest();
    }
  } else {
    return StopAnimation();
  }
  if (_doingFadeOut && (now.Is(kRest) || (isGoing && _animator->Next().Is(kRest)))) FadeToRest(seconds);
}

void CharacterAnimator::StartQueued() {
  _waitingForEndAnimation = false;
  AnimateID(std::exchange(_nextAnimID, 0));
}

void CharacterAnimator::FadeToRest(float seconds) {
  _animationWeight = _animationWeightTransitionStart * (1 - Clamp01(_doingFadeOutTime / _transitionDuration));
  _doingFadeOutTime += seconds;
}

// A leap takes all of it along; what stays is how the body crouches and stretches.
void CharacterAnimator::PoseJoints() {
  if (!_animator->IsActiveAndEnabled()) return;  // of who is hidden no clip has written a pose
  for (const TransformWeight& joint : _animatedTransformWeights) joint.Update(_animationWeight);
  if (_animatedTransformWeights.empty()) return;
  const TransformWeight& root = _animatedTransformWeights.front();
  const float up = std::max(0.0f, root.Offset().y);
  root.transform->SetLocalPosition(root.transform->LocalPosition() - Vector3(0, up, 0));
  lift_ = up * (1 - maskWeight_);  // not while it walks
}

}  // namespace Greenvat
