#include "modules/Wildmere/land/NatureSegment.h"

#include "modules/Wildmere/camera/CameraController.h"
#include "modules/Wildmere/land/NatureController.h"

using namespace engine;

namespace Wildmere {

void NatureSegment::Fields(FieldVisitor& f) {
  f("m_Ground", m_Ground), f("m_Water", m_Water), f("m_Trees", m_Trees), f("m_TreeShadows", m_TreeShadows);
  f("m_SubFoilage", m_SubFoilage), f("m_SubFoilageShadows", m_SubFoilageShadows);
  f("m_PlantMaterial", m_PlantMaterial), f("m_NearPlantMaterial", m_NearPlantMaterial);
}

void NatureSegment::Init(int segmentId) {
  segmentId_ = segmentId;
  for (const Renderer& renderer : {m_Ground, m_Water}) renderer->SetSharedMesh(MakeAsset<Mesh>());
  FillMeshes();
}

void NatureSegment::FillMeshes() {
  WildmereLib::FillGroundMesh(segmentId_, *m_Ground->SharedMesh());
  WildmereLib::FillWaterMesh(segmentId_, *m_Water->SharedMesh());
  m_Water->Owner().SetActive(m_Water->SharedMesh()->VertexCount() > 0);
}

void NatureSegment::UpdateGroundMesh() {
  FillMeshes();
  Trees.GroundChanged();
  SubFoilages.GroundChanged();
}

void NatureSegment::ChooseMaterials(bool isOverView) {
  constexpr float kNear = 14;
  const Vector3 eye = CameraController::Instance()->MainCamera().Owner().Position();
  const bool isNear = !isOverView && m_Ground->WorldBounds().SqrDistance(eye) < kNear * kNear;
  for (const Renderer& plants : {m_Trees, m_SubFoilage})
    plants->SetSharedMaterial(isNear ? m_NearPlantMaterial : m_PlantMaterial);
}

void NatureSegment::OnLateFrame() {
  const bool isOverView = NatureController::Instance()->ViewMode() == NatureViewMode::OverView;
  ChooseMaterials(isOverView);
  Trees.Draw(isOverView, *m_Trees, *m_TreeShadows);
  SubFoilages.Draw(isOverView, *m_SubFoilage, *m_SubFoilageShadows);
}

}  // namespace Wildmere
