#pragma once
// A number that content writes as a number, "2..4" to draw from, or a curve such as "ease 0 1".
#include "engine/core/Random.h"
#include "engine/particles/MinMax.h"

namespace Toolkit {

struct MutableValue : engine::MinMaxCurve {
  using MinMaxCurve::MinMaxCurve;
  // t is the place on the curve.
  float value(float t = 0) const { return value(engine::Random::Shared(), t); }
  float value(engine::RandomSource& random, float t = 0) const { return Evaluate(t, random.Value()); }
};

}  // namespace Toolkit
