/*
 * Keeps one segment's water sheet and its walls at the map's border. WildmereLib builds and
 * refreshes the meshes; each late frame this component orders the sheet among the see-through
 * things and draws the walls. Init has to come first, since the other methods use the mesh, middle
 * and edges that it stores.
 */
#include "modules/Wildmere/land/SegmentWater.h"

#include "engine/render/Graphics.h"
#include "modules/Wildmere/land/NatureController.h"

using namespace engine;

namespace Wildmere {

void SegmentWater::Init(int id, float, int edge_x, int edge_z) {
  segmentId = id;
  waterMesh_ = WildmereLib::InitSegmentWaterMesh(id, edge_x, edge_z);
  Get<MeshRenderer>()->SetSharedMesh(waterMesh_);
  middle_ = OnMap(waterMesh_->GetBounds().center);
  auto add = [&](const Vector3& normal, int side) {
    edges_.push_back({normal, side, WildmereLib::InitSegmentWaterEdgeMesh(id, side)});
  };
  // A segment in a corner gets two walls: edges of 1 and -1 give sides 3 and 0.
  if (edge_x != 0) add({static_cast<float>(edge_x), 0, 0}, edge_x < 0 ? 1 : 3);
  if (edge_z != 0) add({0, 0, static_cast<float>(edge_z)}, edge_z < 0 ? 0 : 2);
}

void SegmentWater::UpdateMesh() {
  WildmereLib::UpdateSegmentWaterMesh(segmentId, *waterMesh_);
  for (const WaterEdge& edge : edges_)
    WildmereLib::UpdateSegmentWaterEdgeMesh(segmentId, *edge.EdgeMesh, edge.Side);
}

// What is nearer comes later: through it the rest is seen.
void SegmentWater::Sort() {
  constexpr int kNearest = 3500, kSteps = 4;  // a unit
  const float away = Distance(OnMap(NatureController::Instance()->CullingCamera->Position()), middle_);
  // Four steps to a unit: water 10 units away gets 3460 and is drawn before water 5 units away
  // with 3480.
  Get<MeshRenderer>()->OwnMaterial().SetRenderQueue(kNearest - static_cast<int>(away * kSteps));
}

void SegmentWater::OnLateFrame() {
  Sort();
  for (const WaterEdge& edge : edges_)
    if (NatureController::Instance()->CullingCamera->CullTestPlane(edge.Normal))
      Graphics::DrawMesh(edge.EdgeMesh, {}, EdgeMaterial, Owner().Layer());
}

}  // namespace Wildmere
