/*
 * Moves the view's x in three states: pulled by the finger, gliding on while it waits, or eased
 * towards whoever is followed. Pan builds up speed_, the wait spends it, and SmoothDamp then uses
 * the same field, so Tick clears it when the wait ends.
 */
#include "modules/Greenvat/flat/lab/LabCameraController.h"

#include <algorithm>

using namespace engine;

namespace Greenvat::Flat {

static constexpr float kWaitAfterPan = 2.5f,
                       kEdge = 0.8f;  // so far it can be pulled over the end of the room

void LabCameraController::SetPosition(float x) {
  x_ = Clamp(x, left_, right_);
  speed_ = 0;
}

void LabCameraController::Pan(float way, float seconds) {
  state_ = State::Panning;
  const bool isBeyond = (x_ < left_ && way < 0) || (x_ > right_ && way > 0);
  x_ = Clamp(x_ + way * (isBeyond ? 0.25f : 1), left_ - kEdge, right_ + kEdge);
  // Halfway to the finger's own speed: 0.2 moved in 0.02 s is 10 a second, so from rest speed_
  // becomes 5.
  if (seconds > 0) speed_ = Lerp(speed_, way / seconds, 0.5f);
}

void LabCameraController::EndPan() {
  state_ = State::Waiting;
  wait_ = kWaitAfterPan;
}

float LabCameraController::Tick(float seconds, float followed) {
  shake_ = std::max(0.0f, shake_ - seconds * 1.6f);
  if (state_ == State::Panning) return x_;
  if (state_ == State::Waiting) {
    x_ += speed_ * seconds;
    speed_ -= speed_ * Clamp01(seconds * 4);
    if ((wait_ -= seconds) < 0) {
      state_ = State::Following;
      speed_ = 0;
    }
  } else {
    x_ = SmoothDamp(x_, Clamp(followed, left_, right_), speed_, 0.45f, 30, seconds);
  }
  x_ = Lerp(x_, Clamp(x_, left_, right_), seconds * 8);
  return x_;
}

}  // namespace Greenvat::Flat
