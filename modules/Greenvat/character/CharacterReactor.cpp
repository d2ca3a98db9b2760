/*
 * Turns requests to look at something or play a reaction into a sequence that doesn't cut off
 * abruptly. A request normally goes through GoingToLookAt, LookAtToIdle and Reacting, and an
 * interruption fades through a stopping state to FinishedStopping. currentReaction_ is what is
 * being carried out; pendingReaction_ holds a single successor, which a later request overwrites.
 * Requests only set these and the state, and Tick does the rest.
 */
#include "modules/Greenvat/character/CharacterReactor.h"

#include <utility>

using namespace engine;

namespace Greenvat {

// A request that is made again goes on waiting from when it was made first.
void CharacterReactor::ReactionParams::Set(const ReactionParams& wanted, float now) {
  // Read before the assignment overwrites it. The initial delay counts from startCallTime and the
  // auto-stop from callTime: asked at 1 and again at 1.3 with a delay of 0.5, it starts at 1.5,
  // but its time to stop runs from 1.3.
  const float started = active ? startCallTime : now;
  *this = wanted;
  callTime = now;
  startCallTime = started;
  active = true;
}

void CharacterReactor::ReactionParams::CopyParamsTo(ReactionParams& target, float now) {
  active = false;
  target.Set(*this, now);
}

// --- Requests

void CharacterReactor::React(ReactionEnum reaction, float initialDelay, float autoStopAfterXSeconds,
                             bool lockMovement) {
  // Looks with weight 0 at where it already looks, so the head isn't drawn anywhere and the
  // reaction follows without a pause for looking.
  LookAtThenReact(lookAtPos_, reaction, initialDelay, 0, 0, autoStopAfterXSeconds, lockMovement);
}

void CharacterReactor::LookAtThenReact(Vector3 lookAt, ReactionEnum reaction, float initialDelay,
                                       float totalTimeToLookAtTarget, float totalLookAtWeight,
                                       float autoStopAfterXSeconds, bool lockMovement) {
  ReactionParams wanted;
  wanted.reaction = reaction;
  wanted.lookAt = lookAt;
  wanted.initialDelay = initialDelay;
  wanted.totalTimeToLookAtTarget = totalTimeToLookAtTarget;
  wanted.totalLookAtWeight = totalLookAtWeight;
  wanted.autoStopAfterXSeconds = autoStopAfterXSeconds;
  wanted.lockMovement = lockMovement;
  Request(wanted);
}

void CharacterReactor::LookAt(Vector3 lookAt, float initialDelay, float totalLookAtWeight,
                              float autoStopAfterXSeconds, bool lockMovement) {
  if (state_ == State::Reacting && animator_.IsIdling())  // that doesn't need its eyes
    return lookAt_.LookAtPosition(lookAt, totalLookAtWeight, autoStopAfterXSeconds);
  // A mere look must not displace a reaction that is on its way, so it is dropped while one is
  // active or something is stopping.
  const bool isFree = state_ == State::None || state_ == State::GoingToLookAt;
  if (isFree && (currentReaction_.reaction == ReactionEnum::None || !currentReaction_.active))
    LookAtThenReact(lookAt, ReactionEnum::None, initialDelay, 0.5f, totalLookAtWeight, autoStopAfterXSeconds,
                    lockMovement);
}

// The same again only refreshes what plays. Something else ends it, and waits meanwhile.
void CharacterReactor::Request(const ReactionParams& wanted) {
  if (isEvolving) return;
  if (state_ == State::None) {
    lookAtTargetTime_ = 0;
    state_ = State::GoingToLookAt;
  }
  if (wanted.reaction == ReactionEnum::Idle && animator_.IsLoopingIdle())
    return animator_.AnimateIdleBreaker();
  const bool isStopping = state_ == State::StoppingReaction || state_ == State::StoppingLookAt ||
                          state_ == State::FinishedStopping;
  if (isStopping) return pendingReaction_.Set(wanted, now_);
  // Before the clip plays, a new request simply takes the place of the current one.
  if (state_ != State::Reacting || wanted.reaction == currentReaction_.reaction)
    return currentReaction_.Set(wanted, now_);
  StopReaction();
  pendingReaction_.Set(wanted, now_);
}

void CharacterReactor::StopReaction() {
  // Ends the countdown, so Tick doesn't ask for the stop again while it is under way.
  currentReaction_.autoStopAfterXSeconds = kNever;
  if (state_ == State::GoingToLookAt || state_ == State::LookAtToIdle) state_ = State::StoppingLookAt;
  if (state_ != State::Reacting) return;
  animator_.FadeOut();
  // Gives back the mask that ComeBackToRest saved when the clip began.
  if (currentReaction_.lockMovement) animator_.SetMaskType(savedMaskType_);
  state_ = State::StoppingReaction;
}

bool CharacterReactor::CanIdle() const {
  auto idles = [](ReactionEnum reaction) {
    return reaction == ReactionEnum::Idle || reaction == ReactionEnum::IdleLoop;
  };
  const ReactionEnum now = currentReaction_.reaction;
  // Idling may start only if nothing but an idle clip plays, is being prepared or waits.
  return (!animator_.IsPlaying() || animator_.IsIdling()) &&
         (idles(now) || !currentReaction_.active ||
          (now == ReactionEnum::None && state_ != State::GoingToLookAt)) &&
         (!pendingReaction_.active || idles(pendingReaction_.reaction));
}

// --- Each frame

void CharacterReactor::Tick(float seconds) {
  now_ += seconds;
  switch (state_) {
    case State::None:
      return;
    case State::GoingToLookAt:
      if (now_ - currentReaction_.startCallTime < currentReaction_.initialDelay) return;
      GoToLookAt(seconds);
      break;
    case State::LookAtToIdle:
      ComeBackToRest(seconds);
      break;
    case State::Reacting:
      if (animator_.IsPlaying()) break;
      state_ = State::None;
      currentReaction_.active = pendingReaction_.active = false;
      pendingReaction_.reaction = ReactionEnum::None;
      return;
    case State::StoppingReaction:
      // A looping idle counts as ended as well, so what is pending needn't wait for it.
      if (!animator_.IsPlaying() || animator_.IsLoopingIdle()) state_ = State::FinishedStopping;
      break;
    case State::StoppingLookAt:
      lookAtWeight_ = MoveTowards(lookAtWeight_, 0, 20 * seconds);
      lookAt_.LookAtPosition(lookAtPos_, lookAtWeight_);
      if (lookAtWeight_ > 0) break;
      lookAt_.Stop(0);
      state_ = State::FinishedStopping;
      break;
    case State::FinishedStopping:
      FinishStopping();
      break;
  }
  if (state_ == State::None) return;
  const float most = currentReaction_.autoStopAfterXSeconds;
  if (most >= 0 && now_ - currentReaction_.callTime > most) StopReaction();
}

void CharacterReactor::GoToLookAt(float seconds) {
  const ReactionParams& wanted = currentReaction_;
  lookAtWeight_ = MoveTowards(lookAtWeight_, wanted.totalLookAtWeight, 7 * seconds);
  lookAtPos_ = Lerp(lookAtPos_, wanted.lookAt, Clamp01(20 * seconds));
  // The time on target counts only near the target and at full weight; a target that jumps away
  // starts it anew. With no reaction wanted, the look goes on until it is stopped.
  if (Distance(lookAtPos_, wanted.lookAt) > 1) lookAtTargetTime_ = 0;
  if (wanted.reaction != ReactionEnum::None && lookAtTargetTime_ >= wanted.totalTimeToLookAtTarget) {
    state_ = State::LookAtToIdle;
    return;
  }
  if (lookAtWeight_ >= wanted.totalLookAtWeight) lookAtTargetTime_ += seconds;
  lookAt_.LookAtPosition(lookAtPos_, lookAtWeight_);
}

void CharacterReactor::ComeBackToRest(float seconds) {
  // The look fades out completely before the clip starts, from full weight in a tenth of a second.
  lookAtWeight_ = MoveTowards(lookAtWeight_, 0, 10 * seconds);
  if (lookAtWeight_ > 0) return lookAt_.LookAtPosition(lookAtPos_, lookAtWeight_);
  lookAt_.Stop(0);
  state_ = State::Reacting;
  if (currentReaction_.lockMovement) {
    savedMaskType_ = animator_.GetMaskType();
    animator_.SetMaskType(CharacterMaskType::None);
  }
  const ReactionEnum reaction = currentReaction_.reaction;
  animator_.Play(reaction);
  if (reaction == ReactionEnum::Hello || reaction == ReactionEnum::HelloJump)
    voice_.PlayVoice(VoiceEffect::UniqueCall);
}

void CharacterReactor::FinishStopping() {
  // Cleared first, so that Set takes the present as the start and the delay of the pending request
  // runs from the hand-over.
  currentReaction_.active = false;
  // Decided before CopyParamsTo, which clears the pending flag.
  state_ = pendingReaction_.active ? State::GoingToLookAt : State::None;
  lookAtTargetTime_ = 0;
  if (pendingReaction_.active) pendingReaction_.CopyParamsTo(currentReaction_, now_);
  if (state_ == State::None) currentReaction_.reaction = ReactionEnum::None;
  pendingReaction_.reaction = ReactionEnum::None;
}

}  // namespace Greenvat
