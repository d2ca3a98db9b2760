#include "modules/Wildmere/land/NatureSegment.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/render/Graphics.h"
#include "modules/Wildmere/camera/OverViewCameraController.h"
#include "modules/Wildmere/land/NatureController.h"
#include "modules/Wildmere/land/TextureController.h"
#include "modules/Wildmere/plants/TreeController.h"

using namespace engine;

namespace Wildmere {

void NatureSegment::Fields(FieldVisitor& f) {
  f("TextureSegments", TextureSegments), f("ShadowMaterial", ShadowMaterial), f("Water", Water);
  f("UseLODOverview", UseLODOverview), f("UseLODZoomview", UseLODZoomview),
      f("FrezzTreeDelayTime", FrezzTreeDelayTime), f("WaterLimit", WaterLimit);
}

void NatureSegment::Init(int id, int x, int y, int segments, NatureController& controller) {
  segmentId = id;
  nc = &controller;
  textures = TextureController::Instance();
  groundMesh = WildmereLib::InitSegmentGroundMesh(id, TextureSegments, MinY, MaxY);
  groundBounds = groundMesh->GetBounds();
  collider = Owner().Add<MeshCollider3D>();
  collider->SetSharedMesh(groundMesh);
  if (x == 0 || x == segments - 1) {
    AddEdge(x == 0 ? 1 : 3);
    push_x = x == 0 ? -1 : 1;
  }
  if (y == 0 || y == segments - 1) {
    AddEdge(y == 0 ? 0 : 2);
    push_z = y == 0 ? -1 : 1;
  }
  delay = Time::FixedDeltaTime() * static_cast<float>(id % 10);
  ChooseGroundMaterial();
}

void NatureSegment::AddEdge(int side) {
  static constexpr Vector3 kNormals[] = {{0, 0, -1}, {-1, 0, 0}, {0, 0, 1}, {1, 0, 0}};
  const Ref<Mesh> mesh = WildmereLib::InitSegmentEdgeMesh(segmentId, side);
  edges.push_back({side, kNormals[side], mesh, mesh->GetBounds()});
}

void NatureSegment::OnStart() {
  waterObject = Instantiate(Water, &Owner());
  waterObject->Init(segmentId, nc->Size / static_cast<float>(nc->Segments), push_x, push_z);
  CheckWater();
}

void NatureSegment::ChooseGroundMaterial() {
  const bool sand = groundBounds.Min().y <= nc->WaterLevel + nc->BeachOffset,
             snow = groundBounds.Max().y >= nc->MountainLevel;
  ActiveGroundMaterial = sand && snow ? textures->GroundSnowSand
                         : sand       ? textures->GroundSand
                         : snow       ? textures->GroundSnow
                                      : textures->GroundMaterial;
}

void NatureSegment::CheckWater() {
  if (waterObject && MinY != WaterLimit) waterObject->Owner().SetActive(MinY < WaterLimit);
}

void NatureSegment::UpdateGroundMesh() {
  WildmereLib::UpdateSegmentGroundMesh(segmentId, *groundMesh, MinY, MaxY);
  groundBounds = groundMesh->GetBounds();
  updateColliderDirty = true;
  ChooseGroundMaterial();
  CheckWater();
  if (waterObject && waterObject->Owner().ActiveSelf()) waterObject->UpdateMesh();
  for (EdgeMesh& edge : edges) {
    WildmereLib::UpdateSegmentEdgeMesh(segmentId, *edge.DisplayMesh, edge.Side);
    edge.CullBounds = edge.DisplayMesh->GetBounds();
  }
  Unfrezz();
  for (TreeObjectInstance* tree : trees) tree->SetGround(WildmereLib::GetDepth(OnMap(tree->Positions)));
  for (SubFoilageInstance* plant : std::vector(subFoilages)) plant->UpdateDepth();
  FefrezzSubFoilage();
  SegementUpdate();
}

// Not all segments of one edit in the same step.
void NatureSegment::OnStep() {
  if (!updateColliderDirty) return;
  updateColliderTimer += Time::DeltaTime();
  if (updateColliderTimer <= delay + 0.2f) return;
  collider->SetSharedMesh(groundMesh);
  updateColliderTimer = 0;
  updateColliderDirty = false;
}

// --- What stands on it

bool NatureSegment::IsOverView() const { return nc->ViewMode == NatureViewMode::OverView; }
bool NatureSegment::UseLOD() const { return Passes(IsOverView() ? UseLODOverview : UseLODZoomview); }

void NatureSegment::Unfrezz() {
  frozenTrees = false;
  frezzTreesTimer = FrezzTreeDelayTime;
}
void NatureSegment::FrezzTrees() {
  treeCombiner.Combine(UseLOD());
  frozenTrees = true;
  frezzTreesTimer = 0;
}

void NatureSegment::AddTree(TreeObjectInstance& obj) {
  obj.Segment = this;
  trees.push_back(&obj);
  treeCombiner.AddTree(obj);
  Unfrezz();
}
void NatureSegment::RemoveTree(TreeObjectInstance& obj) {
  obj.Segment = nullptr;
  std::erase(trees, &obj);
  treeCombiner.RemoveTree(obj);
  nc->InvalidateTreeVersion();
  Unfrezz();
}

void NatureSegment::AddSubFoilage(SubFoilageInstance& obj) {
  obj.Segment = this;
  subFoilages.push_back(&obj);
}
void NatureSegment::RemoveSubFoilage(SubFoilageInstance& obj) {
  obj.Segment = nullptr;
  std::erase(subFoilages, &obj);
  std::erase(subFoilageRenderList, &obj);
}
void NatureSegment::FefrezzSubFoilage() { subFoilageCombiner.Combine(UseLOD(), IsOverView()); }
void NatureSegment::FrezzSubFoilage(SubFoilageInstance& obj) {
  subFoilageCombiner.AddObject(obj);
  FefrezzSubFoilage();
}
void NatureSegment::UnfrezzSubFoilage(SubFoilageInstance& obj) {
  subFoilageCombiner.RemoveObject(obj);
  FefrezzSubFoilage();
}
void NatureSegment::RenderSubFoilage(SubFoilageInstance& obj) {
  if (IsOverView() && !obj.MasterObject->VisibleInOverView) return;
  if (nc->CullingCamera && nc->CullingCamera->CullTestBounds(obj.CullingBounds) &&
      std::ranges::find(subFoilageRenderList, &obj) == subFoilageRenderList.end())
    subFoilageRenderList.push_back(&obj);
}

void NatureSegment::UpdateTrees(bool freezes) {
  std::vector<TreeObjectInstance*> finished;
  for (TreeObjectInstance* tree : trees)
    if (!tree->Update()) finished.push_back(tree);
  for (TreeObjectInstance* tree : finished) TreeController::Instance()->RemoveTree(*tree);
  if (freezes && !finished.empty()) FrezzTrees();
}
bool NatureSegment::AnyFades() const {
  return std::ranges::any_of(trees, [](const TreeObjectInstance* tree) { return tree->Fade != 1; });
}

// --- Drawing

void NatureSegment::Draw(const Ref<Mesh>& mesh, const MaterialRef& material) const {
  if (mesh) Graphics::DrawMesh(mesh, {}, material, Owner().Layer());
}
void NatureSegment::DrawTree(const TreeObjectInstance& tree, const MaterialRef& material) const {
  Graphics::DrawMesh(tree.GetMesh(UseLOD()), tree.MeshCombineInstance.place, material, Owner().Layer());
}
void NatureSegment::DrawFading(const TreeObjectInstance& tree) const {
  PropertyBlock block;
  block.SetFloat("_Fade", tree.Fade);
  Graphics::DrawMesh(tree.GetMesh(UseLOD()), tree.MeshCombineInstance.place, textures->FadeTreeMaterial,
                     Owner().Layer(), &nc->CullingCamera->GetCamera(), 0, &block);
}
void NatureSegment::DrawShadow(const TreeObjectInstance& tree) const {
  if (const Ref<Mesh>& shadow = tree.MasterObject->SharedShadowMesh)
    Graphics::DrawMesh(shadow, tree.ShadowPlace(), ShadowMaterial, Owner().Layer());
}

void NatureSegment::DrawUndergrowth() {
  if (subFoilageCombiner.mesh &&
      (IsOverView() || nc->CullingCamera->CullTestBounds(subFoilageCombiner.Bounds)))
    Draw(subFoilageCombiner.mesh, textures->SubFoilageMaterial);
  for (const SubFoilageInstance* plant : std::exchange(subFoilageRenderList, {}))
    Graphics::DrawMesh(plant->MasterObject->GetMesh(UseLOD()), plant->MeshCombineInstance.place,
                       textures->SubFoilageMaterial, Owner().Layer());
}

// Trees close to the camera, and those between it and what it follows, fade away.
void NatureSegment::DrawNearTree(TreeObjectInstance& tree) const {
  CullableCamera& eye = *nc->CullingCamera;
  if (!eye.CullTestBounds(tree.CullingBounds)) {
    tree.Fade = 1;
    return;
  }
  const float away = tree.CullingBounds.SqrDistance(eye.Position());
  const bool hit = eye.CullRayMeets(tree.CullingBounds);
  if (!hit && away >= 10 && tree.Fade >= 0.99f) {
    tree.Fade = 1;
    return DrawTree(tree, textures->TreeMaterial);
  }
  const float target = std::min(away / 5, 1.0f);
  if (hit || target < 0.45f)
    tree.Fade = Lerp(tree.Fade, 0, 8 * Time::DeltaTime());
  else
    tree.Fade = Lerp(tree.Fade, target, 10 * Time::DeltaTime());
  if (tree.Fade <= 0.001f)
    tree.Fade = 0;
  else if (tree.Fade > 0.98f)
    DrawTree(tree, textures->TreeMaterial);
  else
    DrawFading(tree);
}

void NatureSegment::DrawTreesOnGround() {
  UpdateTrees(true);
  CullableCamera& eye = *nc->CullingCamera;
  if (!treeCombiner.mesh) return;
  const bool isSeen = eye.CullTestBounds(treeCombiner.Bounds);
  if (!isSeen || (treeCombiner.Bounds.SqrDistance(eye.Position()) > 10 && !AnyFades())) {
    if (isSeen) Draw(treeCombiner.mesh, textures->TreeMaterial);
    return Draw(treeCombiner.shadowMesh, ShadowMaterial);
  }
  for (TreeObjectInstance* tree : trees) {
    DrawNearTree(*tree);
    DrawShadow(*tree);
  }
}

// While the camera dives to the ground it sees through those on its way.
void NatureSegment::DrawDivingPast(TreeObjectInstance& tree) const {
  const bool hit =
      nc->CullingCamera->CullRayMeets(tree.CullingBounds) && OverViewCameraController::Instance()->Zooming;
  tree.Fade = Lerp(tree.Fade, hit ? 0.0f : 1.0f, 8 * Time::DeltaTime());
  if (tree.Fade < 0.001f) tree.Fade = 0;
  if (tree.Fade > 0.999f) tree.Fade = 1;
  DrawFading(tree);
  DrawShadow(tree);
}

void NatureSegment::DrawTreesFromAbove() {
  if (!frozenTrees && (frezzTreesTimer -= Time::DeltaTime()) <= 0) FrezzTrees();
  CullableCamera& eye = *nc->CullingCamera;
  const bool isOnWay = treeCombiner.mesh && eye.CullRayMeets(treeCombiner.Bounds);
  if (OverViewCameraController::Instance()->ZoomTimer > -2 && (isOnWay || AnyFades())) {
    UpdateTrees(false);
    for (TreeObjectInstance* tree : trees) DrawDivingPast(*tree);
  } else if (frozenTrees && treeCombiner.mesh) {
    if (eye.CullTestBounds(treeCombiner.Bounds)) Draw(treeCombiner.mesh, textures->TreeMaterial);
    Draw(treeCombiner.shadowMesh, ShadowMaterial);
  } else if (!frozenTrees) {
    UpdateTrees(false);
    for (const TreeObjectInstance* tree : trees) {
      DrawTree(*tree, textures->TreeMaterial);
      DrawShadow(*tree);
    }
  }
}

void NatureSegment::OnLateFrame() {
  CullableCamera& eye = *nc->CullingCamera;
  DrawUndergrowth();
  if (!IsOverView()) {
    DrawTreesOnGround();
    if (!eye.CullTestBounds(groundBounds)) return;
  } else {
    DrawTreesFromAbove();
    for (const EdgeMesh& edge : edges)
      if (eye.CullTestPlane(edge.CullNormal) && eye.CullTestBounds(edge.CullBounds))
        Draw(edge.DisplayMesh, textures->EdgeMaterial);
  }
  Draw(groundMesh, ActiveGroundMaterial);
}

}  // namespace Wildmere
