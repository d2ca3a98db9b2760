#pragma once
// A value that swings to where it belongs, at first a little too far: a number, a vector, angles.
//
//   Spring lid;                       // 0 at rest
//   lid.Tick(isOpen ? 90 : 0, Time::DeltaTime(), {.stiffness = 150, .damping = 15});
//   Owner().SetLocalEulerAngles({lid.value, 0, 0});
//
// Long frames are cut into steps, so that it swings alike on fast and on slow devices.
#include <algorithm>

#include "engine/core/Fields.h"
#include "engine/core/Math.h"

namespace Toolkit {

struct SpringFeel {
  float stiffness = 220, damping = 13;  // how fast it sets out for its target, and how soon it rests there
  float maxSpeed = 0;                   // 0: any
  void Fields(engine::FieldVisitor& f) {
    f("stiffness", stiffness), f("damping", damping), f("maxSpeed", maxSpeed);
  }
};

inline float Length(float value) { return std::abs(value); }
inline float Length(engine::Vector2 value) { return value.Length(); }
inline float Length(const engine::Vector3& value) { return value.Length(); }

template <class V>
struct SpringOf {
  V value{}, speed{};

  static constexpr float kLongestStep = 1 / 60.f;
  static constexpr float kLongestTime = 0.25f;  // after a pause it doesn't catch up
  const V& Tick(const V& target, float seconds, const SpringFeel& feel = {}) {
    for (float left = std::min(seconds, kLongestTime); left > 1e-6f; left -= kLongestStep)
      Step(target, std::min(left, kLongestStep), feel);
    return value;
  }
  // It stops at these, or bounces off with so much of its speed. True when it did.
  bool KeepWithin(float low, float high, float bounce = 0) requires std::is_same_v<V, float> {
    if (value >= low && value <= high) return false;
    speed = (value < low ? 1 : -1) * std::abs(speed) * bounce;
    value = std::clamp(value, low, high);
    return true;
  }
  void Push(const V& push) { speed = speed + push; }
  void RestAt(const V& place) {
    value = place;
    speed = V{};
  }
  bool Rests(const V& target, float tolerance = 0.001f) const {
    return Length(target - value) < tolerance && Length(speed) < tolerance;
  }

 private:
  void Step(const V& target, float seconds, const SpringFeel& feel) {
    speed = speed - speed * std::min(feel.damping * seconds, 1.f);
    speed = speed + (target - value) * (feel.stiffness * seconds);
    float fast = Length(speed);
    if (feel.maxSpeed > 0 && fast > feel.maxSpeed) speed = speed * (feel.maxSpeed / fast);
    value = value + speed * seconds;
  }
};

using Spring = SpringOf<float>;
using Spring2D = SpringOf<engine::Vector2>;
using Spring3D = SpringOf<engine::Vector3>;

}  // namespace Toolkit
