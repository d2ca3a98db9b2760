/*
 * Turns the stored m_PathPoints into running lengths and directions. Both lists are built anew on
 * each call with one entry per point, so one index serves all three.
 */
#include "framework/mirelpaths/SplinePathFlattener.h"

using namespace engine;

namespace MirelPaths {

void SplinePathFlattener::Fields(FieldVisitor& f) {
  f("Resolution", Resolution);
  f("m_ControlVerts", m_ControlVerts);
  f("m_PathPoints", m_PathPoints);
}

Ref<Path> SplinePathFlattener::Path() {
  if (!m_Path) m_Path = Get<MirelPaths::Path>();
  return m_Path;
}

std::vector<float> SplinePathFlattener::SetDistances() const {
  std::vector<float> distances;
  // Points (0,0), (3,4), (3,10) give 0, 5, 11. No points give an empty list.
  for (size_t i = 0; i < m_PathPoints.size(); ++i)
    distances.push_back(i == 0 ? 0 : distances.back() + Distance(m_PathPoints[i - 1], m_PathPoints[i]));
  return distances;
}

std::vector<Vector2> SplinePathFlattener::SetTangents() const {
  std::vector<Vector2> tangents;
  for (size_t i = 1; i < m_PathPoints.size(); ++i)
    tangents.push_back((m_PathPoints[i] - m_PathPoints[i - 1]).Normalized());
  // The last point has no segment after it, so it repeats the direction before; a single point
  // gets Vector2().
  if (!m_PathPoints.empty()) tangents.push_back(tangents.empty() ? Vector2() : tangents.back());
  return tangents;
}

}  // namespace MirelPaths
