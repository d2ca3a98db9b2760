#include "engine/render/SkinnedMeshRenderer.h"

#include <algorithm>

#include "engine/core/Fields.h"

namespace engine {

void SkinnedMeshRenderer::Fields(FieldVisitor& f) {
  MeshRenderer::Fields(f);
  f("m_Bones", m_Bones);
  f("m_RootBone", m_RootBone);
  f("m_BlendWeights", m_BlendWeights);
}

float SkinnedMeshRenderer::BlendShapeWeight(int index) const {
  return index >= 0 && index < static_cast<int>(m_BlendWeights.size()) ? m_BlendWeights[index] : 0;
}

void SkinnedMeshRenderer::SetBlendShapeWeight(int index, float weight) {
  if (index < 0 || !m_Mesh || index >= static_cast<int>(m_Mesh->blendShapes.size())) return;
  m_BlendWeights.resize(std::max(m_BlendWeights.size(), m_Mesh->blendShapes.size()));
  m_BlendWeights[index] = weight;
}

const SceneObject& SkinnedMeshRenderer::Bone(size_t index) const {
  return index < m_Bones.size() && m_Bones[index] ? *m_Bones[index] : Owner();
}

std::vector<Matrix4> SkinnedMeshRenderer::Pose(const Matrix4& toSpace) const {
  std::vector<Matrix4> pose;
  for (size_t i = 0; i < m_Mesh->bindPoses.size(); ++i)
    pose.push_back(toSpace * Bone(i).LocalToWorld() * m_Mesh->bindPoses[i]);
  if (pose.empty()) pose.push_back(toSpace * Owner().LocalToWorld());
  return pose;
}

// The vertices' share of each bone's matrix. Shapes are added first, in the mesh's own space.
void SkinnedMeshRenderer::Bend(Mesh& target, const std::vector<Matrix4>& pose) const {
  const Mesh& from = *m_Mesh;
  size_t count = from.positions.size();
  target.positions = from.positions;
  target.normals = from.normals;
  for (size_t s = 0; s < from.blendShapes.size(); ++s) {
    float share = BlendShapeWeight(static_cast<int>(s)) / 100;
    if (share == 0) continue;
    const BlendShape& shape = from.blendShapes[s];
    for (size_t i = 0; i < std::min(count, shape.positions.size()); ++i)
      target.positions[i] += shape.positions[i] * share;
    for (size_t i = 0; i < std::min(target.normals.size(), shape.normals.size()); ++i)
      target.normals[i] += shape.normals[i] * share;
  }
  static const BoneWeight whole;
  for (size_t i = 0; i < count; ++i) {
    const BoneWeight& weights = i < from.boneWeights.size() ? from.boneWeights[i] : whole;
    Vector3 position, normal;
    for (int b = 0; b < 4; ++b) {
      float weight = weights.weight[b];
      if (weight == 0) continue;
      const Matrix4& bone = pose[std::min<size_t>(weights.bone[b], pose.size() - 1)];
      position += bone.Point(target.positions[i]) * weight;
      if (i < target.normals.size()) normal += bone.Direction(target.normals[i]) * weight;
    }
    target.positions[i] = position;
    if (i < target.normals.size()) target.normals[i] = normal;
  }
  target.RecalculateBounds();
  target.Changed();
}

Ref<Mesh> SkinnedMeshRenderer::Bake() const {
  if (!m_Mesh) return nullptr;
  Ref<Mesh> baked = m_Mesh->Copy();
  baked->boneWeights.clear();
  baked->bindPoses.clear();
  baked->blendShapes.clear();
  Bend(*baked, Pose(Matrix4::Compose(Owner().Position(), Owner().Rotation(), {1, 1, 1}).Inverse()));
  for (Vector3& normal : baked->normals) normal = normal.Normalized();
  return baked;
}

void SkinnedMeshRenderer::MeasureBones() const {
  if (boxesOf_ == m_Mesh.Get() && boxesVersion_ == m_Mesh->Version()) return;
  boxesOf_ = m_Mesh.Get();
  boxesVersion_ = m_Mesh->Version();
  boxes_.clear();
  static const BoneWeight whole;
  auto add = [&](int bone, const Vector3& point) {
    for (BoneBox& box : boxes_)
      if (box.bone == bone) return box.bounds.Encapsulate(point);
    boxes_.push_back({bone, {point, {}}});
  };
  for (size_t i = 0; i < m_Mesh->positions.size(); ++i) {
    const BoneWeight& weights = i < m_Mesh->boneWeights.size() ? m_Mesh->boneWeights[i] : whole;
    for (int b = 0; b < 4; ++b) {
      if (weights.weight[b] == 0) continue;
      add(weights.bone[b], m_Mesh->positions[i]);
      for (const BlendShape& shape : m_Mesh->blendShapes)
        if (i < shape.positions.size()) add(weights.bone[b], m_Mesh->positions[i] + shape.positions[i]);
    }
  }
}

Bounds SkinnedMeshRenderer::WorldBounds() const {
  if (!m_Mesh || m_Mesh->positions.empty()) return {Owner().Position(), {}};
  MeasureBones();
  std::vector<Matrix4> pose = Pose(Matrix4());
  Bounds all;
  for (const BoneBox& box : boxes_) {
    Bounds bounds = box.bounds.Transformed(pose[std::min<size_t>(box.bone, pose.size() - 1)]);
    if (&box == &boxes_[0])
      all = bounds;
    else
      all.Encapsulate(bounds);
  }
  return all;
}

void SkinnedMeshRenderer::Submit(DrawList& list, const Camera&) {
  if (!m_Mesh) return;
  std::vector<Matrix4> pose = Pose(Root().WorldToLocal());
  if (!(bentFrom_ == m_Mesh) || bentVersion_ != m_Mesh->Version()) {
    bentFrom_ = m_Mesh;
    bentVersion_ = m_Mesh->Version();
    bent_ = m_Mesh->Copy();
    bent_->boneWeights.clear();
    bent_->bindPoses.clear();
    bent_->blendShapes.clear();
    bentPose_.clear();
  }
  if (pose != bentPose_ || m_BlendWeights != bentWeights_) {
    Bend(*bent_, pose);
    bentPose_ = std::move(pose);
    bentWeights_ = m_BlendWeights;
  }
  Add(list, bent_, Root().LocalToWorld());
}

}  // namespace engine
