#pragma once
// Where eyes wander that have nothing to look at: every moment a little elsewhere.
#include "engine/core/Math.h"
#include "engine/core/Random.h"

namespace Greenvat {

class IdleGaze {
 public:
  // With the same seed eyes wander together.
  explicit IdleGaze(uint32_t seed = 1, float randomizeIdleAngleFactor = 1)
      : random_(seed), randomizeIdleAngleFactor_(randomizeIdleAngleFactor) {}
  // Degrees, to the side and up. It comes as soon as nothing is looked at, and goes slowly.
  engine::Vector2 Tick(bool looksAtNothing, float seconds) {
    left_ -= seconds;
    if (left_ < 0) {
      left_ = random_.Range(0.5f, 1.0f);
      const float up = Signed(1, 5);
      wanted_ = {Signed(5, 10), up};
    }
    weight_ = engine::MoveTowards(weight_, looksAtNothing ? 1.0f : 0.0f, (looksAtNothing ? 20 : 1) * seconds);
    gaze_ = engine::Lerp(gaze_, wanted_, engine::Clamp01(10 * seconds));
    return gaze_ * weight_;
  }

 private:
  float Signed(float low, float high) {
    const float sign = random_.Value() > 0.75f ? -1.0f : 1.0f;
    return sign * random_.Range(low, high) * randomizeIdleAngleFactor_;
  }
  engine::RandomSource random_;
  float randomizeIdleAngleFactor_;
  engine::Vector2 wanted_, gaze_;
  float left_ = 0, weight_ = 0;
};

}  // namespace Greenvat
