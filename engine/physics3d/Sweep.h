#pragma once
// Where a moving ball first touches something convex of which only the closest point is known. A ray is a
// ball without radius.
#include "engine/core/Math.h"

namespace engine {

struct SweepHit {
  float distance = 0;
  Vector3 point, normal;  // the normal points to the ball
  bool inside = false;    // they overlapped at the start
};

Vector3 ClosestOnSegment(const Vector3& p, const Vector3& a, const Vector3& b);
Vector3 ClosestOnTriangle(const Vector3& p, const Vector3& a, const Vector3& b, const Vector3& c);

// `way` has length 1. The gap between both is a convex function of the distance covered: Newton's steps come
// close from one side and never pass the first touch.
template <class Closest>
bool SweepBall(const Vector3& origin, const Vector3& way, float distance, float radius,
               const Closest& closest, SweepHit& hit) {
  hit = {};
  hit.normal = -way;
  for (int step = 0; step < 32; ++step) {
    Vector3 center = origin + way * hit.distance;
    hit.point = closest(center);
    Vector3 out = center - hit.point;
    float length = out.Length(), gap = length - radius;
    if (step == 0 && gap <= 0) return hit.inside = true;
    if (length > 1e-6f) hit.normal = out * (1 / length);
    if (gap <= 2e-6f * (1 + hit.distance)) return true;
    float approach = -Dot(way, hit.normal);
    if (approach <= 1e-6f) return false;
    hit.distance += gap / approach;
    if (!(hit.distance <= distance)) return false;
  }
  return true;
}

}  // namespace engine
