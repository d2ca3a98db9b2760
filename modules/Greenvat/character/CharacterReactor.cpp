#include "modules/Greenvat/character/CharacterReactor.h"

#include <utility>

using namespace engine;

namespace Greenvat {

// A request that is made again goes on waiting from when it was made first.
void CharacterReactor::ReactionParams::Set(const ReactionParams& wanted, float now) {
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
  LookAtThenReact(_lookAtPos, reaction, initialDelay, 0, 0, autoStopAfterXSeconds, lockMovement);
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
  if (_state == State::Reacting && animator_.IsIdling())  // that doesn't need its eyes
    return lookAt_.LookAtPosition(lookAt, totalLookAtWeight, autoStopAfterXSeconds);
  const bool isFree = _state == State::None || _state == State::GoingToLookAt;
  if (isFree && (currentReaction.reaction == ReactionEnum::None || !currentReaction.active))
    LookAtThenReact(lookAt, ReactionEnum::None, initialDelay, 0.5f, totalLookAtWeight, autoStopAfterXSeconds,
                    lockMovement);
}

// The same again only refreshes what plays. Something else ends it, and waits meanwhile.
void CharacterReactor::Request(const ReactionParams& wanted) {
  if (isEvolving) return;
  if (_state == State::None) {
    _lookAtTargetTime = 0;
    _state = State::GoingToLookAt;
  }
  if (wanted.reaction == ReactionEnum::Idle && animator_.IsLoopingIdle())
    return animator_.AnimateIdleBreaker();
  const bool isStopping = _state == State::StoppingReaction || _state == State::StoppingLookAt ||
                          _state == State::FinishedStopping;
  if (isStopping) return pendingReaction.Set(wanted, now_);
  if (_state != State::Reacting || wanted.reaction == currentReaction.reaction)
    return currentReaction.Set(wanted, now_);
  StopReaction();
  pendingReaction.Set(wanted, now_);
}

void CharacterReactor::StopReaction() {
  currentReaction.autoStopAfterXSeconds = kNever;
  if (_state == State::GoingToLookAt || _state == State::LookAtToIdle) _state = State::StoppingLookAt;
  if (_state != State::Reacting) return;
  animator_.FadeOut();
  if (currentReaction.lockMovement) animator_.SetMaskType(_savedMaskType);
  _state = State::StoppingReaction;
}

bool CharacterReactor::CanIdle() const {
  auto idles = [](ReactionEnum reaction) {
    return reaction == ReactionEnum::Idle || reaction == ReactionEnum::IdleLoop;
  };
  const ReactionEnum now = currentReaction.reaction;
  return (!animator_.IsPlaying() || animator_.IsIdling()) &&
         (idles(now) || !currentReaction.active ||
          (now == ReactionEnum::None && _state != State::GoingToLookAt)) &&
         (!pendingReaction.active || idles(pendingReaction.reaction));
}

// --- Each frame

void CharacterReactor::Tick(float seconds) {
  now_ += seconds;
  switch (_state) {
    case State::None:
      return;
    case State::GoingToLookAt:
      if (now_ - currentReaction.startCallTime < currentReaction.initialDelay) return;
      GoToLookAt(seconds);
      break;
    case State::LookAtToIdle:
      ComeBackToRest(seconds);
      break;
    case State::Reacting:
      if (animator_.IsPlaying()) break;
      _state = State::None;
      currentReaction.active = pendingReaction.active = false;
      pendingReaction.reaction = ReactionEnum::None;
      return;
    case State::StoppingReaction:
      if (!animator_.IsPlaying() || animator_.IsLoopingIdle()) _state = State::FinishedStopping;
      break;
    case State::StoppingLookAt:
      _lookAtWeight = MoveTowards(_lookAtWeight, 0, 20 * seconds);
      lookAt_.LookAtPosition(_lookAtPos, _lookAtWeight);
      if (_lookAtWeight > 0) break;
      lookAt_.Stop(0);
      _state = State::FinishedStopping;
      break;
    case State::FinishedStopping:
      FinishStopping();
      break;
  }
  if (_state == State::None) return;
  const float most = currentReaction.autoStopAfterXSeconds;
  if (most >= 0 && now_ - currentReaction.callTime > most) StopReaction();
}

void CharacterReactor::GoToLookAt(float seconds) {
  const ReactionParams& wanted = currentReaction;
  _lookAtWeight = MoveTowards(_lookAtWeight, wanted.totalLookAtWeight, 7 * seconds);
  _lookAtPos = Lerp(_lookAtPos, wanted.lookAt, Clamp01(20 * seconds));
  if (Distance(_lookAtPos, wanted.lookAt) > 1) _lookAtTargetTime = 0;
  if (wanted.reaction != ReactionEnum::None && _lookAtTargetTime >= wanted.totalTimeToLookAtTarget) {
    _state = State::LookAtToIdle;
    return;
  }
  if (_lookAtWeight >= wanted.totalLookAtWeight) _lookAtTargetTime += seconds;
  lookAt_.LookAtPosition(_lookAtPos, _lookAtWeight);
}

void CharacterReactor::ComeBackToRest(float seconds) {
  _lookAtWeight = MoveTowards(_lookAtWeight, 0, 10 * seconds);
  if (_lookAtWeight > 0) return lookAt_.LookAtPosition(_lookAtPos, _lookAtWeight);
  lookAt_.Stop(0);
  _state = State::Reacting;
  if (currentReaction.lockMovement) {
    _savedMaskType = animator_.GetMaskType();
    animator_.SetMaskType(CharacterMaskType::None);
  }
  const ReactionEnum reaction = currentReaction.reaction;
  animator_.Play(reaction);
  if (reaction == ReactionEnum::Hello || reaction == ReactionEnum::HelloJump)
    voice_.PlayVoice(VoiceEffect::UniqueCall);
}

void CharacterReactor::FinishStopping() {
  currentReaction.active = false;
  _state = pendingReaction.active ? State::GoingToLookAt : State::None;
  _lookAtTargetTime = 0;
  if (pendingReaction.active) pendingReaction.CopyParamsTo(currentReaction, now_);
  if (_state == State::None) currentReaction.reaction = ReactionEnum::None;
  pendingReaction.reaction = ReactionEnum::None;
}

}  // namespace Greenvat
