#pragma once
// A flip-book of the house. Its frames are plain meshes, or meshes with a content size of their own.
#include "framework/pictures/flipbooks/onelayer/MeshAnimationAsset.h"

namespace Hushwick {

using MeshAsset = MirelEngine::MeshAsset;
using MeshAudioAsset = MirelEngine::MeshAudioAsset;
using MeshAudioAssetBinding = MirelEngine::MeshAudioAssetBinding;

struct intVector2 {
  int x = 0, y = 0;
  void Fields(engine::FieldVisitor& f);
  static intVector2 Rounded(engine::Vector2 point);  // halves to the even neighbour
  bool operator==(const intVector2&) const = default;
};

struct iv2Array {
  std::vector<intVector2> array;
  void Fields(engine::FieldVisitor& f);
};

class MeshAnimationAsset : public MirelEngine::MeshAnimationAsset {
 public:
  void Fields(engine::FieldVisitor& f) override;

  bool UseObjMeshes = false;  // the plain ones
  std::vector<engine::Ref<engine::Mesh>> MeshMeshes;
  int FrameCount() const override;
  engine::Ref<engine::Mesh> FrameMesh(int index) const override;
  void RecalculateBounds() override;
  void RecalculateCrop() override;  // of plain meshes: the content of the whole animation

  // The outline of each frame, for colliders. Empty when it has none.
  virtual std::vector<engine::Vector2> GetPolyColliderPoints(int index) const;
  void SetPolyColliderPointsSize(int size);
  void SetPolyColliderPoints(int index, const std::vector<engine::Vector2>& newPoints, int skip);
  void ClearPolyColliderPoints() { m_PolyColliderPointInts.clear(); }

 private:
  std::vector<iv2Array> m_PolyColliderPointInts;
};

}  // namespace Hushwick
