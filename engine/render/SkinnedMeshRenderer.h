#pragma once
// A mesh that bends with its bones and changes with its blend shapes.
#include "engine/render/Renderer.h"

namespace engine {

class SkinnedMeshRenderer : public MeshRenderer {
 public:
  void Fields(FieldVisitor& f) override;

  // One for each of the mesh's bind poses. Missing ones stand for the renderer's own object.
  const std::vector<Ref<SceneObject>>& Bones() const { return m_Bones; }
  void SetBones(std::vector<Ref<SceneObject>> bones) { m_Bones = std::move(bones); }

  // 0..100, by the mesh's order.
  float BlendShapeWeight(int index) const;
  void SetBlendShapeWeight(int index, float weight);

  // A copy of the mesh as it stands now, in the space of the renderer's position and rotation; its scale is
  // baked in.
  Ref<Mesh> Bake() const;
  // As it is drawn now, in the space of the root bone or the renderer's own object. It changes with the next
  // pose.
  const Ref<Mesh>& BentMesh();

  Bounds WorldBounds() const override;  // follows the pose
  void Submit(DrawList& list, const Camera& camera) override;

 private:
  struct BoneBox {
    int bone;
    Bounds bounds;  // of its vertices, in the mesh's space
  };
  const SceneObject& Root() const { return m_RootBone ? *m_RootBone : Owner(); }
  const SceneObject& Bone(size_t index) const;
  std::vector<Matrix4> Pose(const Matrix4& toSpace) const;  // a matrix for each bone
  // Where the shapes move the vertices, before any bone does.
  struct Shaped {
    std::vector<Vector3> positions, normals;
  };
  bool IsShaped() const;
  void Shape(Shaped& shaped) const;
  void Bend(Mesh& target, const Shaped* shaped, const std::vector<Matrix4>& pose) const;
  void MeasureBones() const;

  std::vector<Ref<SceneObject>> m_Bones;
  Ref<SceneObject> m_RootBone;  // what shaders see as the object: none, the renderer's own
  std::vector<float> m_BlendWeights;

  Ref<Mesh> bent_, bentFrom_;  // what is drawn, and the mesh that it was made of
  std::vector<Matrix4> bentPose_;
  std::vector<float> bentWeights_;
  Shaped shaped_;
  uint32_t bentVersion_ = 0;
  mutable std::vector<BoneBox> boxes_;
  mutable const Mesh* boxesOf_ = nullptr;
  mutable uint32_t boxesVersion_ = 0;
};

}  // namespace engine
