#include "modules/Greenvat/plants/PlantHub.h"

#include "engine/core/Log.h"

namespace Greenvat {

void CrossBreedData::Fields(engine::FieldVisitor& f) {
  f("colorSetIndex", colorSetIndex), f("breedAttributes", breedAttributes);
  f("acceleration", acceleration), f("stiffness", stiffness), f("weight", weight),
      f("maxVelocity", maxVelocity);
  f("blobAccessories", blobAccessories), f("branchAccessories", branchAccessories);
  f("eyeID", eyeID), f("mouthID", mouthID), f("personality", personality);
}

void PlantBlueprint::Fields(engine::FieldVisitor& f) {
  f("type", type), f("name", name), f("latinName", latinName), f("body", body), f("curves", curves),
      f("weight", weight), f("pitch", pitch);
  f("colorSetIndex", colorSetIndex), f("personality", personality), f("seedlingType", seedlingType),
      f("breedAttributes", breedAttributes);
  f("breedConstraints", breedConstraints), f("sharedBreedConstraints", sharedBreedConstraints),
      f("breedConstraintLimiter", breedConstraintLimiter);
  f("crossBreedA", crossBreedA), f("crossBreedB", crossBreedB);
  f("isSpecialCrossBreed", isSpecialCrossBreed), f("originalBlueprint", originalBlueprint),
      f("crossBreedData", crossBreedData);
  f("blobAccessory", blobAccessory), f("branchAccessory", branchAccessory), f("eyeAccessory", eyeAccessory),
      f("mouthAccessory", mouthAccessory), f("eyePlayback", eyePlayback),
      f("pottedPlantBlueprint", pottedPlantBlueprint);
  f("likesLight", likesLight), f("likesWater", likesWater);
  f("likedNutrients", likedNutrients), f("dislikedNutrients", dislikedNutrients), f("evolutions", evolutions);
}

const EvolutionInfo* PlantBlueprint::EvolutionBy(NurtureEffectType trigger) const {
  for (const EvolutionInfo& evolution : evolutions)
    if (evolution.trigger == trigger) return &evolution;
  return nullptr;
}

const ColorSet& PlantHub::ColorsOf(int32_t index) const {
  return m_ColorSets[static_cast<size_t>(std::max(index, 0)) % m_ColorSets.size()];
}

engine::Ref<CharacterAnimationCurvesBlueprint> PlantHub::CurvesOf(const PlantBlueprint& species) const {
  static const CharacterAnimationCurvesBlueprint kNone;
  return CharacterAnimationCurvesBlueprint::MergedBaseCharacterAnimationCurveBlueprint(
      *m_Curves, species.curves ? *species.curves : kNone);
}

const PlantBlueprint& PlantHub::BlueprintOf(int32_t type) const {
  for (const PlantBlueprint& plant : m_Plants)
    if (plant.type == type) return plant;
  engine::Log::Error("[PROBLEM] Missing blueprint for plant " + std::to_string(type));
  return m_Plants.at(0);
}

const engine::Ref<engine::SceneObject>& PlantHub::BodyOf(const PlantBlueprint& species) const {
  if (!species.isSpecialCrossBreed) return species.body;
  const auto original = std::ranges::find(m_Plants, species.originalBlueprint, &PlantBlueprint::name);
  return original == m_Plants.end() ? species.body : original->body;
}

const SeedlingBlueprint& PlantHub::SeedlingOf(const PlantBlueprint& species) const {
  const auto isIts = [&](const SeedlingBlueprint& seedling) {
    return species.seedlingType ? seedling.type == species.seedlingType
                                : species.FigureName().starts_with(seedling.group);
  };
  const auto found = std::ranges::find_if(m_Seedlings, isIts);
  return found == m_Seedlings.end() ? m_Seedlings.at(0) : *found;
}

int32_t PlantHub::GetNextPlantType(int32_t type) const {
  const auto found = std::ranges::find(m_Plants, type, &PlantBlueprint::type);
  if (found == m_Plants.end()) return 0;
  return std::next(found) == m_Plants.end() ? m_Plants.front().type : std::next(found)->type;
}

const PlantBlueprint* PlantHub::EvolutionOf(int32_t a, int32_t b) const {
  for (const PlantBlueprint& plant : m_Plants)
    if (plant.crossBreedA && ((plant.crossBreedA == a && plant.crossBreedB == b) ||
                              (plant.crossBreedA == b && plant.crossBreedB == a)))
      return &plant;
  return nullptr;
}

}  // namespace Greenvat
