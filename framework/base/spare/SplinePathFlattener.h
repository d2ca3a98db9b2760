#pragma once
// For authoring: the points of a path, from which its data is made.
#include "framework/base/curves/CubicBezierPath.h"
#include "framework/base/curves/Path.h"

namespace MirelPaths {

class SplinePathFlattener : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  int Resolution = 0;
  CubicBezierPath Bezier;

  const std::vector<engine::Vector3>& ControlVerts() const { return m_ControlVerts; }
  std::vector<engine::Vector2>& PathPoints() { return m_PathPoints; }
  void SetPathPoints(std::vector<engine::Vector2> points) { m_PathPoints = std::move(points); }
  engine::Ref<MirelPaths::Path> Path();
  engine::Ref<MirelPaths::PathData> PathData() { return Path()->Data(); }

  // What PathData::Distances and PathData::Tangents are for the points.
  std::vector<float> SetDistances() const;
  std::vector<engine::Vector2> SetTangents() const;

 private:
  std::vector<engine::Vector3> m_ControlVerts;
  std::vector<engine::Vector2> m_PathPoints;
  engine::Ref<MirelPaths::Path> m_Path;
};

}  // namespace MirelPaths
