#pragma once
// A closed curve through a ring of points, one cubic a point.
#include <vector>

#include "engine/core/Math.h"

namespace Periodo {

class BezierCurves {
 public:
  using Vector2 = engine::Vector2;
  explicit BezierCurves(std::vector<Vector2> path);
  explicit BezierCurves(size_t curves) : BezierCurves(std::vector<Vector2>(curves)) {}

  void SwapPath(const std::vector<Vector2>& path);  // of the same length
  float CalculateRelativeLength();                  // of the whole ring, roughly
  void ScaleTangents(size_t point, float scale);
  // At a point's index and a share of the way to the next one.
  Vector2 Evaluate(float at) const;
  // At a length along the ring, once that was calculated.
  Vector2 EvaluateRelative(float at) const;
  size_t Count() const { return pathPoints_.size(); }

 private:
  size_t Next(size_t point) const { return point + 1 < pathPoints_.size() ? point + 1 : 0; }
  Vector2 Evaluate(size_t segment, float share) const;
  void PlaceTangents();
  std::vector<Vector2> pathPoints_, inTangents_, outTangents_;
  std::vector<float> relativeLength_, relativePos_;
};

}  // namespace Periodo
