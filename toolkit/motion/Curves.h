#pragma once
// Curves of several axes, and tables of them that content names.
//
// An axis that alternates is mirrored for those who play it with sign -1, such as left feet. Times that are
// normalized run from 0 to 1 over the longest axis.
#include <algorithm>
#include <string>
#include <string_view>

#include "engine/animation/Curve.h"
#include "engine/scene/Asset.h"

namespace Toolkit {

struct AnimationCurveExtensions {
  static float Duration(const engine::Curve& curve) { return curve.Duration(); }
  static float StartValue(const engine::Curve& curve) {
    return curve.Empty() ? 0 : curve.Keys().front().value;
  }
  static float EndValue(const engine::Curve& curve) { return curve.Empty() ? 0 : curve.Keys().back().value; }
  // The first of `steps` evenly spaced times at which the curve is nearer to the value than the tolerance.
  static bool FindFirstTimeOfValue(const engine::Curve& curve, float value, float& time,
                                   float tolerance = 0.01f, int steps = 100);
};

struct Vector2AnimationCurve {
  engine::Curve x, y;
  bool alternateSignX = false, alternateSignY = false;
  void Fields(engine::FieldVisitor& f) {
    f("x", x), f("y", y), f("alternateSignX", alternateSignX), f("alternateSignY", alternateSignY);
  }
  engine::Vector2 Evaluate(float t, float sign = 1) const {
    return {x(t) * (alternateSignX ? sign : 1), y(t) * (alternateSignY ? sign : 1)};
  }
  // For scales: two axes alike.
  engine::Vector3 EvaluateXYX(float t, float sign = 1) const {
    engine::Vector2 value = Evaluate(t, sign);
    return {value.x, value.y, value.x};
  }
  engine::Vector3 EvaluateXXY(float t, float sign = 1) const {
    engine::Vector2 value = Evaluate(t, sign);
    return {value.x, value.x, value.y};
  }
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
  engine::Quaternion Evaluate(float t, float sign = 1) const {
    return engine::Quaternion::Euler(Vector3AnimationCurve::Evaluate(t, sign));
  }
  engine::Quaternion EvaluateNormalized(float t, float sign = 1) const {
    return Evaluate(engine::Clamp01(t) * Duration(), sign);
  }
};

// The axes go by a time of their own, which a curve makes of the seconds.
struct NormalizedVector2AnimationCurve {
  engine::Curve timeCurve = engine::Curve::Linear(0, 1), x, y;
  void Fields(engine::FieldVisitor& f) { f("timeCurve", timeCurve), f("x", x), f("y", y); }
  engine::Vector2 Evaluate(float t) const {
    float time = timeCurve(t);
    return {x(time), y(time)};
  }
  engine::Vector3 EvaluateXYX(float t) const {
    engine::Vector2 value = Evaluate(t);
    return {value.x, value.y, value.x};
  }
  float Duration() const { return timeCurve.Duration(); }
};

struct NormalizedVector3AnimationCurve {
  engine::Curve timeCurve = engine::Curve::Linear(0, 1), x, y, z;
  void Fields(engine::FieldVisitor& f) { f("timeCurve", timeCurve), f("x", x), f("y", y), f("z", z); }
  engine::Vector3 Evaluate(float t) const {
    float time = timeCurve(t);
    return {x(time), y(time), z(time)};
  }
  float Duration() const { return timeCurve.Duration(); }
};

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

// Curves by name, written as
//   class: CurveTable
//   curves:
//     - {name: hop, y: 0:0 0.2:1 0.4:0}
//     - {name: lid, x: ease 0 90 0.3}
class CurveTable : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override { f("curves", curves); }
  // A name that isn't there is logged, and gets a curve that is always 0.
  const Vector3AnimationCurve& operator[](std::string_view name) const;

  struct Named : Vector3AnimationCurve {
    std::string name;
    void Fields(engine::FieldVisitor& f) { f("name", name), Vector3AnimationCurve::Fields(f); }
  };
  std::vector<Named> curves;
};

}  // namespace Toolkit
