/*
 * Turns stored points into a ribbon, and gives the bounds of that band in the world. Both go
 * through Place, so that bounds and drawing agree on the space of the points.
 */
#include "engine/render/LineRenderer.h"

#include "engine/render/Camera.h"

namespace engine {

void LineRenderer::Fields(FieldVisitor& f) {
  Renderer::Fields(f);
  f("m_Positions", m_Positions);
  f("m_Style", m_Style);
  f("m_Loop", m_Loop);
  f("m_UseWorldSpace", m_UseWorldSpace);
}

Matrix4 LineRenderer::Place() const { return m_UseWorldSpace ? Matrix4() : Owner().LocalToWorld(); }

Bounds LineRenderer::WorldBounds() const {
  if (m_Positions.empty()) return {Owner().Position(), {}};
  Matrix4 place = Place();
  Vector3 first = place.Point(m_Positions[0]);
  Bounds bounds{first, {}};
  for (const Vector3& p : m_Positions) bounds.Encapsulate(place.Point(p));
  return Widened(bounds, m_Style);
}

void LineRenderer::Submit(DrawList& list, const Camera& camera) {
  std::vector<RibbonPoint> points;
  float length = 0;
  // A loop of more than two points ends at its first again: with 4 points, i reaches 4, and 4 % 4
  // is 0.
  for (size_t i = 0; i < m_Positions.size() + (m_Loop && m_Positions.size() > 2); ++i) {
    const Vector3& position = m_Positions[i % m_Positions.size()];
    if (i > 0) length += Distance(position, points.back().position);
    points.push_back({position, length});
  }
  // Until here share holds the distance from the start; points that all coincide get 0.
  for (RibbonPoint& point : points) point.share = length > 0 ? point.share / length : 0;
  AddRibbon(list, camera, mesh_, points, m_Style, Place());
}

}  // namespace engine
