#pragma once
// What the pieces of a potted plant are drawn with: one material for each kind of piece, which sways as its
// species does, and meshes in the plant's own colours.
#include <map>
#include <memory>

#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "modules/Greenvat/pots/PottedPlantBlueprint.h"

namespace Greenvat {

struct ColorSet;

class PottedMaterials {
 public:
  void Setup(engine::Ref<engine::Material> material, const PottedPlantSwayModifier& sway,
             const ColorSet& colorSet);
  void Dress(engine::SceneObject& piece, PottedPlantSegmentEnum kind);  // all below, too
  void Dye(engine::SceneObject& piece, const ColorSet& drawnIn, bool hasFace);
  void Update(const engine::Vector3& pottedPlantPosition);

 private:
  engine::Ref<engine::Material> Get(PottedPlantSegmentEnum kind);
  engine::Ref<engine::Material> shared_;
  PottedPlantSwayModifier sway_;
  const ColorSet* colorSet_ = nullptr;
  float plantTimeOffset_ = 0;
  std::map<PottedPlantSegmentEnum, engine::Ref<engine::Material>> materialInfos_;
  std::map<const engine::Mesh*, engine::Ref<engine::Mesh>> meshes_;
};

}  // namespace Greenvat
