#pragma once
// Strengths, springs and limits for the solver's joints, from numbers that may be anything: it ends the
// program over one that is negative, endless or no number.
#include <box2d/box2d.h>

#include <algorithm>
#include <cmath>
#include <type_traits>

namespace engine {

inline float Strength(float value) { return value > 0 ? std::min(value, 1e12f) : 0; }
inline float Number(float value) { return std::abs(value) < 1e9f ? value : 0; }

template <class Joint>
void TuneLimits(Joint& joint, bool use, float a, float b) {
  a = Number(a);
  b = Number(b);
  float low = std::min(a, b), high = std::max(a, b);
  if constexpr (std::is_same_v<Joint, b2PrismaticJoint>) {  // narrower limits are taken for limits of 0
    float room = std::max(0.0f, 2.1f * b2_linearSlop - (high - low)) / 2;
    low -= room;
    high += room;
  }
  joint.EnableLimit(use);
  joint.SetLimits(low, high);
}

// Springs become as stiff as their bodies' masses ask for: call it again when a mass has changed.
void TuneSpring(b2DistanceJoint& joint, float length, float frequency, float dampingRatio);  // 0 Hz: a rod
void TuneSpring(b2WheelJoint& joint, float frequency, float dampingRatio);
void TuneSpring(b2WeldJoint& joint, float frequency, float dampingRatio);  // 0 Hz: rigid
void TuneSpring(b2MouseJoint& joint, float frequency, float dampingRatio);

}  // namespace engine
