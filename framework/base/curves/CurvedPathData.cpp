/*
 * Samples the smooth curve through the content's points into straight pieces on loading;
 * SetVertices then derives the tangents and distances, so none are read from content.
 */
#include "framework/base/curves/CurvedPathData.h"

#include "framework/base/curves/CubicBezierPath.h"

using namespace engine;

namespace MirelPaths {

void CurvedPathData::OnLoaded() {
  CubicBezierPath curve(std::vector<Vector3>(m_Points.begin(), m_Points.end()));
  // Two segments at a resolution of 12 give 24 pieces and 25 vertices, both ends included.
  int pieces = std::max(m_Resolution, 1) * curve.GetNumCurveSegments();
  std::vector<Vector2> vertices;
  for (int i = 0; i <= pieces; ++i)
    vertices.push_back(curve.GetPointNorm(static_cast<float>(i) / static_cast<float>(pieces)).XY());
  SetVertices(std::move(vertices));
}

}  // namespace MirelPaths
