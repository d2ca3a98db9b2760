/*
 * Keeps the ground, border walls, water, trees and undergrowth of one square of the map and draws
 * them in every late frame. A new ground comes in through UpdateGroundMesh, which refreshes what
 * depends on it and then tells the listeners. Trees are drawn as one combined mesh while they
 * rest; a change calls Unfrezz, and seen from above they are then drawn singly until a delay has
 * run out. Init has to run before OnStart and before any drawing, since it sets the controller,
 * the textures and the meshes that these use.
 */
#include "modules/Wildmere/land/NatureSegment.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/render/Graphics.h"
#include "modules/Wildmere/cameras/OverViewCameraController.h"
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
  textures_ = TextureController::Instance();
  // MinY and MaxY are filled in by this call; CheckWater relies on them later.
  groundMesh_ = WildmereLib::InitSegmentGroundMesh(id, TextureSegments, MinY, MaxY);
  groundBounds_ = groundMesh_->GetBounds();
  collider_ = Owner().Add<MeshCollider3D>();
  collider_->SetSharedMesh(groundMesh_);
  // A segment in a corner of the map gets two walls. The push values point out of the map, -1 or
  // 1, and stay 0 away from the border; the water gets them in OnStart.
  if (x == 0 || x == segments - 1) {
    AddEdge(x == 0 ? 1 : 3);
    push_x_ = x == 0 ? -1 : 1;
  }
  if (y == 0 || y == segments - 1) {
    AddEdge(y == 0 ? 0 : 2);
    push_z_ = y == 0 ? -1 : 1;
  }
  // Spreads the costly collider updates: segment 23 waits three fixed steps longer than segment
  // 20.
  delay_ = Time::FixedDeltaTime() * static_cast<float>(id % 10);
  ChooseGroundMaterial();
}

void NatureSegment::AddEdge(int side) {
  // Indexed by side, in the order that the wall meshes use: front, left, back, right, each
  // pointing out of the map.
  static constexpr Vector3 kNormals[] = {{0, 0, -1}, {-1, 0, 0}, {0, 0, 1}, {1, 0, 0}};
  const Ref<Mesh> mesh = WildmereLib::InitSegmentEdgeMesh(segmentId, side);
  edges_.push_back({side, kNormals[side], mesh, mesh->GetBounds()});
}

void NatureSegment::OnStart() {
  waterObject_ = Instantiate(Water, &Owner());
  waterObject_->Init(segmentId, nc->Size / static_cast<float>(nc->Segments), push_x_, push_z_);
  CheckWater();
}

void NatureSegment::ChooseGroundMaterial() {
  // Judged by the bounds, so groundBounds_ must be fresh. With water at 0, a beach offset of 0.5
  // and mountains from 6, ground between 0.3 and 7 gets both sand and snow.
  const bool sand = groundBounds_.Min().y <= nc->WaterLevel + nc->BeachOffset,
             snow = groundBounds_.Max().y >= nc->MountainLevel;
  ActiveGroundMaterial = sand && snow ? textures_->GroundSnowSand
                         : sand       ? textures_->GroundSand
                         : snow       ? textures_->GroundSnow
                                      : textures_->GroundMaterial;
}

void NatureSegment::CheckWater() {
  // Until OnStart there is no water object and nothing happens. If MinY equals the limit exactly,
  // the water stays as it was.
  if (waterObject_ && MinY != WaterLimit) waterObject_->Owner().SetActive(MinY < WaterLimit);
}

void NatureSegment::UpdateGroundMesh() {
  WildmereLib::UpdateSegmentGroundMesh(segmentId, *groundMesh_, MinY, MaxY);
  groundBounds_ = groundMesh_->GetBounds();
  // The collider is not touched here; OnStep renews it a little later, once for several quick
  // edits.
  updateColliderDirty_ = true;
  ChooseGroundMaterial();
  CheckWater();
  // Comes after CheckWater, so water that has just been switched on gets its new shape in the same
  // call, while hidden water costs nothing.
  if (waterObject_ && waterObject_->Owner().ActiveSelf()) waterObject_->UpdateMesh();
  for (EdgeMesh& edge : edges_) {
    WildmereLib::UpdateSegmentEdgeMesh(segmentId, *edge.DisplayMesh, edge.Side);
    edge.CullBounds = edge.DisplayMesh->GetBounds();
  }
  Unfrezz();
  for (TreeObjectInstance* tree : trees_) tree->SetGround(WildmereLib::GetDepth(OnMap(tree->Positions)));
  // Runs over a copy, so that the loop stays valid if a plant leaves subFoilages_ meanwhile.
  for (SubFoilageInstance* plant : std::vector(subFoilages_)) plant->UpdateDepth();
  FefrezzSubFoilage();
  // Last, so that listeners find the new mesh, material and water in place.
  SegementUpdate();
}

// Not all segments of one edit in the same step.
void NatureSegment::OnStep() {
  if (!updateColliderDirty_) return;
  updateColliderTimer_ += Time::DeltaTime();
  // The timer counts from the first change and later ones don't restart it, so the collider keeps
  // following during a long edit.
  if (updateColliderTimer_ <= delay_ + 0.2f) return;
  collider_->SetSharedMesh(groundMesh_);
  updateColliderTimer_ = 0;
  updateColliderDirty_ = false;
}

// --- What stands on it

bool NatureSegment::IsOverView() const { return nc->ViewMode == NatureViewMode::OverView; }
bool NatureSegment::UseLOD() const { return Passes(IsOverView() ? UseLODOverview : UseLODZoomview); }

// Each call starts the full delay again, so a series of changes leads to one combining at its end.
// The delay is counted down in DrawTreesFromAbove alone.
void NatureSegment::Unfrezz() {
  frozenTrees_ = false;
  frezzTreesTimer_ = FrezzTreeDelayTime;
}
void NatureSegment::FrezzTrees() {
  treeCombiner_.Combine(UseLOD());
  frozenTrees_ = true;
  frezzTreesTimer_ = 0;
}

// The list holds bare pointers: a tree has to leave through RemoveTree before it is gone.
void NatureSegment::AddTree(TreeObjectInstance& obj) {
  obj.Segment = this;
  trees_.push_back(&obj);
  treeCombiner_.AddTree(obj);
  Unfrezz();
}
void NatureSegment::RemoveTree(TreeObjectInstance& obj) {
  obj.Segment = nullptr;
  std::erase(trees_, &obj);
  treeCombiner_.RemoveTree(obj);
  nc->InvalidateTreeVersion();
  Unfrezz();
}

// This just lists the plant; FrezzSubFoilage puts it into the combined mesh.
void NatureSegment::AddSubFoilage(SubFoilageInstance& obj) {
  obj.Segment = this;
  subFoilages_.push_back(&obj);
}
void NatureSegment::RemoveSubFoilage(SubFoilageInstance& obj) {
  obj.Segment = nullptr;
  std::erase(subFoilages_, &obj);
  // Otherwise a plant queued for this frame would still be drawn after its removal.
  std::erase(subFoilageRenderList_, &obj);
}
void NatureSegment::FefrezzSubFoilage() { subFoilageCombiner_.Combine(UseLOD(), IsOverView()); }
void NatureSegment::FrezzSubFoilage(SubFoilageInstance& obj) {
  subFoilageCombiner_.AddObject(obj);
  FefrezzSubFoilage();
}
void NatureSegment::UnfrezzSubFoilage(SubFoilageInstance& obj) {
  subFoilageCombiner_.RemoveObject(obj);
  FefrezzSubFoilage();
}
void NatureSegment::RenderSubFoilage(SubFoilageInstance& obj) {
  if (IsOverView() && !obj.MasterObject->VisibleInOverView) return;
  // A plant asked for twice in a frame is queued once.
  if (nc->CullingCamera && nc->CullingCamera->CullTestBounds(obj.CullingBounds) &&
      std::ranges::find(subFoilageRenderList_, &obj) == subFoilageRenderList_.end())
    subFoilageRenderList_.push_back(&obj);
}

void NatureSegment::UpdateTrees(bool freezes) {
  // Finished trees are gathered first, because erasing from trees_ inside the loop would break it.
  std::vector<TreeObjectInstance*> finished;
  for (TreeObjectInstance* tree : trees_)
    if (!tree->Update()) finished.push_back(tree);
  for (TreeObjectInstance* tree : finished) TreeController::Instance()->RemoveTree(*tree);
  // On the ground no delay is counted, so the combined mesh is renewed at once, or the removed
  // trees would still be seen in it.
  if (freezes && !finished.empty()) FrezzTrees();
}
bool NatureSegment::AnyFades() const {
  // Compares with exactly 1, which is why the drawing methods snap Fade to 1 when it comes close.
  return std::ranges::any_of(trees_, [](const TreeObjectInstance* tree) { return tree->Fade != 1; });
}

// --- Drawing

void NatureSegment::Draw(const Ref<Mesh>& mesh, const MaterialRef& material) const {
  // Drawn without a transform, as the points of these meshes already lie in world space.
  if (mesh) Graphics::DrawMesh(mesh, {}, material, Owner().Layer());
}
void NatureSegment::DrawTree(const TreeObjectInstance& tree, const MaterialRef& material) const {
  Graphics::DrawMesh(tree.GetMesh(UseLOD()), tree.MeshCombineInstance.place, material, Owner().Layer());
}
void NatureSegment::DrawFading(const TreeObjectInstance& tree) const {
  PropertyBlock block;
  block.SetFloat("_Fade", tree.Fade);
  Graphics::DrawMesh(tree.GetMesh(UseLOD()), tree.MeshCombineInstance.place, textures_->FadeTreeMaterial,
                     Owner().Layer(), &nc->CullingCamera->GetCamera(), 0, &block);
}
void NatureSegment::DrawShadow(const TreeObjectInstance& tree) const {
  if (const Ref<Mesh>& shadow = tree.MasterObject->SharedShadowMesh)
    Graphics::DrawMesh(shadow, tree.ShadowPlace(), ShadowMaterial, Owner().Layer());
}

void NatureSegment::DrawUndergrowth() {
  if (subFoilageCombiner_.mesh &&
      (IsOverView() || nc->CullingCamera->CullTestBounds(subFoilageCombiner_.Bounds)))
    Draw(subFoilageCombiner_.mesh, textures_->SubFoilageMaterial);
  // Takes the list and leaves it empty, so a plant has to be queued again for every frame in which
  // it is to be seen.
  for (const SubFoilageInstance* plant : std::exchange(subFoilageRenderList_, {}))
    Graphics::DrawMesh(plant->MasterObject->GetMesh(UseLOD()), plant->MeshCombineInstance.place,
                       textures_->SubFoilageMaterial, Owner().Layer());
}

// Trees close to the camera, and those between it and what it follows, fade away.
void NatureSegment::DrawNearTree(TreeObjectInstance& tree) const {
  CullableCamera& eye = *nc->CullingCamera;
  if (!eye.CullTestBounds(tree.CullingBounds)) {
    // Out of view a tree becomes solid at once, so it doesn't keep AnyFades true.
    tree.Fade = 1;
    return;
  }
  // This is a squared distance: the 10 below means about 3.2 units.
  const float away = tree.CullingBounds.SqrDistance(eye.Position());
  const bool hit = eye.CullRayMeets(tree.CullingBounds);
  if (!hit && away >= 10 && tree.Fade >= 0.99f) {
    tree.Fade = 1;
    return DrawTree(tree, textures_->TreeMaterial);
  }
  // Full from about 2.2 units on. At 2 units, away is 4 and the target 0.8; nearer than 1.5 units
  // it falls below 0.45 and the tree goes towards 0 instead.
  const float target = std::min(away / 5, 1.0f);
  if (hit || target < 0.45f)
    tree.Fade = Lerp(tree.Fade, 0, 8 * Time::DeltaTime());
  else
    tree.Fade = Lerp(tree.Fade, target, 10 * Time::DeltaTime());
  if (tree.Fade <= 0.001f)
    tree.Fade = 0;
  else if (tree.Fade > 0.98f)
    DrawTree(tree, textures_->TreeMaterial);
  else
    DrawFading(tree);
}

void NatureSegment::DrawTreesOnGround() {
  UpdateTrees(true);
  CullableCamera& eye = *nc->CullingCamera;
  if (!treeCombiner_.mesh) return;
  const bool isSeen = eye.CullTestBounds(treeCombiner_.Bounds);
  // The combined mesh can't fade single trees, so it serves while the camera is more than about
  // 3.2 units off and nothing fades. Out of view just the shadows are drawn, as the bounds tested
  // are not theirs.
  if (!isSeen || (treeCombiner_.Bounds.SqrDistance(eye.Position()) > 10 && !AnyFades())) {
    if (isSeen) Draw(treeCombiner_.mesh, textures_->TreeMaterial);
    return Draw(treeCombiner_.shadowMesh, ShadowMaterial);
  }
  for (TreeObjectInstance* tree : trees_) {
    DrawNearTree(*tree);
    DrawShadow(*tree);
  }
}

// While the camera dives to the ground it sees through those on its way.
void NatureSegment::DrawDivingPast(TreeObjectInstance& tree) const {
  const bool hit =
      nc->CullingCamera->CullRayMeets(tree.CullingBounds) && OverViewCameraController::Instance()->Zooming;
  tree.Fade = Lerp(tree.Fade, hit ? 0.0f : 1.0f, 8 * Time::DeltaTime());
  // Easing by a share of the rest need not reach its end. Without the snap to 1, AnyFades could
  // stay true and keep the trees from being drawn as one.
  if (tree.Fade < 0.001f) tree.Fade = 0;
  if (tree.Fade > 0.999f) tree.Fade = 1;
  DrawFading(tree);
  DrawShadow(tree);
}

void NatureSegment::DrawTreesFromAbove() {
  // The timer is counted down only while the trees are not frozen.
  if (!frozenTrees_ && (frezzTreesTimer_ -= Time::DeltaTime()) <= 0) FrezzTrees();
  CullableCamera& eye = *nc->CullingCamera;
  const bool isOnWay = treeCombiner_.mesh && eye.CullRayMeets(treeCombiner_.Bounds);
  // Three ways: singly with fading while the camera's way may cross them, as one mesh when frozen,
  // or singly and solid until the delay is over. In the second way Update isn't called, so frozen
  // trees stand still.
  if (OverViewCameraController::Instance()->ZoomTimer > -2 && (isOnWay || AnyFades())) {
    UpdateTrees(false);
    for (TreeObjectInstance* tree : trees_) DrawDivingPast(*tree);
  } else if (frozenTrees_ && treeCombiner_.mesh) {
    if (eye.CullTestBounds(treeCombiner_.Bounds)) Draw(treeCombiner_.mesh, textures_->TreeMaterial);
    Draw(treeCombiner_.shadowMesh, ShadowMaterial);
  } else if (!frozenTrees_) {
    UpdateTrees(false);
    for (const TreeObjectInstance* tree : trees_) {
      DrawTree(*tree, textures_->TreeMaterial);
      DrawShadow(*tree);
    }
  }
}

void NatureSegment::OnLateFrame() {
  CullableCamera& eye = *nc->CullingCamera;
  DrawUndergrowth();
  if (!IsOverView()) {
    DrawTreesOnGround();
    // Skips the ground alone; trees and undergrowth have made their own tests before.
    if (!eye.CullTestBounds(groundBounds_)) return;
  } else {
    DrawTreesFromAbove();
    // Walls are drawn from above only, and if they face the camera and lie in its view.
    for (const EdgeMesh& edge : edges_)
      if (eye.CullTestPlane(edge.CullNormal) && eye.CullTestBounds(edge.CullBounds))
        Draw(edge.DisplayMesh, textures_->EdgeMaterial);
  }
  Draw(groundMesh_, ActiveGroundMaterial);
}

}  // namespace Wildmere
