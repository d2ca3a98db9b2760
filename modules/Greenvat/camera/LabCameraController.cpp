/*
 * Decides what drives the lab camera: a fixed target, a queue of temporary ones, a finger, a pan
 * target, or nothing while it waits. Tick first lets a touch change the state, then runs the one
 * step that belongs to the state, and last calls UpdatePosition, which places the camera. After a
 * finger's push the camera waits until the glide is over and then goes back to following. All
 * waiting times are measured on now_, which Tick advances.
 */
#include "modules/Greenvat/camera/LabCameraController.h"

#include <utility>

#include "engine/core/Time.h"

using namespace engine;

namespace Greenvat {

static constexpr float MIN_SLOW_DOWN_DURATION = 2, MAX_SLOW_DOWN_DURATION = 3;

void LabCameraController::Setup() { TransitionToState(State::Waiting); }

// --- Whom to follow

void LabCameraController::SetFixedCameraFollow(const Place& place) {
  _fixedFollow = place;
  // During a temporary follow the new target is only remembered; it is taken up when that follow
  // ends.
  if (!_currentTemporaryFollow) labCamera->SetCameraFollow(place, offset);
}

void LabCameraController::ForceFollow(float delay) {
  // A finger or a pan target has priority, so the request is dropped, not put off.
  if (_state == State::Panning || _state == State::PanFollowing) return;
  if (delay > 0) return StallCamera(delay);
  TransitionToState(State::Following);
  labCamera->StartFollow();
}

void LabCameraController::StallCamera(float duration, float maxDuration) {
  _delayDuration = duration;
  _maxDelayDuration = maxDuration;
  _delayStartTime = now_;
  TransitionToState(State::Waiting);
}

void LabCameraController::SetPanFollowing(const Place& place) {
  _panTargetFollow = place;
  TransitionToState(State::PanFollowing);
}

// Whoever leaves a temporary follow ends all that wait, too.
void LabCameraController::TransitionToState(State state) {
  // The state changes before the callbacks below run, so one that switches state again does not
  // start this clean-up twice.
  if (std::exchange(_state, state) != State::TemporaryFollowing) return;
  if (_currentTemporaryFollow) EndCurrentFollow(false);
  // The queue is emptied before the callbacks run, so one that queues a new follow does not
  // disturb the loop.
  for (const TemporaryFollow& follow : std::exchange(_followQueue, {})) follow.onComplete(false);
  if (_fixedFollow) labCamera->SetCameraFollow(_fixedFollow, offset);
}

// --- The finger

bool LabCameraController::ShouldReceiveTouch(const Toolkit::STTouch&) { return !_panState && !locksPan; }

// The point of the room below the finger stays there.
void LabCameraController::ReceiveTouch(Toolkit::STTouch& touch) {
  _panState.Take(
      touch,
      [this](const Toolkit::STTouch& t) {
        // Relative to the camera, so that the camera's own movement does not count as movement of
        // the finger.
        return t.ScreenPositionAtDepthOnPlane(0) - labCamera->GetPosition();
      },
      [this](const Vector3&) { return labCamera->GetPosition(); });
}

// --- Each frame

void LabCameraController::Tick() {
  now_ += Time::DeltaTime();
  if (_panState && _panState->IsEnded()) {
    _panState.Release();
    _lastTouchReleasedTime = now_;
    // Waiting with no delay lets the push glide out before following resumes.
    if (_state == State::Panning) StallCamera(0);
  } else if (_panState && _state != State::Panning) {
    TransitionToState(State::Panning);
  }
  switch (_state) {
    case State::TemporaryFollowing:
      FollowForAWhile();
      break;
    case State::Following:
      Follow();
      break;
    case State::Panning:
      // With the camera at 10 and a finger that went from 2 to 5 beside it, the goal is 10 + 2 - 5
      // = 7.
      labCamera->PanTowardsPosition(_panState->StartOffset + _panState->StartTransformedPosition -
                                    _panState->CurrentTransformedPosition);
      break;
    case State::PanFollowing:
      if (_panTargetFollow) labCamera->PanDovideTowards(_panTargetFollow->Position());
      break;
    case State::Waiting:
      Wait();
      break;
  }
  labCamera->UpdatePosition();
}

void LabCameraController::Follow() {
  if (_followQueue.empty()) return labCamera->UpdateFollowing();
  _state = State::TemporaryFollowing;
  StartNextFollow();
}

void LabCameraController::StartNextFollow() {
  _currentTemporaryFollow = std::move(_followQueue.front());
  _followQueue.pop_front();
  const TemporaryFollow& follow = *_currentTemporaryFollow;
  labCamera->SetCameraFollow(follow.transform, follow.offset, follow.zOffset);
  labCamera->StartFollow();
}

void LabCameraController::EndCurrentFollow(bool didComplete) {
  // Taken out before the callback, which therefore finds no current follow.
  const TemporaryFollow follow = *std::exchange(_currentTemporaryFollow, std::nullopt);
  follow.onComplete(didComplete);
}

void LabCameraController::FollowForAWhile() {
  // The duration counts from the arrival, not from the start, and a target that is gone ends the
  // follow at once.
  const bool isOver = !_currentTemporaryFollow->transform ||
                      (_currentTemporaryFollow->hasReachedTarget &&
                       now_ - _currentTemporaryFollow->startTime > _currentTemporaryFollow->duration);
  if (isOver) {
    EndCurrentFollow(true);
    // Asked after the callback, so a follow that it queued comes next.
    if (_followQueue.empty()) {
      labCamera->SetCameraFollow(_fixedFollow, offset);
      labCamera->StartFollow();
      _state = State::Following;
      return;
    }
    StartNextFollow();
  }
  labCamera->UpdateFollowing();
  if (_currentTemporaryFollow->hasReachedTarget || !labCamera->HasReachedFollowTarget()) return;
  _currentTemporaryFollow->hasReachedTarget = true;
  _currentTemporaryFollow->startTime = now_;
  // Copied, because the call may end this follow and destroy the original while it runs.
  const Action reached = _currentTemporaryFollow->onReachedTarget;
  reached();
}

// Until it has come to rest after a push, and for as long as it was asked to.
void LabCameraController::Wait() {
  labCamera->UpdateDeceleration();
  const float sinceRelease = now_ - _lastTouchReleasedTime, waited = now_ - _delayStartTime;
  // At least 2 s after the release, and up to 3 s while there is still speed.
  const bool isGliding = (labCamera->HasDecelerationVelocity() || sinceRelease < MIN_SLOW_DOWN_DURATION) &&
                         sinceRelease < MAX_SLOW_DOWN_DURATION;
  // A negative maximum means no limit; otherwise it cuts short both the glide and the delay.
  const bool isTooLong = _maxDelayDuration >= 0 && waited > _maxDelayDuration;
  if ((isGliding || waited < _delayDuration) && !isTooLong) return;
  _state = State::Following;
  labCamera->StartFollow();
}

}  // namespace Greenvat
