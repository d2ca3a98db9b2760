/*
 * Finds a curve's value and its peak; At needs the points in order of time.
 */
#include "tools/synth/Curve.h"

#include <algorithm>

namespace synth {

float Curve::At(float time) const {
  if (points.empty()) return 0;
  if (time <= points.front().time) return points.front().value;
  for (size_t i = 1; i < points.size(); i++) {
    const Point &a = points[i - 1], &b = points[i];
    // Here a.time <= time < b.time, so the divisor is above zero.
    if (time < b.time) return a.value + (b.value - a.value) * (time - a.time) / (b.time - a.time);
  }
  return points.back().value;
}

float Curve::Highest() const {
  float highest = At(0);
  for (const Point& point : points) highest = std::max(highest, point.value);
  return highest;
}

}  // namespace synth
