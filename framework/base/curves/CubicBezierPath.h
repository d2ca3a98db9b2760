#pragma once
// A smooth path through given points: a chain of cubic Bezier segments. Parameters count in segments: 1.5 is
// the middle of the second one. An open path ends at its ends, a closed one goes on from its start.
#include <vector>

#include "engine/core/Math.h"

namespace MirelPaths {

class CubicBezierPath {
 public:
  using Vector3 = engine::Vector3;
  enum class Type { Open, Closed };

  CubicBezierPath() = default;
  // An open path needs two points, a closed one needs one; fewer throw std::invalid_argument.
  explicit CubicBezierPath(const std::vector<Vector3>& knots, Type type = Type::Open) {
    InterpolatePoints(knots, type);
  }
  void InterpolatePoints(const std::vector<Vector3>& knots, Type type);
  // Segment s has the vertices 3s to 3s + 3.
  void SetControlVerts(const std::vector<Vector3>& cvs, Type type);
  void Clear() { *this = {}; }

  Vector3 GetPoint(float t) const;  // zero for a path without segments
  Vector3 GetTangent(float t) const;
  Vector3 GetPointNorm(float t) const { return GetPoint(t * GetMaxParam()); }  // 0..1 is the whole path
  Vector3 GetTangentNorm(float t) const { return GetTangent(t * GetMaxParam()); }

  Type GetPathType() const { return type; }
  bool IsClosed() const { return type == Type::Closed; }
  bool IsValid() const { return GetNumCurveSegments() > 0; }
  int GetNumCurveSegments() const { return (GetNumControlVerts() - 1) / 3; }
  float GetMaxParam() const { return static_cast<float>(GetNumCurveSegments()); }
  int GetNumControlVerts() const { return static_cast<int>(controlVerts.size()); }
  const std::vector<Vector3>& GetControlVerts() const { return controlVerts; }

  float ComputeApproxLength() const;  // along straight lines between the points
  float ComputeApproxParamPerUnitLength() const { return GetMaxParam() / ComputeApproxLength(); }
  float ComputeApproxNormParamPerUnitLength() const { return 1 / ComputeApproxLength(); }
  float ComputeClosestParam(const Vector3& pos, float paramThreshold) const;
  // Counts in segments, too; only the threshold is a share of the whole path.
  float ComputeClosestNormParam(const Vector3& pos, float paramThreshold) const {
    return ComputeClosestParam(pos, paramThreshold * GetMaxParam());
  }

 private:
  struct Place {
    const Vector3* p;  // the segment's four vertices
    float t;           // 0..1 in it
  };
  Place Find(float t) const;
  Type type = Type::Open;
  std::vector<Vector3> controlVerts;
};

class CubicBezierCurveUtil {
 public:
  // Where on one segment the point is nearest, by halving; it can settle on a place that is nearest only
  // around itself.
  static float GetClosestParam(const engine::Vector3& pos, const engine::Vector3& p0,
                               const engine::Vector3& p1, const engine::Vector3& p2,
                               const engine::Vector3& p3, float paramThreshold);
};

}  // namespace MirelPaths
