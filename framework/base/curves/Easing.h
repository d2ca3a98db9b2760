/*
 * Blends two values by a + (b - a) * share, where the engine turns the progress into the share.
 * Curve fixes the kind of easing at compile time, and Linear offers the same method names without
 * one, so a template can take either. Nothing here holds state. For vectors, Curve has no
 * EaseInOut and Linear has EaseIn alone.
 */
#pragma once
// The engine's easings from a start value to an end value, under the names that the app's screens use. Only
// Linear clamps the progress.
#include "engine/animation/Easing.h"

namespace MirelEasing {

// The share is applied as it comes: from 10 to 20, a share of 1.1 gives 21, beyond the end value.
template <engine::Easing Kind>
struct Curve {
  static float EaseIn(float a, float b, float t) { return a + (b - a) * engine::EaseIn(Kind, t); }
  static float EaseOut(float a, float b, float t) { return a + (b - a) * engine::EaseOut(Kind, t); }
  static float EaseInOut(float a, float b, float t) { return a + (b - a) * engine::EaseInOut(Kind, t); }
  static engine::Vector3 EaseIn(const engine::Vector3& a, const engine::Vector3& b, float t) {
    return a + (b - a) * engine::EaseIn(Kind, t);
  }
  static engine::Vector3 EaseOut(const engine::Vector3& a, const engine::Vector3& b, float t) {
    return a + (b - a) * engine::EaseOut(Kind, t);
  }
};

using Back = Curve<engine::Easing::kBack>;
using Bounce = Curve<engine::Easing::kBounce>;
using Circular = Curve<engine::Easing::kCircular>;
using Cubic = Curve<engine::Easing::kCubic>;
using Elastic = Curve<engine::Easing::kElastic>;
using Exponential = Curve<engine::Easing::kExponential>;
using Quadratic = Curve<engine::Easing::kQuadratic>;
using Quartic = Curve<engine::Easing::kQuartic>;
using Quintic = Curve<engine::Easing::kQuintic>;
using Sine = Curve<engine::Easing::kSine>;

// A straight line is the same in both directions, so the methods agree: from 10 to 20, a progress
// of 0.25 gives 12.5 and 1.5 stays at 20.
struct Linear {
  static float EaseIn(float a, float b, float t) { return engine::Lerp(a, b, t); }
  static float EaseOut(float a, float b, float t) { return engine::Lerp(a, b, t); }
  static float EaseInOut(float a, float b, float t) { return engine::Lerp(a, b, t); }
  static engine::Vector3 EaseIn(const engine::Vector3& a, const engine::Vector3& b, float t) {
    return engine::Lerp(a, b, t);
  }
};

}  // namespace MirelEasing
