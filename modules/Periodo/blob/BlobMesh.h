#pragma once
// How a soft blob is drawn: a fan of triangles around its middle, whose rim is a smooth curve.
#include "engine/render/Mesh.h"
#include "modules/Periodo/blob/BezierCurves.h"

namespace Periodo {

class BlobMesh {
 public:
  explicit BlobMesh(int subDivisions) : subDivisions_(subDivisions) {}
  void UpdateBoneCount(size_t bones);
  void UpdateVertices(const std::vector<engine::Vector2>& path);
  const engine::Ref<engine::Mesh>& GetMesh() const { return mesh_; }

 private:
  int subDivisions_;
  engine::Ref<engine::Mesh> mesh_ = engine::MakeAsset<engine::Mesh>();
  BezierCurves curve_{size_t{0}};
};

}  // namespace Periodo
