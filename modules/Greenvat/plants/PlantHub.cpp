/*
 * Answers questions about the species: their blueprint, body, colours, curves and seedling, and
 * what comes of two parents. The lookups go through the lists from front to back, so the first
 * match wins and the order in the asset matters. After loading, a check goes over each plant and
 * logs the references that lead nowhere, but it neither changes nor rejects anything. Some lookups
 * therefore have a fallback for an unknown plant, while others return null or 0.
 */
#include "modules/Greenvat/plants/PlantHub.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"

using engine::Format;
using engine::Log;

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
      f("audioHub", audioHub), f("uniqueCall", uniqueCall), f("seedType", seedType), f("weight", weight),
      f("pitch", pitch);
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

// What a plant names by a number. The packer makes a line of the place that a message begins with.
class PlantHub::Check {
 public:
  // Keeps only a reference to the hub, so it must not outlive it; OnLoaded makes one for each
  // plant and drops it after Run.
  Check(const PlantHub& hub, size_t index) : hub_(hub), index_(index) {}

  void Run() const {
    const PlantBlueprint& plant = hub_.m_Plants[index_];
    // The plant counts itself, so only more than one is a fault. Of two plants with the same type,
    // both are reported.
    if (std::ranges::count(hub_.m_Plants, plant.type, &PlantBlueprint::type) > 1)
      Say("type", Format("Another plant has the type {0}, too.", plant.type));
    IsPlant("crossBreedA", plant.crossBreedA);
    IsPlant("crossBreedB", plant.crossBreedB);
    // The index goes into the field's path, so that the message tells which of several evolutions
    // is meant.
    for (size_t i = 0; i < plant.evolutions.size(); ++i)
      IsPlant(Format("evolutions/{0}/evolvesTo", i), plant.evolutions[i].evolvesTo);
    if (plant.seedlingType && !Knows(hub_.m_Seedlings, plant.seedlingType, &SeedlingBlueprint::type))
      Say("seedlingType", Format("There is no seedling {0}.", plant.seedlingType));
    // Figures are borrowed by name, not by type, so renaming a plant breaks the link of its
    // special cross-breeds.
    if (plant.isSpecialCrossBreed && !Knows(hub_.m_Plants, plant.originalBlueprint, &PlantBlueprint::name))
      Say("originalBlueprint", "There is no plant " + plant.originalBlueprint + ".");
    IsAccessory("blobAccessory", plant.blobAccessory);
    IsAccessory("branchAccessory", plant.branchAccessory);
    IsAccessory("eyeAccessory", plant.eyeAccessory);
    IsAccessory("mouthAccessory", plant.mouthAccessory);
    // Looked at for ordinary species as well; their defaults of 0 and empty lists pass without a
    // message.
    const CrossBreedData& bred = plant.crossBreedData;
    for (int32_t id : bred.blobAccessories) IsAccessory("crossBreedData/blobAccessories", id);
    for (int32_t id : bred.branchAccessories) IsAccessory("crossBreedData/branchAccessories", id);
    IsAccessory("crossBreedData/eyeID", bred.eyeID);
    IsAccessory("crossBreedData/mouthID", bred.mouthID);
  }

 private:
  template <class List, class Key, class Field>
  static bool Knows(const List& list, const Key& key, Field field) {
    // The field is a member pointer used as a projection, so one search serves for types and names
    // alike.
    return std::ranges::find(list, key, field) != list.end();
  }
  void IsPlant(const std::string& field, int32_t type) const {
    // 0 means that no plant is named, and is no fault.
    if (type && !Knows(hub_.m_Plants, type, &PlantBlueprint::type))
      Say(field, Format("There is no plant {0}.", type));
  }
  void IsAccessory(const std::string& field, int32_t id) const {
    // Without an accessory hub there is nothing to compare with, so nothing is reported.
    if (id && hub_.m_Accessories && !hub_.m_Accessories->IDToBlueprint(id))
      Say(field, Format("There is no accessory {0}.", id));
  }
  void Say(const std::string& field, const std::string& fault) const {
    // Gives, for example, "plants/3/crossBreedA: There is no plant 12." The 3 is the position in
    // the list, not the type.
    Log::Error(Format("plants/{0}/{1}: {2}", index_, field, fault));
  }
  const PlantHub& hub_;
  size_t index_;
};

void PlantHub::OnLoaded() {
  for (size_t i = 0; i < m_Plants.size(); ++i) Check(*this, i).Run();
}

// The pointer leads into this plant's own list and holds only as long as that stays unchanged.
const EvolutionInfo* PlantBlueprint::EvolutionBy(NurtureEffectType trigger) const {
  for (const EvolutionInfo& evolution : evolutions)
    if (evolution.trigger == trigger) return &evolution;
  return nullptr;
}

const ColorSet& PlantHub::ColorsOf(int32_t index) const {
  // Negative indices become 0 before the cast, which would otherwise make them huge. Indices past
  // the end start over: with 12 sets, 14 gives set 2. There must be at least one set, or the
  // modulo divides by zero.
  return m_ColorSets[static_cast<size_t>(std::max(index, 0)) % m_ColorSets.size()];
}

engine::Ref<CharacterAnimationCurvesBlueprint> PlantHub::CurvesOf(const PlantBlueprint& species) const {
  // Stands in for a species without curves of its own, so that the merge has two sides in either
  // case. The shared m_Curves must be set.
  static const CharacterAnimationCurvesBlueprint kNone;
  return CharacterAnimationCurvesBlueprint::MergedBaseCharacterAnimationCurveBlueprint(
      *m_Curves, species.curves ? *species.curves : kNone);
}

const PlantBlueprint& PlantHub::BlueprintOf(int32_t type) const {
  for (const PlantBlueprint& plant : m_Plants)
    if (plant.type == type) return plant;
  Log::Error("[PROBLEM] Missing blueprint for plant " + std::to_string(type));
  // Callers get a reference in any case, so an unknown type yields the first plant after the
  // message. With no plants at all, at throws.
  return m_Plants.at(0);
}

const engine::Ref<engine::SceneObject>& PlantHub::BodyOf(const PlantBlueprint& species) const {
  if (!species.isSpecialCrossBreed) return species.body;
  const auto original = std::ranges::find(m_Plants, species.originalBlueprint, &PlantBlueprint::name);
  // If the original isn't found, the cross-breed falls back on its own body, which may be unset.
  return original == m_Plants.end() ? species.body : original->body;
}

const SeedlingBlueprint& PlantHub::SeedlingOf(const PlantBlueprint& species) const {
  const auto isIts = [&](const SeedlingBlueprint& seedling) {
    // A number set in the species decides alone; otherwise its figure's name must begin with the
    // group. If "Fern" stands before "FernTree", it catches the species of both, so the longer
    // group has to come first.
    return species.seedlingType ? seedling.type == species.seedlingType
                                : species.FigureName().starts_with(seedling.group);
  };
  const auto found = std::ranges::find_if(m_Seedlings, isIts);
  // No match gives the first seedling; an empty list makes at throw.
  return found == m_Seedlings.end() ? m_Seedlings.at(0) : *found;
}

int32_t PlantHub::GetNextPlantType(int32_t type) const {
  const auto found = std::ranges::find(m_Plants, type, &PlantBlueprint::type);
  // Checked before std::next, which must not step beyond the end. With the types 3, 7 and 9, 7
  // gives 9, 9 gives 3, and 4 gives 0.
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
