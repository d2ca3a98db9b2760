/*
 * Lays a smooth closed curve through a ring of points, with two handles at each point that follow
 * from its neighbours. A place on it is asked for either by point index and share, or by length;
 * the latter needs CalculateRelativeLength first, which fills the tables that EvaluateRelative
 * searches.
 */
#include "modules/Periodo/blob/BezierCurves.h"

#include <algorithm>

using namespace engine;

namespace Periodo {

BezierCurves::BezierCurves(std::vector<Vector2> path) : pathPoints_(std::move(path)) {
  inTangents_.resize(pathPoints_.size());
  outTangents_.resize(pathPoints_.size());
  PlaceTangents();
}

void BezierCurves::SwapPath(const std::vector<Vector2>& path) {
  // Surplus points are dropped, and a shorter path leaves the old points at the end.
  std::copy_n(path.begin(), std::min(path.size(), pathPoints_.size()), pathPoints_.begin());
  PlaceTangents();
}

// Both handles of a point lie along the way from the point before it to the one after it.
void BezierCurves::PlaceTangents() {
  const size_t count = pathPoints_.size();
  for (size_t i = 0; i < count; ++i) {
    // Adding count before taking 1 keeps the unsigned index from wrapping below zero at the first
    // point. For neighbours at (0, 0) and (4, 0) the way is (1, 0), so a point at (2, 1) gets
    // handles at (1, 1) and (3, 1).
    const Vector2 way = (pathPoints_[Next(i)] - pathPoints_[(i + count - 1) % count]) / 4;
    inTangents_[i] = pathPoints_[i] - way;
    outTangents_[i] = pathPoints_[i] + way;
  }
}

// Holds until the next SwapPath, which places all handles anew. Lengths calculated earlier don't
// follow the change.
void BezierCurves::ScaleTangents(size_t point, float scale) {
  const Vector2 at = pathPoints_[point];
  inTangents_[point] = at + (inTangents_[point] - at) * scale;
  outTangents_[point] = at + (outTangents_[point] - at) * scale;
}

float BezierCurves::CalculateRelativeLength() {
  float total = 0;
  relativeLength_.clear();
  relativePos_.clear();
  for (size_t i = 0; i < pathPoints_.size(); ++i) {
    const size_t next = Next(i);
    relativePos_.push_back(total);
    // The three sides of the control polygon stand in for the arc, which is at most that long.
    relativeLength_.push_back(Distance(pathPoints_[i], outTangents_[i]) +
                              Distance(outTangents_[i], inTangents_[next]) +
                              Distance(inTangents_[next], pathPoints_[next]));
    total += relativeLength_.back();
  }
  return total;
}

Vector2 BezierCurves::Evaluate(size_t segment, float share) const {
  const Vector2 a = pathPoints_[segment], b = outTangents_[segment], c = inTangents_[Next(segment)],
                d = pathPoints_[Next(segment)];
  const Vector2 ab = Lerp(a, b, share), bc = Lerp(b, c, share), cd = Lerp(c, d, share);
  return Lerp(Lerp(ab, bc, share), Lerp(bc, cd, share), share);
}

Vector2 BezierCurves::Evaluate(float at) const {
  const auto segment = static_cast<size_t>(std::max(0, FloorToInt(at)));
  return Evaluate(std::min(segment, Count() - 1), at - static_cast<float>(segment));
}

Vector2 BezierCurves::EvaluateRelative(float at) const {
  size_t segment = 0;
  while (segment + 1 < Count() && relativePos_[segment + 1] <= at) ++segment;
  const float length = relativeLength_[segment];
  // With lengths 2 and 3, a length of 3.5 falls into segment 1 at (3.5 - 2) / 3 = 0.5. Points that
  // coincide give a length of 0, which must not be divided by.
  return Evaluate(segment, length > 0 ? (at - relativePos_[segment]) / length : 0);
}

}  // namespace Periodo
