/*
 * Finds the slope and the nearest place of a surface by sampling its distance.
 */
#include "toolkit/nets/RoundSurface.h"

#include <algorithm>

using namespace engine;

namespace Toolkit {

Vector3 RoundSurface::Slope(const Vector3& p, float step) const {
  static const Vector3 kCorners[] = {{1, -1, -1}, {-1, -1, 1}, {-1, 1, -1}, {1, 1, 1}};
  Vector3 slope;
  for (const Vector3& corner : kCorners) slope += corner * Distance(p + corner * step);
  // Over the four corners, each axis adds up to 4 * step times its slope.
  return slope / (4 * step);
}

Vector3 RoundSurface::Onto(Vector3 p, int rounds, float longestStep) const {
  for (int i = 0; i < rounds; ++i) {
    Vector3 slope = Slope(p, 0.004f);
    // The floor of 0.2 keeps faint slopes from causing huge steps.
    p -= slope * Clamp(Distance(p) / std::max(slope.SqrLength(), 0.2f), -longestStep, longestStep);
  }
  return p;
}

}  // namespace Toolkit
