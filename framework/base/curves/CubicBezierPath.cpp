/*
 * Builds a path of cubic Bezier curves joined end to end and evaluates it. All control points lie
 * in one list, where curve s uses the points 3s to 3s + 3 and so shares its ends with its
 * neighbours. InterpolatePoints() makes that list from knots and stores it through
 * SetControlVerts(). A path parameter has the curve in its whole part and the place on it in its
 * fraction; Find() splits it, and ComputeClosestParam() puts one together.
 */
#include "framework/base/curves/CubicBezierPath.h"

#include <limits>
#include <stdexcept>

#include "framework/base/values/MathUtil.h"

using namespace engine;
using MirelUtils::MathUtil;

namespace MirelPaths {

void CubicBezierPath::SetControlVerts(const std::vector<Vector3>& cvs, Type newType) {
  type = newType;
  controlVerts = cvs;
}

void CubicBezierPath::InterpolatePoints(const std::vector<Vector3>& knots, Type newType) {
  bool closed = newType == Type::Closed;
  int count = static_cast<int>(knots.size());
  if (count < (closed ? 1 : 2)) throw std::invalid_argument("A path needs more points.");
  // Four knots give 10 points for an open path, and 13 for a closed one, whose last point repeats
  // the first.
  std::vector<Vector3> verts(closed ? 3 * count + 1 : 3 * count - 2);
  for (int i = 0; i < count; ++i) verts[3 * i] = knots[i];
  if (closed) verts.back() = knots[0];
  if (!closed) {
    // The outer handles of an open path lie a quarter of the way to the next knot: knots at 0 and
    // 8 give handles at 2 and 6.
    verts[1] = knots[0] + (knots[1] - knots[0]) / 4;
    verts[3 * count - 4] = knots[count - 1] + (knots[count - 2] - knots[count - 1]) / 4;
  }
  // The handles around a knot lie on the line that halves the way from its neighbour to the next one.
  for (int k = 1; k < (closed ? count + 1 : count - 1); ++k) {
    // On a closed path k runs up to count, where k % count is 0, so the first knot gets its
    // handles last.
    const Vector3 &before = knots[k - 1], &knot = knots[k % count], &after = knots[(k + 1) % count];
    float a = Distance(before, knot), b = Distance(after, knot);
    // Computed only if both distances differ from 0, as they are divided by. Knots at 0, 8 and 16
    // on a line give a length of (8 + 8) / 8 = 2, so handles at 6 and 10.
    Vector3 reach;
    if (a != 0 && b != 0)
      reach = ((after - knot) / b - (before - knot) / a).Normalized() * ((a + b) * 0.125f);
    verts[3 * k - 1] = knot - reach;
    // The wrap puts the last handle behind the first knot: with four knots and k = 4, 13 % 12 = 1.
    verts[closed ? (3 * k + 1) % (3 * count) : 3 * k + 1] = knot + reach;
  }
  SetControlVerts(verts, newType);
}

CubicBezierPath::Place CubicBezierPath::Find(float t) const {
  float end = GetMaxParam();
  // With an end of 3, the parameter 3.5 becomes 0.5 on a closed path and 3 on an open one. The end
  // itself isn't wrapped.
  if (IsClosed() && (t < 0 || t > end)) t = Repeat(t, end);
  t = Clamp(t, 0.0f, end);
  // The very end belongs to the last curve: with three curves, 3 gives curve 2 with a share of 1,
  // not a fourth one beyond the list.
  int segment = std::min(static_cast<int>(t), GetNumCurveSegments() - 1);
  return {&controlVerts[3 * segment], t - static_cast<float>(segment)};
}

Vector3 CubicBezierPath::GetPoint(float t) const {
  if (!IsValid()) return {};
  auto [p, share] = Find(t);
  return MathUtil::Bezier(p[0], p[1], p[2], p[3], share);
}

Vector3 CubicBezierPath::GetTangent(float t) const {
  if (!IsValid()) return {};
  auto [p, share] = Find(t);
  return MathUtil::BezierTangent(p[0], p[1], p[2], p[3], share);
}

float CubicBezierPath::ComputeApproxLength() const {
  float length = 0;
  // Adds up the straight lines between the ends of the curves, so a bent path is longer than the
  // result.
  for (int s = 0; s < GetNumCurveSegments(); ++s)
    length += Distance(controlVerts[3 * s], controlVerts[3 * s + 3]);
  return length;
}

float CubicBezierPath::ComputeClosestParam(const Vector3& pos, float paramThreshold) const {
  float best = std::numeric_limits<float>::max(), param = 0;
  for (int s = 0; s < GetNumCurveSegments(); ++s) {
    const Vector3* p = &controlVerts[3 * s];
    float t = CubicBezierCurveUtil::GetClosestParam(pos, p[0], p[1], p[2], p[3], paramThreshold);
    float distance = (MathUtil::Bezier(p[0], p[1], p[2], p[3], t) - pos).SqrLength();
    // At equal distance the earlier curve wins. Without curves the result stays 0.
    if (distance < best) {
      best = distance;
      param = static_cast<float>(s) + t;
    }
  }
  return param;
}

float CubicBezierCurveUtil::GetClosestParam(const Vector3& pos, const Vector3& p0, const Vector3& p1,
                                            const Vector3& p2, const Vector3& p3, float paramThreshold) {
  // Squared distances compare in the same order and need no root.
  auto distance = [&](float t) { return (MathUtil::Bezier(p0, p1, p2, p3, t) - pos).SqrLength(); };
  float begin = 0, end = 1, mid = 0.5f;
  // Numbers can't be halved for ever: a threshold of 0 ends, too.
  while (end - begin >= paramThreshold && begin < mid && mid < end) {
    // Compares the middles of both halves and keeps the nearer half: if 0.25 is nearer than 0.75,
    // the range 0 to 1 becomes 0 to 0.5. A tie keeps the upper half.
    bool lowerIsNearer = distance((mid + end) / 2) > distance((begin + mid) / 2);
    (lowerIsNearer ? end : begin) = mid;
    mid = (begin + end) / 2;
  }
  return mid;
}

}  // namespace MirelPaths
