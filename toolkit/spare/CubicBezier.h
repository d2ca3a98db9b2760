#pragma once
// One cubic Bezier segment of numbers, or of places. Beyond 0..1 it goes on.
#include "framework/base/values/MathUtil.h"

namespace Toolkit {

struct CubicBezier1D {
  float p0 = 0, p1 = 0, p2 = 0, p3 = 0;
  float Evaluate(float t) const {
    return MirelUtils::MathUtil::Bezier({p0, 0}, {p1, 0}, {p2, 0}, {p3, 0}, t).x;
  }
};

struct CubicBezier2D {
  engine::Vector2 p0, p1, p2, p3;
  engine::Vector2 Evaluate(float t) const { return MirelUtils::MathUtil::Bezier(p0, p1, p2, p3, t).XY(); }
};

struct CubicBezier3D {
  engine::Vector3 p0, p1, p2, p3;
  engine::Vector3 Evaluate(float t) const { return MirelUtils::MathUtil::Bezier(p0, p1, p2, p3, t); }
};

}  // namespace Toolkit
