/*
 * Bends a mesh on the CPU: blend shapes move the vertices first, then each vertex goes through the
 * weighted sum of its bones' matrices. Pose makes those matrices for the space that the caller
 * wants; Shape and Bend then serve both BentMesh, whose result Submit draws, and Bake, which hands
 * out a separate mesh. BentMesh keeps its last result and redoes only what changed. WorldBounds
 * bends nothing: it moves one box per bone, measured once for each version of the mesh.
 */
#include "engine/render/SkinnedMeshRenderer.h"

#include <algorithm>
#include <cstring>

#include "engine/core/Fields.h"

namespace engine {

void SkinnedMeshRenderer::Fields(FieldVisitor& f) {
  MeshRenderer::Fields(f);
  f("m_Bones", m_Bones);
  f("m_RootBone", m_RootBone);
  f("m_BlendWeights", m_BlendWeights);
}

// There may be fewer weights than shapes; a missing one is 0.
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

// Needs a mesh. Read the product from the right: the bind pose takes a vertex into its bone's
// space, the bone takes it into the world, and toSpace goes on from there. Without bind poses one
// matrix remains, as Bend and WorldBounds need a last one to clamp to.
std::vector<Matrix4> SkinnedMeshRenderer::Pose(const Matrix4& toSpace) const {
  std::vector<Matrix4> pose;
  for (size_t i = 0; i < m_Mesh->bindPoses.size(); ++i)
    pose.push_back(toSpace * Bone(i).LocalToWorld() * m_Mesh->bindPoses[i]);
  if (pose.empty()) pose.push_back(toSpace * Owner().LocalToWorld());
  return pose;
}

// --- Shapes

bool SkinnedMeshRenderer::IsShaped() const {
  return std::any_of(m_BlendWeights.begin(), m_BlendWeights.end(), [](float weight) { return weight != 0; });
}

static void AddShape(std::vector<Vector3>& to, const std::vector<Vector3>& ways,
                     const std::vector<uint32_t>& vertices, float share) {
  for (size_t i = 0; i < ways.size(); ++i) {
    // Without a list, way i belongs to vertex i; with {7, 9}, way 1 belongs to vertex 9. A way
    // beyond the list gets to.size(), which the next line skips.
    size_t vertex = vertices.empty() ? i : i < vertices.size() ? vertices[i] : to.size();
    if (vertex < to.size()) to[vertex] += ways[i] * share;
  }
}

// Starts from the mesh's own data each time, so shares don't add up over calls. A weight of 50
// adds half of each way.
void SkinnedMeshRenderer::Shape(Shaped& shaped) const {
  shaped.positions = m_Mesh->positions;
  shaped.normals = m_Mesh->normals;
  for (size_t i = 0; i < m_Mesh->blendShapes.size(); ++i) {
    float share = BlendShapeWeight(static_cast<int>(i)) / 100;
    if (share == 0) continue;
    const BlendShape& shape = m_Mesh->blendShapes[i];
    AddShape(shaped.positions, shape.positions, shape.vertices, share);
    AddShape(shaped.normals, shape.normals, shape.vertices, share);
  }
}

// --- Bones

namespace {

// Four numbers at once.
using Four = float __attribute__((vector_size(16)));

// The constructor fills all four columns with one copy, so they must stay the only members, in the
// order of the matrix's memory.
struct FourColumns {
  Four x, y, z, place;
  FourColumns() : x{}, y{}, z{}, place{} {}
  explicit FourColumns(const Matrix4& m) { std::memcpy(static_cast<void*>(this), m.m, sizeof(m.m)); }
  void Add(const FourColumns& other, float share) {
    x += other.x * share;
    y += other.y * share;
    z += other.z * share;
    place += other.place * share;
  }
  // Leaves out place, as a normal must not move; Bend adds it for positions.
  Four Direction(const Vector3& v) const { return x * v.x + y * v.y + z * v.z; }
};

Vector3 FirstThree(const Four& four) { return {four[0], four[1], four[2]}; }

}  // namespace

// The vertices' share of each bone's matrix.
void SkinnedMeshRenderer::Bend(Mesh& target, const Shaped* shaped, const std::vector<Matrix4>& pose) const {
  const std::vector<Vector3>& positions = shaped ? shaped->positions : m_Mesh->positions;
  const std::vector<Vector3>& normals = shaped ? shaped->normals : m_Mesh->normals;
  const std::vector<BoneWeight>& weights = m_Mesh->boneWeights;
  std::vector<FourColumns> bones(pose.begin(), pose.end());
  target.positions.resize(positions.size());
  target.normals.resize(normals.size());
  static const BoneWeight whole;
  Four low{}, high{};
  for (size_t i = 0; i < positions.size(); ++i) {
    const BoneWeight& weight = i < weights.size() ? weights[i] : whole;
    FourColumns bone;
    // Indices beyond the pose use its last matrix: with 20 matrices, 25 becomes 19.
    for (int b = 0; b < 4; ++b)
      if (weight.weight[b] != 0)
        bone.Add(bones[std::min<size_t>(weight.bone[b], bones.size() - 1)], weight.weight[b]);
    Four place = bone.Direction(positions[i]) + bone.place;
    target.positions[i] = FirstThree(place);
    if (i < normals.size()) target.normals[i] = FirstThree(bone.Direction(normals[i]));
    // Starting from the first vertex keeps the origin out of the bounds.
    if (i == 0) low = high = place;
    // Compares and picks for each of the four numbers on its own.
    low = place < low ? place : low;
    high = place > high ? place : high;
  }
  target.SetBounds(Bounds::MinMax(FirstThree(low), FirstThree(high)));
  target.Changed();
}

Ref<Mesh> SkinnedMeshRenderer::Bake() const {
  if (!m_Mesh) return nullptr;
  Ref<Mesh> baked = m_Mesh->Copy();
  // The bending is in the positions already; with this data left in, it could be applied twice.
  baked->boneWeights.clear();
  baked->bindPoses.clear();
  baked->blendShapes.clear();
  Shaped shaped;
  if (IsShaped()) Shape(shaped);
  // The inverse is made with a scale of 1, so the object's own scale stays in the vertices.
  Bend(*baked, IsShaped() ? &shaped : nullptr,
       Pose(Matrix4::Compose(Owner().Position(), Owner().Rotation(), {1, 1, 1}).Inverse()));
  // Scale and mixed matrices change a normal's length.
  for (Vector3& normal : baked->normals) normal = normal.Normalized();
  return baked;
}

// A vertex counts for every bone that has a weight in it, since it ends up somewhere between the
// places where these bones would put it.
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
    }
  }
  // Each shape counts at its full way, whatever the weights are now, so a new weight doesn't call
  // for new boxes.
  for (const BlendShape& shape : m_Mesh->blendShapes) {
    for (size_t i = 0; i < shape.positions.size(); ++i) {
      size_t vertex = shape.vertices.empty() ? i : i < shape.vertices.size() ? shape.vertices[i] : i;
      if (vertex >= m_Mesh->positions.size()) continue;
      const BoneWeight& weights = vertex < m_Mesh->boneWeights.size() ? m_Mesh->boneWeights[vertex] : whole;
      for (int b = 0; b < 4; ++b)
        if (weights.weight[b] != 0) add(weights.bone[b], m_Mesh->positions[vertex] + shape.positions[i]);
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
    // The first box replaces the default bounds, which would otherwise count as a box too.
    if (&box == &boxes_[0])
      all = bounds;
    else
      all.Encapsulate(bounds);
  }
  return all;
}

const Ref<Mesh>& SkinnedMeshRenderer::BentMesh() {
  std::vector<Matrix4> pose = Pose(Root().WorldToLocal());
  // Only another mesh or version needs a new copy; otherwise Bend writes into the old one.
  bool isOther = !(bentFrom_ == m_Mesh) || bentVersion_ != m_Mesh->Version();
  if (isOther) {
    bentFrom_ = m_Mesh;
    bentVersion_ = m_Mesh->Version();
    bent_ = m_Mesh->Copy();
    bent_->boneWeights.clear();
    bent_->bindPoses.clear();
    bent_->blendShapes.clear();
  }
  bool changes = isOther || m_BlendWeights != bentWeights_;
  // shaped_ outlives the call, so a new pose alone bends the same shapes again without adding them
  // up.
  if (changes && IsShaped()) Shape(shaped_);
  if (changes || pose != bentPose_) {
    Bend(*bent_, IsShaped() ? &shaped_ : nullptr, pose);
    bentPose_ = std::move(pose);
    bentWeights_ = m_BlendWeights;
  }
  return bent_;
}

// BentMesh leaves the vertices in Root's space, so Root's matrix must go with them.
void SkinnedMeshRenderer::Submit(DrawList& list, const Camera&) {
  if (m_Mesh) Add(list, BentMesh(), Root().LocalToWorld());
}

}  // namespace engine
