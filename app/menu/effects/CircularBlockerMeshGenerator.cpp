/*
 * Builds a disc and a surrounding ring that share one edge, for a growing or shrinking hole in the
 * view. The constructor lays down the triangles once; UpdateMeshes then only moves the points. A
 * new focus shows after the next UpdateMeshes.
 */
#include "app/menu/effects/CircularBlockerMeshGenerator.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace VornaletBundle {

CircularBlockerMeshGenerator::CircularBlockerMeshGenerator(Ref<Camera> camera, float distance, int pointCount)
    : m_Camera(std::move(camera)),
      m_DistanceFromCamera(distance),
      m_PointCount(static_cast<uint32_t>(pointCount)),
      m_InnerMesh(MakeAsset<Mesh>()),
      m_OuterMesh(MakeAsset<Mesh>()) {
  m_InnerMesh->SetName("InnerMesh");
  m_OuterMesh->SetName("OuterMesh");
  uint32_t n = m_PointCount;
  for (uint32_t i = 0; i < n; ++i) {
    uint32_t next = (i + 1) % n;
    // Point 0 is the centre and the rim starts at 1. With 4 points the last triangle is 0, 1, 4,
    // which closes the circle.
    for (uint32_t index : {0u, next + 1, i + 1}) m_InnerMesh->triangles[0].push_back(index);
    // Points 0 to n - 1 are the inner circle, n to 2n - 1 the outer one. Each step joins them with
    // two triangles.
    for (uint32_t index : {i, next, i + n, i + n, next, next + n}) m_OuterMesh->triangles[0].push_back(index);
  }
  UpdateMeshes(0);
}

void CircularBlockerMeshGenerator::UpdateMeshes(float t) {
  auto local = [&](float x, float y) {
    return m_Camera->Owner().InverseTransformPoint(m_Camera->ViewportToWorld({x, y, m_DistanceFromCamera}));
  };
  Vector3 focus = local(m_Focus.x, m_Focus.y), low = local(0, 0), high = local(1, 1);
  float farX = std::max(std::fabs(high.x - focus.x), std::fabs(focus.x - low.x));
  float farY = std::max(std::fabs(high.y - focus.y), std::fabs(focus.y - low.y));
  // The distance to the farthest corner: 4 across and 3 up give 5, so a t of 0.5 makes a radius of
  // 2.5.
  float reach = std::sqrt(farX * farX + farY * farY), radius = Clamp01(t) * reach;

  auto circle = [&](std::vector<Vector3>& points, float r) {
    for (uint32_t i = 0; i < m_PointCount; ++i) {
      float angle = 2 * kPi * static_cast<float>(i) / static_cast<float>(m_PointCount);
      points.push_back({focus.x + r * std::cos(angle), focus.y + r * std::sin(angle), 0});
    }
  };
  m_InnerMesh->positions = {{focus.x, focus.y, 0}};
  circle(m_InnerMesh->positions, radius);
  m_OuterMesh->positions.clear();
  circle(m_OuterMesh->positions, radius);
  // The extra unit keeps the ring from vanishing at t = 1.
  circle(m_OuterMesh->positions, reach + 1);
  for (const Ref<Mesh>& mesh : {m_InnerMesh, m_OuterMesh}) {
    mesh->RecalculateBounds();
    mesh->Changed();
  }
}

}  // namespace VornaletBundle
