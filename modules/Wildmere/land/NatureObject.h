#pragma once
// What grows on the land: kinds of trees, and every single plant.
#include <vector>

#include "engine/render/Mesh.h"
#include "modules/Wildmere/land/CollisionRefObject.h"

namespace Wildmere {

class NatureSegment;

enum class NatureObjectCategory { Tree, SubFoilage };

// Where a bird sits, in the space of its tree.
struct BirdPlacement {
  engine::Vector3 position, rotation;  // degrees; it looks along z
  void Fields(engine::FieldVisitor& f) { f("position", position), f("rotation", rotation); }
};

// A kind of tree.
class NatureObject final : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnLoaded() override;
  NatureObjectCategory Category = NatureObjectCategory::Tree;
  engine::Ref<engine::Mesh> SharedMesh, SharedLODMesh, SharedShadowMesh;  // in detail, simple, lying flat
  float Radius = 1, StemRadius = 1;                                       // full grown
  float StemLength = 0;  // so deep it stands while it is small
  std::vector<BirdPlacement> BirdPlacements;
};

// Plants share one picture, which lies on all sides of them. The wind moves their points by how high they are
// above the foot: that is the second texture coordinate's y.
void MapPlant(const engine::Ref<engine::Mesh>& mesh);

class NatureObjectInstance : public CollisionRefObject {
 public:
  using Vector3 = engine::Vector3;
  using Quaternion = engine::Quaternion;
  NatureObjectInstance(const Vector3& positions, const Vector3& scale, const Quaternion& rotation,
                       CollisionRef collsionRefPtr, float radius);
  virtual void UpdateTransform();
  virtual bool Update() { return true; }  // false: nothing is left of it
  void Destroy() override;

  Vector3 Positions;
  Quaternion Rotation;
  Vector3 Scale;
  engine::Mesh::Part MeshCombineInstance;  // its part of the segment's mesh
  NatureSegment* Segment = nullptr;
  bool HasFrozzen = false;  // it is in there
  engine::Bounds CullingBounds;
  // Those of a mesh where it stands.
  void UpdateCullingBounds(const engine::Mesh& mesh);
};

}  // namespace Wildmere
