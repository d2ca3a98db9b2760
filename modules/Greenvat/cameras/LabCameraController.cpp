/*
 * Drives the room camera with a small state machine that Tick runs once a frame: it advances a
 * clock, lets a held finger take over, lets the current state move the camera, and then has the
 * camera update its position. Following is the normal state and the only one that starts queued
 * follows. A finger leads to Panning, its release to Waiting, and Waiting back to Following.
 * TransitionToState is the way in for outside requests and cancels temporary follows, while steps
 * of the normal cycle write state_ directly.
 */
#include "modules/Greenvat/cameras/LabCameraController.h"

#include <utility>

#include "engine/core/Time.h"

using namespace engine;

namespace Greenvat {

static constexpr float MIN_SLOW_DOWN_DURATION = 2, MAX_SLOW_DOWN_DURATION = 3;

void LabCameraController::Setup() { TransitionToState(State::Waiting); }

// --- Whom to follow

void LabCameraController::SetFixedCameraFollow(const Place& place) {
  // During a temporary follow the new place is only remembered; the camera gets it when that
  // follow ends.
  fixedFollow_ = place;
  if (!currentTemporaryFollow_) labCamera->SetCameraFollow(place, offset);
}

void LabCameraController::ForceFollow(float delay) {
  // A finger or a pan follow outranks this request, which is then dropped, not postponed.
  if (state_ == State::Panning || state_ == State::PanFollowing) return;
  if (delay > 0) return StallCamera(delay);
  TransitionToState(State::Following);
  labCamera->StartFollow();
}

void LabCameraController::StallCamera(float duration, float maxDuration) {
  delayDuration_ = duration;
  maxDelayDuration_ = maxDuration;
  delayStartTime_ = now_;
  TransitionToState(State::Waiting);
}

void LabCameraController::SetPanFollowing(const Place& place) {
  panTargetFollow_ = place;
  TransitionToState(State::PanFollowing);
}

// Whoever leaves a temporary follow ends all that wait, too.
void LabCameraController::TransitionToState(State state) {
  // Only leaving TemporaryFollowing has anything to clean up. Follows queued during another state
  // survive the change and start once Following runs.
  if (std::exchange(state_, state) != State::TemporaryFollowing) return;
  if (currentTemporaryFollow_) EndCurrentFollow(false);
  for (const TemporaryFollow& follow : std::exchange(followQueue_, {})) follow.onComplete(false);
  if (fixedFollow_) labCamera->SetCameraFollow(fixedFollow_, offset);
}

// --- The finger

bool LabCameraController::ShouldReceiveTouch(const Toolkit::STTouch&) { return !panState_ && !locksPan; }

// The point of the room below the finger stays there.
void LabCameraController::ReceiveTouch(Toolkit::STTouch& touch) {
  panState_.Take(
      touch,
      [this](const Toolkit::STTouch& t) {
        // Taken relative to the camera, so that the camera's own movement is not mistaken for
        // movement of the finger.
        return t.ScreenPositionAtDepthOnPlane(0) - labCamera->GetPosition();
      },
      [this](const Vector3&) { return labCamera->GetPosition(); });
}

// --- Each frame

void LabCameraController::Tick() {
  now_ += Time::DeltaTime();
  if (panState_ && panState_->IsEnded()) {
    panState_.Release();
    lastTouchReleasedTime_ = now_;
    // With a delay of 0 only the glide after the push holds the camera back.
    if (state_ == State::Panning) StallCamera(0);
  } else if (panState_ && state_ != State::Panning) {
    // A state set from elsewhere during a touch lasts no longer than this, since the finger takes
    // the camera back on the next Tick.
    TransitionToState(State::Panning);
  }
  switch (state_) {
    case State::TemporaryFollowing:
      FollowForAWhile();
      break;
    case State::Following:
      Follow();
      break;
    case State::Panning:
      // The view moves against the finger: with a start offset of 10 and a finger that goes from 1
      // to 3, it heads for 10 + 1 - 3 = 8.
      labCamera->PanTowardsPosition(panState_->StartOffset + panState_->StartTransformedPosition -
                                    panState_->CurrentTransformedPosition);
      break;
    case State::PanFollowing:
      if (panTargetFollow_) labCamera->PanDovideTowards(panTargetFollow_->Position());
      break;
    case State::Waiting:
      Wait();
      break;
  }
  labCamera->UpdatePosition();
}

void LabCameraController::Follow() {
  if (followQueue_.empty()) return labCamera->UpdateFollowing();
  state_ = State::TemporaryFollowing;
  StartNextFollow();
}

// Needs a queue that isn't empty; both callers check that first.
void LabCameraController::StartNextFollow() {
  currentTemporaryFollow_ = std::move(followQueue_.front());
  followQueue_.pop_front();
  const TemporaryFollow& follow = *currentTemporaryFollow_;
  labCamera->SetCameraFollow(follow.transform, follow.offset, follow.zOffset);
  labCamera->StartFollow();
}

void LabCameraController::EndCurrentFollow(bool didComplete) {
  // Taken out before the callback runs, so that a callback which changes the state finds no
  // current follow to end a second time.
  const TemporaryFollow follow = *std::exchange(currentTemporaryFollow_, std::nullopt);
  follow.onComplete(didComplete);
}

void LabCameraController::FollowForAWhile() {
  // The duration counts from arrival, not from the start of the follow. A follow whose object is
  // gone ends at once.
  const bool isOver = !currentTemporaryFollow_->transform ||
                      (currentTemporaryFollow_->hasReachedTarget &&
                       now_ - currentTemporaryFollow_->startTime > currentTemporaryFollow_->duration);
  if (isOver) {
    EndCurrentFollow(true);
    if (followQueue_.empty()) {
      labCamera->SetCameraFollow(fixedFollow_, offset);
      labCamera->StartFollow();
      state_ = State::Following;
      return;
    }
    StartNextFollow();
  }
  labCamera->UpdateFollowing();
  if (currentTemporaryFollow_->hasReachedTarget || !labCamera->HasReachedFollowTarget()) return;
  currentTemporaryFollow_->hasReachedTarget = true;
  currentTemporaryFollow_->startTime = now_;
  // Copied, because the callback may end this follow and destroy the original while it runs.
  const Action reached = currentTemporaryFollow_->onReachedTarget;
  reached();
}

// Until it has come to rest after a push, and for as long as it was asked to.
void LabCameraController::Wait() {
  labCamera->UpdateDeceleration();
  const float sinceRelease = now_ - lastTouchReleasedTime_, waited = now_ - delayStartTime_;
  // After a release this holds for at least 2 seconds, and up to 3 while the camera still glides.
  const bool isGliding = (labCamera->HasDecelerationVelocity() || sinceRelease < MIN_SLOW_DOWN_DURATION) &&
                         sinceRelease < MAX_SLOW_DOWN_DURATION;
  // The maximum beats both the glide and the delay; a negative one means no limit.
  const bool isTooLong = maxDelayDuration_ >= 0 && waited > maxDelayDuration_;
  if ((isGliding || waited < delayDuration_) && !isTooLong) return;
  state_ = State::Following;
  labCamera->StartFollow();
}

}  // namespace Greenvat
