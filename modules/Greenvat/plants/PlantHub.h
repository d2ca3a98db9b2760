#pragma once
// The species of the laboratory, and which two of them lead to a new one.
#include <algorithm>
#include <string>
#include <vector>

#include "engine/core/Math.h"
#include "engine/render/Material.h"
#include "engine/scene/Asset.h"
#include "engine/scene/SceneObject.h"
#include "modules/Greenvat/accessories/AccessoryHub.h"
#include "modules/Greenvat/figure/CharacterAnimationCurvesBlueprint.h"
#include "modules/Greenvat/plants/BreedConstraints.h"
#include "modules/Greenvat/plants/ChartPoseHub.h"
#include "modules/Greenvat/plants/NurtureEffectsConfiguration.h"
#include "modules/Greenvat/plants/VoiceToMouthAnimation.h"
#include "modules/Greenvat/pots/PottedPlantBlueprint.h"
#include "modules/Greenvat/sounds/CharacterAudioHub.h"
#include "toolkit/bodies/motion/ClipShelf.h"

namespace Greenvat {

// What the care at a station leaves on a plant.
enum class NurtureEffectType { None, Wet, Warm, Fast };

enum class NutrientType { Manure, Chemical, Fertilizer };

// How the seed looks that a plant becomes another one by.
enum class SeedType { A, B, C };

// A species that has had enough of one kind of care becomes another one.
struct EvolutionInfo {
  NurtureEffectType trigger = NurtureEffectType::None;
  int32_t evolvesTo = 0;
  SeedType seed = SeedType::A;
  void Fields(engine::FieldVisitor& f) { f("trigger", trigger), f("evolvesTo", evolvesTo), f("seed", seed); }
};

// What a plant has from its parents, or its species.
struct CrossBreedData {
  int32_t colorSetIndex = 0;
  BreedAttributes breedAttributes;
  // Of cross-breeds only.
  float acceleration = 0, stiffness = 0, weight = 0;
  engine::Vector3 maxVelocity;
  std::vector<int32_t> blobAccessories, branchAccessories;
  int32_t eyeID = 0, mouthID = 0, personality = 5;
  void Fields(engine::FieldVisitor& f);
};

// Whether a plant's eyes blink together.
enum class EyePlaybacksMode { Synced, FullRandom, VerticalOffset, RandomButKeepSegmentSynced };

struct PlantBlueprint {
  int32_t type = 0;
  std::string name;  // the key of what it is called in each language
  std::string latinName;
  engine::Ref<engine::SceneObject> body;                  // its soft figure
  engine::Ref<CharacterAnimationCurvesBlueprint> curves;  // how it moves, where it isn't as all do
  float weight = 1, pitch = 1;
  engine::Ref<CharacterAudioHub> audioHub;    // how it speaks
  engine::Ref<engine::AudioClip> uniqueCall;  // its name, as it says it
  SeedType seedType = SeedType::A;            // that it grows from
  int32_t colorSetIndex = 0, personality = 2;
  int32_t seedlingType = 0;  // none: its group's
  BreedAttributes breedAttributes;
  BreedConstraintsContainer breedConstraints;  // its own, besides those that it shares
  engine::Ref<BreedConstraintsBlueprint> sharedBreedConstraints;
  engine::Ref<BreedConstraintsLimiterBlueprint> breedConstraintLimiter;
  int32_t crossBreedA = 0, crossBreedB = 0;  // the parents that lead to it; none: there from the start
  // A cross-breed that always comes out alike counts as a species: another one's figure, bred in this way.
  bool isSpecialCrossBreed = false;
  std::string originalBlueprint;  // whose figure
  CrossBreedData crossBreedData;
  // What of it can grow on others: on the body, at the sides, and in the face.
  int32_t blobAccessory = 0, branchAccessory = 0, eyeAccessory = 4, mouthAccessory = 8;
  engine::Ref<PottedPlantBlueprint> pottedPlantBlueprint;
  EyePlaybacksMode eyePlayback = EyePlaybacksMode::Synced;
  bool likesLight = true, likesWater = true;
  std::vector<NutrientType> likedNutrients, dislikedNutrients;
  std::vector<EvolutionInfo> evolutions;
  // The name of the species whose figure it has, which also tells its group.
  const std::string& FigureName() const { return isSpecialCrossBreed ? originalBlueprint : name; }
  int32_t GetColorSetIndex() const {
    return isSpecialCrossBreed ? crossBreedData.colorSetIndex : colorSetIndex;
  }
  bool Grows(int32_t accessory) const { return accessory == blobAccessory || accessory == branchAccessory; }
  bool LikesNutrient(NutrientType type) const { return std::ranges::count(likedNutrients, type) > 0; }
  bool DislikesNutrient(NutrientType type) const { return std::ranges::count(dislikedNutrients, type) > 0; }
  const EvolutionInfo* EvolutionBy(NurtureEffectType trigger) const;  // none when that care changes nothing
  void Fields(engine::FieldVisitor& f);
};

struct ColorSet {
  engine::Color body, head, leaf, accent;
  void Fields(engine::FieldVisitor& f) {
    f("body", body), f("head", head), f("leaf", leaf), f("accent", accent);
  }
};

// What the little ones of a group look like.
struct SeedlingBlueprint {
  int32_t type = 0;
  std::string group;  // how the names of its species begin
  engine::Ref<engine::SceneObject> body;
  ColorSet colors;  // in which its body is written
  void Fields(engine::FieldVisitor& f) {
    f("type", type), f("group", group), f("body", body), f("colors", colors);
  }
};

class PlantHub : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("m_Plants", m_Plants), f("m_ColorSets", m_ColorSets), f("m_Seedlings", m_Seedlings),
        f("m_Curves", m_Curves), f("m_Moves", m_Moves), f("m_States", m_States);
    f("m_Accessories", m_Accessories), f("m_Poses", m_Poses), f("m_VoiceToMouth", m_VoiceToMouth);
    f("m_PottedPlantMaterial", m_PottedPlantMaterial), f("m_SegmentAnimations", m_SegmentAnimations),
        f("m_StemColors", m_StemColors);
    f("m_PlantMaterial", m_PlantMaterial), f("m_NurtureEffects", m_NurtureEffects);
  }
  void OnLoaded() override;  // says which numbers and names stand for nothing
  const SeedlingBlueprint& SeedlingOf(const PlantBlueprint& species) const;
  engine::Ref<CharacterAnimationCurvesBlueprint> CurvesOf(const PlantBlueprint& species) const;
  const engine::Ref<ChartPoseHub>& Poses() const { return m_Poses; }
  const engine::Ref<VoiceToMouthAnimationBlueprint>& VoiceToMouth() const { return m_VoiceToMouth; }
  const engine::Ref<AccessoryHub>& Accessories() const { return m_Accessories; }
  const engine::Ref<Toolkit::Moves>& Moves() const { return m_Moves; }  // what all can do
  const engine::Ref<engine::AnimatorController>& States() const { return m_States; }
  // Of who walks about.
  const engine::Ref<engine::Material>& PlantMaterial() const { return m_PlantMaterial; }
  const NurtureEffectsConfiguration& NurtureEffects() const { return *m_NurtureEffects; }
  // What all potted plants share: how they are drawn and move, and the colours in which stems are written.
  const engine::Ref<engine::Material>& PottedPlantMaterial() const { return m_PottedPlantMaterial; }
  const engine::Ref<PottedPlantSegmentAnimations>& SegmentAnimations() const { return m_SegmentAnimations; }
  const ColorSet& StemColors() const { return m_StemColors; }
  const std::vector<PlantBlueprint>& Plants() const { return m_Plants; }
  const std::vector<ColorSet>& ColorSets() const { return m_ColorSets; }
  const ColorSet& ColorsOf(int32_t index) const;
  int32_t GetNextPlantType(int32_t type) const;           // from the last to the first; 0 for an unknown one
  const PlantBlueprint& BlueprintOf(int32_t type) const;  // the first one for an unknown type
  const engine::Ref<engine::SceneObject>& BodyOf(const PlantBlueprint& species) const;
  const PlantBlueprint* EvolutionOf(int32_t a, int32_t b) const;  // none when the two lead to nothing new

 private:
  class Check;
  std::vector<PlantBlueprint> m_Plants;
  std::vector<ColorSet> m_ColorSets;
  std::vector<SeedlingBlueprint> m_Seedlings;
  engine::Ref<CharacterAnimationCurvesBlueprint> m_Curves;
  engine::Ref<Toolkit::Moves> m_Moves;
  engine::Ref<AccessoryHub> m_Accessories;
  engine::Ref<ChartPoseHub> m_Poses;
  engine::Ref<VoiceToMouthAnimationBlueprint> m_VoiceToMouth;
  engine::Ref<engine::AnimatorController> m_States;
  engine::Ref<engine::Material> m_PottedPlantMaterial;
  engine::Ref<PottedPlantSegmentAnimations> m_SegmentAnimations;
  ColorSet m_StemColors;
  engine::Ref<engine::Material> m_PlantMaterial;
  engine::Ref<NurtureEffectsConfiguration> m_NurtureEffects;
};

}  // namespace Greenvat
