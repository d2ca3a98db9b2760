/*
 * Turns reactions into state ids and sends them through QueueNextID, which starts a clip at once
 * or parks its id in nextAnimID_. LateTick then follows the animator each frame: it starts what is
 * parked, notices when the plant rests or a clip has run out, and blends the joints by
 * animationWeight_. Setup has to come first, since requests and ticks do nothing without an
 * animator. currentStateMetadata_ ties both halves together: requests read from it whether they
 * may cut in, and the tick keeps it in line with what is shown.
 */
#include "modules/Greenvat/character/CharacterAnimator.h"

#include <algorithm>
#include <map>
#include <utility>

#include "engine/core/Random.h"
#include "engine/scene/World.h"
#include "modules/Greenvat/figure/CharacterFigure.h"

using namespace engine;

namespace Greenvat {

// kRest as a request means fading out, and AnimateID does not play it. Whoever wants the rest
// state itself to play asks for kIdleLoop, which AnimateID swaps for kRest.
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
  // 0 stands for no state, as it does in nextAnimID_ and crossFadeID_.
  const auto found = kStates.find(reaction);
  return found == kStates.end() ? 0 : found->second;
}

// --- What it has

// Plants that are set up one after the other jump and idle in different ways.
int CharacterAnimator::TakeVariation(const char* name, int& next) const {
  static constexpr std::array kSuffixes{"", "B", "C"};
  // With next at 0, 1 and 2 this asks for Jump, JumpB and JumpC. If the animator lacks that state
  // the plain name is taken and next stays, so the following plant tries the same suffix.
  const int id = Animator::Hash(std::string(name) + kSuffixes[static_cast<size_t>(next)]);
  if (!animator_->HasState(id)) return Animator::Hash(name);
  next = (next + 1) % static_cast<int>(kSuffixes.size());
  return id;
}

void CharacterAnimator::Setup(const CharacterFigure& figure, const PlantHub& hub, int personality,
                              float speed) {
  static int jumpID_ = 0, idleID_ = 0;
  animator_ = figure.AddAnimator(hub);
  if (!animator_) return;
  animatorMetadata_ = AnimatorMetadata(animator_->Controller()->Graph());
  animatedTransformWeights_ = figure.AnimatedJoints(animator_->Controller()->Clips());
  jumpAnimID_ = TakeVariation("Jump", jumpID_);
  idleAnimID_ = TakeVariation("Idle", idleID_);
  // Personality 2 gives 0.5; 4 and everything above it give 1.
  animator_->SetFloat("personality", static_cast<float>(std::min(personality, 4)) / 4);
  animator_->SetSpeed(speed);
  idleBreakerUntilHelloAsIdleBreaker_ = Random::Range(4, 8);
}

// animating_ is asked first because it only becomes true once there is an animator; before that
// animator_ may be null.
bool CharacterAnimator::IsLoopingIdle() const { return animating_ && animator_->Current().Is(kRest); }
bool CharacterAnimator::IsIdling() const {
  return animating_ &&
         (animator_->Current().Is(idleAnimID_) || animator_->Current().Is(kIdleLoop) || IsLoopingIdle());
}

// --- Requests

void CharacterAnimator::Play(ReactionEnum reaction) {
  // Kept from the moment of the request, so IsPlaying(reaction) can be true while an older clip
  // still runs and this one waits.
  reaction_ = reaction;
  switch (reaction) {
    case ReactionEnum::None:
      return;
    case ReactionEnum::SpawnSeed:
      return AnimateSeedSpawn();
    case ReactionEnum::Jump:
    case ReactionEnum::HelloJump:
      return QueueNextID(jumpAnimID_);
    case ReactionEnum::Idle:
      return QueueNextID(idleAnimID_);
    case ReactionEnum::Hello:
      return AnimateHello();
    default:
      QueueNextID(StateOf(reaction));
  }
}

void CharacterAnimator::AnimateSeedSpawn(bool fart) {
  // Both ways of asking for kFart win over alwaysSpit; without any of them chance decides, about
  // half and half.
  if (fart || alwaysFart) return QueueNextID(kFart);
  QueueNextID(!alwaysSpit && Random::Value() <= 0.5f ? kFart : kSpit);
}

void CharacterAnimator::AnimateHello() {
  idleBreakerUntilHelloAsIdleBreaker_ = Random::Range(4, 8);
  QueueNextID(kHello);
}

void CharacterAnimator::AnimateIdleBreaker() {
  // Counting from 4, three calls idle and the fourth greets. AnimateHello draws a new count, so a
  // greeting asked for elsewhere also puts off the next one here.
  if (--idleBreakerUntilHelloAsIdleBreaker_ <= 0) return AnimateHello();
  QueueNextID(idleAnimID_);
}

void CharacterAnimator::FadeOut() {
  if (animating_) QueueNextID(kRest);
}

// What plays already goes on. A newer request takes the place of the one that waits.
void CharacterAnimator::QueueNextID(int id) {
  if (!animator_ || !animator_->HasState(id)) return;
  // While the loop or end of a group is on, asking for its start again is dropped; otherwise the
  // whole reaction would begin anew.
  if (animating_ && currentStateMetadata_ && currentStateMetadata_->animGroupID == id) return;
  // The exchange stores the new wish and gives back the old one, so the block runs only when a
  // fade out begins. Asking for rest twice does not restart the fade, and any other id calls it
  // off.
  if (!std::exchange(doingFadeOut_, id == kRest) && doingFadeOut_) {
    doingFadeOutTime_ = 0;
    animationWeightTransitionStart_ = animationWeight_;
  }
  const bool isInterruptible = currentStateMetadata_ && currentStateMetadata_->hasInterruptTransition;
  // A state without an interrupt transition is cross-faded away at once. For kRest AnimateID does
  // nothing, so the plant then waits until the state leads to rest by itself.
  if (!animating_ || (!isInterruptible && !nextAnimID_)) return AnimateID(id);
  // The first request that waits sets the trigger. A later one only replaces the id, as the
  // animator has already been told to leave; rest sets it again.
  if (isInterruptible && (!nextAnimID_ || id == kRest)) {
    animator_->SetTrigger(kInterrupt);
    waitingForEndAnimation_ = true;
  }
  nextAnimID_ = id;
}

// Rest is only come to by what a state leads to.
void CharacterAnimator::AnimateID(int id) {
  if (id == kRest) return;
  if (id == kIdleLoop) id = kRest;
  if (animating_) {
    animator_->CrossFade(id, transitionDuration_);
  } else {
    // From a stop there is no clip to fade from. The state is played outright, and
    // animationWeight_, left at 0 by StopAnimation, blends it in.
    for (const TransformWeight& joint : animatedTransformWeights_) joint.ShowSpecies();
    animator_->Play(id, 0, 0);
  }
  animator_->SetEnabled(true);
  animating_ = true;
  // Stays set until the animator reports this state as the current one, so that FollowStates does
  // not take the old state, still shown, for a change.
  crossFadeID_ = id;
  currentStateMetadata_ = animatorMetadata_.GetAnimatorStateMetadata(id);
}

void CharacterAnimator::StopAnimation() {
  currentStateMetadata_ = nullptr;
  nextAnimID_ = crossFadeID_ = 0;
  animating_ = waitingForEndAnimation_ = doingFadeOut_ = false;
  animationWeight_ = 0;
  reaction_ = ReactionEnum::None;
  animator_->SetEnabled(false);
  // Comes last, so that a handler can start a new clip without the resets above wiping it out.
  onRest();
}

// --- Each frame, after the clips have written their pose

void CharacterAnimator::LateTick(float seconds) {
  if (!animator_) return;
  // The share of a full blend that fits into this frame: 0.03 s of 0.3 s is 0.1. The duration has
  // to be above 0.
  const float step = seconds / transitionDuration_;
  prevAnimationWeight_ = animationWeight_;
  maskWeight_ = MoveTowards(maskWeight_, maskType_ == CharacterMaskType::BodyOnly ? 1.0f : 0.0f, step);
  // Cleared before the early return, so a plant whose clip has stopped does not keep hovering.
  lift_ = 0;
  if (!animating_) return;
  animator_->SetFloat(kMask, maskWeight_);
  FollowStates(seconds, step);
  PoseJoints();
}

void CharacterAnimator::FollowStates(float seconds, float step) {
  animationWeight_ = MoveTowards(animationWeight_, 1, step);
  const AnimatorStateInfo now = animator_->Current();
  const bool isGoing = animator_->InTransition();
  if (now.Is(crossFadeID_)) crossFadeID_ = 0;
  // A clip of 2 s at 0.9 has 0.2 s left. Past its end this is 0, for a loop too, which is why loop
  // is asked separately below.
  const float remaining = now.length * Clamp01(1 - now.normalizedTime);
  const AnimatorStateMetadata* shown =
      animatorMetadata_.GetAnimatorStateMetadata((isGoing ? animator_->Next() : now).nameHash);
  if (nextAnimID_) {
    if (waitingForEndAnimation_ ? shown != currentStateMetadata_ : remaining <= transitionDuration_) {
      // AnimateID overwrites this, except for rest, which it turns down; then the state just
      // entered has to be on record already.
      currentStateMetadata_ = shown;
      StartQueued();
    }
  } else if (remaining > 0 || now.loop || isGoing || crossFadeID_ ||
             (currentStateMetadata_ && currentStateMetadata_->hasAutoTransition)) {
    if (!crossFadeID_ && shown != currentStateMetadata_) {
      currentStateMetadata_ = shown;
      if (shown && shown->nameHash == kRest) onRest();
    }
  } else {
    // Nothing is left to wait for: the clip is over, does not loop and leads nowhere. Returning
    // here keeps FadeToRest from touching the weight that was just reset.
    return StopAnimation();
  }
  // The fade starts only when rest is reached or being entered, and then overrides the rise at the
  // top.
  if (doingFadeOut_ && (now.Is(kRest) || (isGoing && animator_->Next().Is(kRest)))) FadeToRest(seconds);
}

void CharacterAnimator::StartQueued() {
  waitingForEndAnimation_ = false;
  AnimateID(std::exchange(nextAnimID_, 0));
}

void CharacterAnimator::FadeToRest(float seconds) {
  // From a starting weight of 0.8, 0.15 s into a fade of 0.3 s gives 0.4. The time is added
  // afterwards, so the first frame still has the full starting weight.
  animationWeight_ = animationWeightTransitionStart_ * (1 - Clamp01(doingFadeOutTime_ / transitionDuration_));
  doingFadeOutTime_ += seconds;
}

// A leap takes all of it along; what stays is how the body crouches and stretches.
void CharacterAnimator::PoseJoints() {
  if (!animator_->IsActiveAndEnabled()) return;  // of who is hidden no clip has written a pose
  for (const TransformWeight& joint : animatedTransformWeights_) joint.Update(animationWeight_);
  if (animatedTransformWeights_.empty()) return;
  const TransformWeight& root = animatedTransformWeights_.front();
  // The first joint is taken as the root, after all are blended. Its upward offset is taken out of
  // the pose and handed on as lift_: 0.4 up at a mask weight of 0.25 gives 0.3. A downward offset
  // stays in the pose.
  const float up = std::max(0.0f, root.Offset().y);
  root.transform->SetLocalPosition(root.transform->LocalPosition() - Vector3(0, up, 0));
  lift_ = up * (1 - maskWeight_);  // not while it walks
}

}  // namespace Greenvat
