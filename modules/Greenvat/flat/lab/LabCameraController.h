#pragma once
// Follows somebody through the room. A finger can push it aside; it glides on, waits, and comes back.
#include "engine/core/Math.h"

namespace Greenvat::Flat {

class LabCameraController {
 public:
  enum class State { Following, Panning, Waiting };
  void SetRange(float left, float right) {
    left_ = left;
    right_ = right;
  }
  void SetPosition(float x);
  void ForceFollow() { state_ = State::Following; }
  void StallCamera(float seconds) {
    state_ = State::Waiting;
    wait_ = seconds;
    speed_ = 0;
  }
  void Pan(float way, float seconds);  // once a frame while the finger slides
  void EndPan();
  float Tick(float seconds, float followed);  // gives where it is now
  void Shake() { shake_ = 1; }
  float ShakeNow() const { return 0.16f * shake_ * shake_ * std::sin(shake_ * 50); }  // up and down
  float Position() const { return x_; }
  State GetState() const { return state_; }

 private:
  State state_ = State::Following;
  float x_ = 0, left_ = 0, right_ = 0, speed_ = 0, wait_ = 0, shake_ = 0;
};

}  // namespace Greenvat::Flat
