#include "framework/base/spare/SplinePathFlattener.h"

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
  MirelPaths::PathData data;
  data.SetVertices(m_PathPoints);
  return data.Distances;
}

std::vector<Vector2> SplinePathFlattener::SetTangents() const {
  MirelPaths::PathData data;
  data.SetVertices(m_PathPoints);
  return data.Tangents;
}

}  // namespace MirelPaths
