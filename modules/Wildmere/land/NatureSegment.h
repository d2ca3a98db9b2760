#pragma once
// One square of the land as it is seen: ground, water, trees and undergrowth.
#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "modules/Wildmere/land/MeshCombiner.h"

namespace Wildmere {

class NatureSegment final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Init(int segmentId);
  void OnLateFrame() override;  // when everything has grown
  void UpdateGroundMesh();

  MeshCombiner Trees, SubFoilages;

 private:
  using Renderer = engine::Ref<engine::MeshRenderer>;
  void FillMeshes();
  void ChooseMaterials(bool isOverView);
  Renderer m_Ground, m_Water, m_Trees, m_TreeShadows, m_SubFoilage, m_SubFoilageShadows;
  engine::Ref<engine::Material> m_PlantMaterial,
      m_NearPlantMaterial;  // the second one lets the camera see through
  int segmentId_ = 0;
};

}  // namespace Wildmere
