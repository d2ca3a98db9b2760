#pragma once
// The two meshes of a circular wipe: a disc round a point of the screen, and the ring that covers everything
// outside it.
#include "engine/render/Camera.h"
#include "engine/render/Mesh.h"

namespace VornaletBundle {

class CircularBlockerMeshGenerator {
 public:
  // At a distance from the camera; the meshes are in the camera's own space.
  CircularBlockerMeshGenerator(engine::Ref<engine::Camera> camera, float distanceFromCamera, int pointCount);
  void SetFocus(engine::Vector2 viewportPoint) { m_Focus = viewportPoint; }
  // 0: the disc is a point; 1: it reaches the farthest corner.
  void UpdateMeshes(float t);
  const engine::Ref<engine::Mesh>& InnerMesh() const { return m_InnerMesh; }
  const engine::Ref<engine::Mesh>& OuterMesh() const { return m_OuterMesh; }

 private:
  engine::Ref<engine::Camera> m_Camera;
  engine::Vector2 m_Focus{0.5f, 0.5f};
  float m_DistanceFromCamera;
  uint32_t m_PointCount;
  engine::Ref<engine::Mesh> m_InnerMesh, m_OuterMesh;
};

}  // namespace VornaletBundle
