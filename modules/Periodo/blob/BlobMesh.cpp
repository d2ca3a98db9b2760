/*
 * Builds and bends the triangle fan that draws a soft blob. UpdateBoneCount lays out the vertices
 * and triangles and must come first; UpdateVertices then moves the rim along the curve and reports
 * the change to the mesh.
 */
#include "modules/Periodo/blob/BlobMesh.h"

using namespace engine;

namespace Periodo {

void BlobMesh::UpdateBoneCount(size_t bones) {
  const size_t rim = bones * static_cast<size_t>(subDivisions_);
  mesh_->positions.assign(rim + 1, {});
  mesh_->normals.assign(rim + 1, {0, 0, -1});
  mesh_->uv.assign(rim + 1, {0.5f, 0.5f});
  std::vector<uint32_t>& triangles = mesh_->triangles[0];
  triangles.clear();
  // Vertex 0 is the middle, and the last triangle closes the ring: a rim of four ends with 0, 4,
  // 1.
  for (uint32_t i = 0; i < rim; ++i) triangles.insert(triangles.end(), {0, i + 1, i + 1 < rim ? i + 2 : 1});
  curve_ = BezierCurves(bones);
}

// The picture is laid by direction from the middle: the rim shows its edge.
void BlobMesh::UpdateVertices(const std::vector<Vector2>& path) {
  const size_t rim = mesh_->positions.size() - 1;
  if (rim < 2) return;
  curve_.SwapPath(path);
  for (size_t i = 0; i < rim; ++i) {
    // Spreads the rim evenly over the path: with 8 points and 32 rim vertices, vertex 6 is taken
    // at 1.5.
    const float at = static_cast<float>(i * path.size()) / static_cast<float>(rim);
    const Vector2 place = curve_.Evaluate(at), way = place.Normalized();
    mesh_->positions[i + 1] = place;
    mesh_->normals[i + 1] = way;
    mesh_->uv[i + 1] = way * 0.5f + Vector2(0.5f, 0.5f);
  }
  mesh_->RecalculateBounds();
  mesh_->Changed();
}

}  // namespace Periodo
