/*
 * Bundles single curves into values of two or three axes, or into a rotation, all read at one
 * common time. Evaluate() takes plain curve time, while EvaluateNormalized() stretches 0 to 1 over
 * Duration() and hands the result to Evaluate(). The axes needn't be equally long. Fields() shows
 * the curves and mirror flags to the engine's field visitor.
 */
#pragma once
// Values of several axes over time. An axis that alternates is mirrored for those who play it with sign -1.
// Times that are normalized run from 0 to 1 over the longest axis.
#include <algorithm>

#include "engine/animation/Curve.h"

namespace Creakhall {

struct Vector2AnimationCurve {
  engine::Curve x, y;
  bool alternateSignX = false, alternateSignY = false;
  void Fields(engine::FieldVisitor& f) {
    f("x", x), f("y", y), f("alternateSignX", alternateSignX), f("alternateSignY", alternateSignY);
  }
  // The sign reaches an axis only if its alternate flag is set; the other axis ignores it.
  engine::Vector2 Evaluate(float t, float sign = 1) const {
    return {x(t) * (alternateSignX ? sign : 1), y(t) * (alternateSignY ? sign : 1)};
  }
  // For scales: both level axes alike.
  engine::Vector3 EvaluateXYX(float t, float sign = 1) const {
    engine::Vector2 value = Evaluate(t, sign);
    return {value.x, value.y, value.x};
  }
  // The time is clamped first, so 1.5 reads the same as 1. With x lasting 1 and y lasting 2, t =
  // 0.5 reads both at time 1.
  engine::Vector2 EvaluateNormalized(float t, float sign = 1) const {
    return Evaluate(engine::Clamp01(t) * Duration(), sign);
  }
  float Duration() const { return std::max(x.Duration(), y.Duration()); }
};

struct Vector3AnimationCurve {
  engine::Curve x, y, z;
  bool alternateSignX = false, alternateSignY = false, alternateSignZ = false;
  void Fields(engine::FieldVisitor& f) {
    f("x", x), f("y", y), f("z", z), f("alternateSignX", alternateSignX), f("alternateSignY", alternateSignY);
    f("alternateSignZ", alternateSignZ);
  }
  engine::Vector3 Evaluate(float t, float sign = 1) const {
    return {x(t) * (alternateSignX ? sign : 1), y(t) * (alternateSignY ? sign : 1),
            z(t) * (alternateSignZ ? sign : 1)};
  }
  engine::Vector3 EvaluateNormalized(float t, float sign = 1) const {
    return Evaluate(engine::Clamp01(t) * Duration(), sign);
  }
  float Duration() const { return std::max({x.Duration(), y.Duration(), z.Duration()}); }
};

// The axes are angles in degrees.
struct QuaternionAnimationCurve : Vector3AnimationCurve {
  // Hides the base's Evaluate(), which isn't virtual. The base's EvaluateNormalized() would still
  // return plain angles, so that one is defined again below.
  engine::Quaternion Evaluate(float t, float sign = 1) const {
    return engine::Quaternion::Euler(Vector3AnimationCurve::Evaluate(t, sign));
  }
  engine::Quaternion EvaluateNormalized(float t, float sign = 1) const {
    return Evaluate(engine::Clamp01(t) * Duration(), sign);
  }
};

// Without mirroring or normalized time: t goes to the curves as it is.
struct VectorCurve2D {
  engine::Curve x = engine::Curve::Linear(0, 1), y = engine::Curve::Linear(0, 1);
  void Fields(engine::FieldVisitor& f) { f("x", x), f("y", y); }
  engine::Vector2 Evaluate(float t) const { return {x(t), y(t)}; }
};

struct VectorCurve3D {
  engine::Curve x = engine::Curve::Linear(0, 1), y = engine::Curve::Linear(0, 1),
                z = engine::Curve::Linear(0, 1);
  void Fields(engine::FieldVisitor& f) { f("x", x), f("y", y), f("z", z); }
  engine::Vector3 Evaluate(float t) const { return {x(t), y(t), z(t)}; }
};

}  // namespace Creakhall
