/*
 * Finds the point of a segment or a triangle closest to a given one; the triangle tries its face
 * first, then its edges.
 */
#include "engine/physics3d/Sweep.h"

namespace engine {

Vector3 ClosestOnSegment(const Vector3& p, const Vector3& a, const Vector3& b) {
  Vector3 way = b - a;
  float square = way.SqrLength();
  // Where a and b coincide, a is the answer and nothing is divided by zero.
  return square > 0 ? a + way * Clamp01(Dot(p - a, way) / square) : a;
}

Vector3 ClosestOnTriangle(const Vector3& p, const Vector3& a, const Vector3& b, const Vector3& c) {
  Vector3 ab = b - a, ac = c - a, normal = Cross(ab, ac);
  float square = normal.SqrLength();
  if (square > 0) {
    // Above the face: straight down to it.
    Vector3 ap = p - a;
    // Barycentric weights, both still multiplied by square.
    float v = Dot(Cross(ap, ac), normal), w = Dot(Cross(ab, ap), normal);
    if (v >= 0 && w >= 0 && v + w <= square) return p - normal * (Dot(ap, normal) / square);
  }
  Vector3 best = ClosestOnSegment(p, a, b);
  for (const Vector3& other : {ClosestOnSegment(p, b, c), ClosestOnSegment(p, c, a)})
    if ((other - p).SqrLength() < (best - p).SqrLength()) best = other;
  return best;
}

}  // namespace engine
