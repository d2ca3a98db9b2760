#pragma once
// One square of the land as it is seen: it draws its ground, its trees and its undergrowth by itself in every
// frame, all at once while they rest and one by one while something changes.
#include "engine/core/Event.h"
#include "engine/physics3d/Colliders3D.h"
#include "engine/render/Material.h"
#include "modules/Wildmere/cameras/CullableCamera.h"
#include "modules/Wildmere/land/Combiners.h"
#include "modules/Wildmere/land/SegmentWater.h"
#include "toolkit/device/DeviceLockFilter.h"

namespace Wildmere {

class NatureController;
class TextureController;

class NatureSegment final : public engine::Component {
 public:
  using MaterialRef = engine::Ref<engine::Material>;
  void Fields(engine::FieldVisitor& f) override;
  void Init(int segmentId, int x, int y, int segments, NatureController& nc);
  void OnStart() override;
  void OnStep() override;
  void OnLateFrame() override;  // when everything has moved
  void UpdateGroundMesh();

  void AddTree(TreeObjectInstance& obj);
  void RemoveTree(TreeObjectInstance& obj);
  void AddSubFoilage(SubFoilageInstance& obj);
  void RemoveSubFoilage(SubFoilageInstance& obj);
  void FrezzSubFoilage(SubFoilageInstance& obj);
  void UnfrezzSubFoilage(SubFoilageInstance& obj);
  void FefrezzSubFoilage();
  void RenderSubFoilage(SubFoilageInstance& obj);  // by itself, in the next frame
  void FrezzTrees();
  void ObjectUpdated(const NatureObjectInstance&) { Unfrezz(); }
  engine::Event<> SegementUpdate;  // its ground has changed

 private:
  // The wall where the map ends.
  struct EdgeMesh {
    int Side;
    engine::Vector3 CullNormal;
    engine::Ref<engine::Mesh> DisplayMesh;
    engine::Bounds CullBounds;
  };
  void AddEdge(int side);
  void ChooseGroundMaterial();
  void CheckWater();
  void Unfrezz();
  bool UseLOD() const;
  bool IsOverView() const;
  void UpdateTrees(bool freezes);
  bool AnyFades() const;
  void Draw(const engine::Ref<engine::Mesh>& mesh, const MaterialRef& material) const;
  void DrawTree(const TreeObjectInstance& tree, const MaterialRef& material) const;
  void DrawFading(const TreeObjectInstance& tree) const;
  void DrawShadow(const TreeObjectInstance& tree) const;
  void DrawUndergrowth();
  void DrawTreesOnGround();
  void DrawNearTree(TreeObjectInstance& tree) const;
  void DrawTreesFromAbove();
  void DrawDivingPast(TreeObjectInstance& tree) const;

  int TextureSegments = 16;
  MaterialRef ShadowMaterial;
  engine::Ref<SegmentWater> Water;  // template
  engine::Ref<Toolkit::DeviceLockFilter> UseLODOverview, UseLODZoomview;
  float FrezzTreeDelayTime = 0.8f, WaterLimit = 0;

  int segmentId = 0, push_x_ = 0, push_z_ = 0;
  engine::Ref<NatureController> nc;
  engine::Ref<TextureController> textures_;
  engine::Ref<engine::Mesh> groundMesh_;
  engine::Bounds groundBounds_;
  float MinY = 0, MaxY = 0;
  MaterialRef ActiveGroundMaterial;
  std::vector<EdgeMesh> edges_;
  engine::Ref<SegmentWater> waterObject_;
  std::vector<TreeObjectInstance*> trees_;
  std::vector<SubFoilageInstance*> subFoilages_, subFoilageRenderList_;
  TreeCombiner treeCombiner_;
  SubFoilageCombiner subFoilageCombiner_;
  bool frozenTrees_ = false, updateColliderDirty_ = false;
  float frezzTreesTimer_ = 0, updateColliderTimer_ = 0, delay_ = 0;
  engine::Ref<engine::MeshCollider3D> collider_;
};

}  // namespace Wildmere
