#pragma once
// The water of one segment, and its walls where the map ends.
#include "engine/core/Fields.h"
#include "engine/render/Renderer.h"

namespace Wildmere {

class SegmentWater final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("EdgeMaterial", EdgeMaterial); }
  void Init(int segmentId, float size, int edge_x, int edge_z);
  void UpdateMesh();
  void OnLateFrame() override;

 private:
  void Sort();
  struct WaterEdge {
    engine::Vector3 Normal;
    int Side;
    engine::Ref<engine::Mesh> EdgeMesh;
  };
  engine::Ref<engine::Material> EdgeMaterial;
  engine::Ref<engine::Mesh> waterMesh_;
  std::vector<WaterEdge> edges_;  // the one along x first
  engine::Vector2 middle_;
  int segmentId = 0;
};

}  // namespace Wildmere
