/*
 * Extends the framework's flip-book with frames that are plain meshes and with an outline for each
 * frame. UseObjMeshes decides which list supplies the frames, and the count and the lookup both
 * follow it, so an index below FrameCount fits the list that FrameMesh reads. Outlines are kept as
 * whole numbers and turned back into floats when read. SetPolyColliderPointsSize has to make room
 * before the outlines are filled in.
 */
#include "modules/Hushwick/animation/MeshAnimationAsset.h"

#include <cmath>

using namespace engine;

namespace Hushwick {

void intVector2::Fields(FieldVisitor& f) { f("x", x), f("y", y); }
void iv2Array::Fields(FieldVisitor& f) { f("array", array); }

intVector2 intVector2::Rounded(Vector2 point) {
  // In the default rounding mode 2.5 becomes 2 and 3.5 becomes 4.
  return {static_cast<int>(std::nearbyint(point.x)), static_cast<int>(std::nearbyint(point.y))};
}

void MeshAnimationAsset::Fields(FieldVisitor& f) {
  MirelEngine::MeshAnimationAsset::Fields(f);
  f("m_MeshMeshes", MeshMeshes);
  f("m_UseObjMeshes", UseObjMeshes);
  f("m_PolyColliderPointInts", m_PolyColliderPointInts);
}

int MeshAnimationAsset::FrameCount() const {
  return UseObjMeshes ? static_cast<int>(MeshMeshes.size()) : MirelEngine::MeshAnimationAsset::FrameCount();
}

Ref<Mesh> MeshAnimationAsset::FrameMesh(int index) const {
  // The range is checked: a bad index into the plain meshes throws.
  return UseObjMeshes ? MeshMeshes.at(static_cast<size_t>(index))
                      : MirelEngine::MeshAnimationAsset::FrameMesh(index);
}

void MeshAnimationAsset::RecalculateBounds() {
  MirelEngine::MeshAnimationAsset::RecalculateBounds();
  // The plain meshes count only when the framework's own list is empty, whatever UseObjMeshes
  // says. They widen the box that the base has just worked out.
  if (!Meshes.empty()) return;
  for (const Ref<Mesh>& mesh : MeshMeshes)
    if (mesh) m_Bounds.Encapsulate(mesh->GetBounds());
}

void MeshAnimationAsset::RecalculateCrop() {
  MirelEngine::MeshAnimationAsset::RecalculateCrop();
  // The anchor is a share of the size. An anchor of (0.5, 0) with content of 200 by 100 gives a
  // crop from (-100, 0) to (100, 100).
  Vector2 low = -(AnchorPoint * ContentSize);
  if (UseObjMeshes) m_Crop = engine::Bounds::MinMax(low, low + ContentSize);
}

std::vector<Vector2> MeshAnimationAsset::GetPolyColliderPoints(int index) const {
  std::vector<Vector2> points;
  // Frames without an outline, and indices out of range, give an empty list instead of failing.
  if (index < 0 || static_cast<size_t>(index) >= m_PolyColliderPointInts.size()) return points;
  for (const intVector2& point : m_PolyColliderPointInts[static_cast<size_t>(index)].array)
    points.emplace_back(static_cast<float>(point.x), static_cast<float>(point.y));
  return points;
}

void MeshAnimationAsset::SetPolyColliderPointsSize(int size) {
  // Drops the outlines held so far; a negative size counts as 0.
  m_PolyColliderPointInts.assign(static_cast<size_t>(std::max(size, 0)), {});
}

void MeshAnimationAsset::SetPolyColliderPoints(int index, const std::vector<Vector2>& newPoints, int skip) {
  std::vector<intVector2>& outline = m_PolyColliderPointInts.at(static_cast<size_t>(index)).array;
  outline.clear();
  // Despite its name, skip is the stride. Ten points with a skip of 3 give a count of 3 and keep
  // points 0, 3 and 6; a skip of 1 keeps them all, and 0 or less leaves the outline empty.
  size_t step = static_cast<size_t>(std::max(skip, 0)), count = step > 0 ? newPoints.size() / step : 0;
  for (size_t k = 0; k < count; ++k) outline.push_back(intVector2::Rounded(newPoints[k * step]));
}

}  // namespace Hushwick
