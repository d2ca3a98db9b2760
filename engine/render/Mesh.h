#pragma once
// Triangles, kept readable. Front faces are clockwise as seen.
#include <cstdint>
#include <vector>

#include "engine/core/Math.h"
#include "engine/scene/Asset.h"

namespace engine {

struct BoneWeight {
  uint8_t bone[4] = {0, 0, 0, 0};
  float weight[4] = {1, 0, 0, 0};
};

// How far each vertex moves at weight 100.
struct BlendShape {
  std::string name;
  std::vector<Vector3> positions, normals;
};

class Mesh : public Asset {
 public:
  ~Mesh() override;
  void Fields(FieldVisitor& f) override;

  // Written directly; Changed() afterwards. Lists other than positions may be empty.
  std::vector<Vector3> positions, normals;
  std::vector<Vector4> tangents;
  std::vector<Vector2> uv, uv2;
  std::vector<Color32> colors;
  std::vector<std::vector<uint32_t>> triangles{1};  // one list a submesh
  std::vector<BoneWeight> boneWeights;
  std::vector<Matrix4> bindPoses;
  std::vector<BlendShape> blendShapes;
  enum class Topology : uint8_t { kTriangles, kLines, kPoints } topology = Topology::kTriangles;

  void Changed() { changed_ = true; }
  void Clear();
  const Bounds& GetBounds() const { return bounds_; }
  void SetBounds(const Bounds& bounds) { bounds_ = bounds; }
  void RecalculateBounds();
  void RecalculateNormals();
  int VertexCount() const { return static_cast<int>(positions.size()); }

  static Ref<Mesh> Quad(float width = 1, float height = 1, Vector2 pivot = {0.5f, 0.5f});
  struct Part {
    Ref<Mesh> mesh;
    Matrix4 place;
    int submesh = 0;
  };
  static Ref<Mesh> Combine(const std::vector<Part>& parts);  // into one submesh

  // For the renderer.
  struct Gpu;
  const Gpu& Upload() const;
  static int Count();

 private:
  Bounds bounds_;
  mutable bool changed_ = true;
  mutable Gpu* gpu_ = nullptr;
};

}  // namespace engine
