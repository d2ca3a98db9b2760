#pragma once
// Following something, the nearer, the slower, alike at every frame rate.
#include <algorithm>
#include <cmath>

#include "engine/core/Math.h"

namespace Toolkit {

// The share of what is left that is done in `seconds`: speed / 60 in a frame of 1/60 s.
inline float FollowShare(float speed, float seconds) {
  return 1 - std::pow(1 - std::clamp(speed / 60, 0.f, 1.f), seconds * 60);
}

template <class V>
V Follow(const V& value, const V& target, float speed, float seconds) {
  return value + (target - value) * FollowShare(speed, seconds);
}
// In degrees, the shortest way round.
inline float FollowAngle(float value, float target, float speed, float seconds) {
  return value + engine::DeltaAngle(value, target) * FollowShare(speed, seconds);
}
inline engine::Quaternion Follow(const engine::Quaternion& value, const engine::Quaternion& target,
                                 float speed, float seconds) {
  return engine::Slerp(value, target, FollowShare(speed, seconds));
}

}  // namespace Toolkit
