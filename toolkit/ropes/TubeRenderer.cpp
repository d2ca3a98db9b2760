/*
 * Builds a tube's mesh as rings of vertices around a line and feeds its material the values that
 * deform it. The line comes from the spline, sampled in OnEnable, or from SetLine, which smooths
 * the given places first; both end in Build, which replaces the whole mesh. SetBulges and Shake
 * leave the mesh alone: they turn world places into the object's own space and put them into the
 * property block.
 */
#include "toolkit/ropes/TubeRenderer.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Fields.h"

using namespace engine;

namespace Toolkit {

void TubeRenderer::Fields(FieldVisitor& f) {
  MeshRenderer::Fields(f);
  f("path", path), f("color", color), f("wide", wide), f("step", step), f("sides", sides);
  f("bulgeHeight", bulgeHeight), f("bulgeReach", bulgeReach);
}

Ref<Material> TubeRenderer::DefaultMaterial() const {
  static Ref<Material>& material = *new Ref<Material>(MakeAsset<Material>("Room"));
  return material;
}

void TubeRenderer::OnEnable() {
  MeshRenderer::OnEnable();
  PropertyBlock block = GetPropertyBlock();
  block.SetVector("_BulgeShape", {bulgeHeight, bulgeReach, 0, 0});
  SetPropertyBlock(block);
  // A tube that already has a mesh keeps it when it is enabled again.
  if (!path || m_Mesh) return;
  std::vector<Vector3> line;
  // A length of 3.1 at a step of 0.2 gives 15 stretches and so 16 rings; the shortest path still
  // gets 3.
  const int points = std::max(2, static_cast<int>(path->GetLength(200) / step));
  for (int i = 0; i <= points; ++i) {
    const float share = std::min(0.9999f, static_cast<float>(i) / static_cast<float>(points));
    line.push_back(Owner().InverseTransformPoint(path->GetPoint(share)));
  }
  Build(line);
}

// --- Its shape

static Vector3 Between(const Vector3& a, const Vector3& b, const Vector3& c, const Vector3& d, float share) {
  // A Catmull-Rom curve: share 0 gives b, share 1 gives c, while a and d only shape the bend.
  const float square = share * share, cube = square * share;
  return (b * 2 + (c - a) * share + (a * 2 - b * 5 + c * 4 - d) * square + (b * 3 - a - c * 3 + d) * cube) *
         0.5f;
}

void TubeRenderer::SetLine(std::vector<Vector3> line) {
  if (line.size() < 2) return;
  static constexpr int kSteps = 5;
  std::vector<Vector3> smooth;
  for (size_t i = 0; i + 1 < line.size(); ++i) {
    const Vector3 &before = line[i > 0 ? i - 1 : 0], &after = line[std::min(i + 2, line.size() - 1)];
    for (int k = 0; k < kSteps; ++k)
      smooth.push_back(Between(before, line[i], line[i + 1], after, static_cast<float>(k) / kSteps));
  }
  // Each stretch stops at share 4/5, so the last place is added here: 4 places make 3 * 5 + 1 = 16
  // rings.
  smooth.push_back(line.back());
  Build(smooth);
}

// Rings around the line; each is turned no more against the last than the line bends.
void TubeRenderer::Build(std::span<const Vector3> line) {
  Mesh& mesh = OwnMesh();
  mesh.Clear();
  mesh.triangles.resize(1);
  Quaternion turn;
  Vector3 way(0, 1, 0);
  // The last vertex of a ring lies on its first and closes the round.
  const uint32_t round = static_cast<uint32_t>(sides) + 1;
  for (size_t i = 0; i < line.size(); ++i) {
    const Vector3 next = (line[std::min(i + 1, line.size() - 1)] - line[i > 0 ? i - 1 : 0]).Normalized();
    turn = Quaternion::FromTo(way, next) * turn;
    way = next;
    for (uint32_t k = 0; k < round; ++k) {
      const float angle = 2 * kPi * static_cast<float>(k) / static_cast<float>(sides);
      const Vector3 out = turn * Vector3(std::cos(angle), 0, std::sin(angle));
      mesh.positions.push_back(line[i] + out * wide);
      mesh.normals.push_back(out);
      mesh.colors.push_back(color);
      if (i == 0 || k == 0) continue;
      // With 12 sides a ring has 13 vertices: for i = 1 and k = 1, at is 14 and below is 1, which
      // gives the triangles 0, 13, 14 and 0, 14, 1.
      const uint32_t at = static_cast<uint32_t>(i) * round + k, below = at - round;
      for (const uint32_t corner : {below - 1, at - 1, at, below - 1, at, below})
        mesh.triangles[0].push_back(corner);
    }
  }
  mesh.RecalculateBounds();
  mesh.Changed();
}

// --- What runs through it

Vector4 TubeRenderer::Own(const Vector4& place) const {
  return Vector4(Owner().InverseTransformPoint({place.x, place.y, place.z}), place.w);
}

void TubeRenderer::SetBulges(std::span<const Vector4> bulges) {
  static const PropertyId id = PropertyOf("_DeformLocalPosArray");
  // Ten entries go out each time, so bulges of an earlier call don't linger when fewer come; those
  // beyond ten are dropped.
  std::vector<Vector4> all(kMostBulges);
  for (size_t i = 0; i < std::min(kMostBulges, bulges.size()); ++i) all[i] = Own(bulges[i]);
  PropertyBlock block = GetPropertyBlock();
  block.SetVectors(id, std::move(all));
  SetPropertyBlock(block);
}

void TubeRenderer::Shake(const Vector4& place, const Vector3& force) {
  static const PropertyId position = PropertyOf("_SkewPosition"), skew = PropertyOf("_SkewForce");
  PropertyBlock block = GetPropertyBlock();
  block.SetVector(position, Own(place));
  block.SetVector(skew, Vector4(Owner().InverseTransformDirection(force), 0));
  SetPropertyBlock(block);
}

}  // namespace Toolkit
