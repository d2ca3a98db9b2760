#pragma once
// Triangles, kept readable. Front faces are clockwise as seen.
#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/Math.h"
#include "engine/scene/Asset.h"

namespace engine {

class ByteReader;
class ByteWriter;

struct BoneWeight {
  uint8_t bone[4] = {0, 0, 0, 0};
  float weight[4] = {1, 0, 0, 0};
  void Fields(FieldVisitor& f);
};

// How far vertices move at weight 100.
struct BlendShape {
  std::string name;
  std::vector<Vector3> positions, normals;
  std::vector<uint32_t> vertices;  // which ones; none: all, in their order
  void Fields(FieldVisitor& f);
};

// What a mesh is made of, without being an object: it can be worked on beside the frame.
struct MeshLists {
  // Lists other than positions may be empty.
  std::vector<Vector3> positions, normals;
  std::vector<Vector4> tangents;
  std::vector<Vector2> uv, uv2;
  std::vector<Color32> colors;
  std::vector<std::vector<uint32_t>> triangles{1};  // one list a submesh
  std::vector<BoneWeight> boneWeights;
  std::vector<Matrix4> bindPoses;
  std::vector<BlendShape> blendShapes;

  Bounds BoundsOfPositions() const;
  // For what is made once and read often; small rather than exact.
  void Write(ByteWriter& out) const;
  void Read(ByteReader& in);  // throws ContentError
};

class Mesh : public Asset, public MeshLists {
 public:
  Mesh();
  ~Mesh() override;
  void Fields(FieldVisitor& f) override;
  void OnLoaded() override;

  // The lists are written directly; Changed() afterwards.
  enum class Topology : uint8_t { kTriangles, kLines, kPoints } topology = Topology::kTriangles;

  void Changed() { ++version_; }
  uint32_t Version() const { return version_; }  // grows with every change
  void Clear();
  Ref<Mesh> Copy() const;
  const Bounds& GetBounds() const { return bounds_; }
  void SetBounds(const Bounds& bounds) { bounds_ = bounds; }
  void RecalculateBounds() { bounds_ = BoundsOfPositions(); }
  void RecalculateNormals();
  int VertexCount() const { return static_cast<int>(positions.empty() ? sentVertices_ : positions.size()); }
  int CornerCount(int submesh) const;
  // Nobody reads or changes its lists any more: they are given back as soon as it has been drawn. Its bounds stay.
  void OnlyDraw() { isOnlyDrawn_ = true; }
  bool IsOnlyDrawn() const { return isOnlyDrawn_; }

  static Ref<Mesh> Quad(float width = 1, float height = 1, Vector2 pivot = {0.5f, 0.5f});
  struct Part {
    Ref<Mesh> mesh;
    Matrix4 place;
    int submesh = 0;
  };
  static Ref<Mesh> Combine(const std::vector<Part>& parts);  // into one submesh

  static int Count();  // all that exist, for tests that look for leaks

  // For the renderer: binds the mesh's buffers, uploaded when they have changed.
  void Bind();
  int FirstIndex(int submesh) const;  // in the index buffer

 private:
  void Upload();
  void GiveBackLists();
  Bounds bounds_;
  uint32_t version_ = 1;
  uint32_t uploaded_ = 0;  // the version that the GPU has
  unsigned vertexArray_ = 0, vertices_ = 0, indices_ = 0;
  size_t capacity_[2] = {0, 0};  // bytes of those two buffers
  bool isOnlyDrawn_ = false;
  uint32_t sentSlots_ = 0;  // a bit for each list that the GPU has
  size_t sentVertices_ = 0;
  std::vector<size_t> sentCorners_;  // of each submesh, once the lists are given back
  int context_ = 0;
};

}  // namespace engine
