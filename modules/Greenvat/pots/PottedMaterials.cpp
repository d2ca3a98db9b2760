/*
 * Gives the pieces of one potted plant their materials and recoloured meshes. Setup has to come
 * first for each new plant, as it sets the sources and empties both caches. Dress and Dye then
 * fill the caches on demand, so pieces of the same kind share a material and equal meshes are
 * recoloured once. Update passes the plant's position to the materials made so far.
 */
#include "modules/Greenvat/pots/PottedMaterials.h"

#include "engine/core/Random.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "modules/Greenvat/figure/FigureColors.h"

using namespace engine;

namespace Greenvat {

void PottedMaterials::Setup(Ref<Material> material, const PottedPlantSwayModifier& sway,
                            const ColorSet& colorSet) {
  shared_ = std::move(material);
  sway_ = sway;
  // Only the address is kept, so the colour set must outlive its use here.
  colorSet_ = &colorSet;
  plantTimeOffset_ = Random::Range(0.0f, 20.0f);
  materialInfos_.clear();
  meshes_.clear();
}

Ref<Material> PottedMaterials::Get(PottedPlantSegmentEnum kind) {
  Ref<Material>& material = materialInfos_[kind];
  if (material || !shared_) return material;
  material = shared_->Copy();
  material->SetFloat("_PlantTimeOffset", plantTimeOffset_);
  material->SetFloat("_SwayStartOffset", sway_.swayStartOffset);
  const auto set = [&](const std::string& name, const SwayConfig& config) {
    // A sway that doesn't apply to this kind is written as zeros.
    const float factor = config.AppliesTo(kind) ? 1.0f : 0.0f;
    material->SetFloat(name, factor * config.strength);
    material->SetFloat(name + "Offset", factor * config.offset);
    material->SetFloat(name + "Speed", factor * config.speed);
  };
  set("_HorizontalSwaying", sway_.horizontalSwaying);
  set("_VerticalSwaying", sway_.verticalSwaying);
  return material;
}

void PottedMaterials::Dress(SceneObject& piece, PottedPlantSegmentEnum kind) {
  for (const Ref<Renderer>& renderer : piece.GetAllBelow<Renderer>())
    if (const Ref<Material> material = Get(kind)) renderer->SetSharedMaterial(material);
}

void PottedMaterials::Dye(SceneObject& piece, const ColorSet& drawnIn, bool hasFace) {
  const Ref<SkinnedMeshRenderer> skin = piece.GetBelow<SkinnedMeshRenderer>();
  // Colour sets are compared by address: a piece already drawn in the plant's own set keeps its
  // mesh.
  if (!skin || &drawnIn == colorSet_) return;
  Ref<Mesh>& mesh = meshes_[&*skin->SharedMesh()];
  if (!mesh) mesh = InColors(*skin->SharedMesh(), drawnIn, *colorSet_, hasFace);
  skin->SetSharedMesh(mesh);
}

void PottedMaterials::Update(const Vector3& pottedPlantPosition) {
  const Vector4 place(pottedPlantPosition.x, pottedPlantPosition.y, pottedPlantPosition.z, 0);
  for (const auto& [kind, material] : materialInfos_) material->SetVector("_PottedPlantPosition", place);
}

}  // namespace Greenvat
