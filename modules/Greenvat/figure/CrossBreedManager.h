#pragma once
// Makes a bred plant another creature than its species: its joints move, turn and grow as its attributes say.
// Chance comes from the plant's id, so that it always looks the same.
#include "modules/Greenvat/figure/CharacterSubcomponent.h"
#include "modules/Greenvat/figure/JointBreedLimiter.h"
#include "modules/Greenvat/saves/ApplicationDataManager.h"

namespace Greenvat {

class PottedPlantSegment;

class CrossBreedManager {
 public:
  static constexpr float RANDOM_PADDING_START = 0.25f;
  static constexpr int kEveryInfluence = -1;
  // Only what the mask allows of what species share; bit n stands for the influence n.
  static void LoadBreedJoints(engine::SceneObject& plant, const PlantBlueprint& species,
                              const PlantSaveData& data, int influenceMask = kEveryInfluence);
  // A piece of a potted plant, each a little differently.
  static void LoadPottedPlantBreedData(PottedPlantSegment& segment, int segmentCount,
                                       const PlantSaveData& data, const PlantBlueprint& species);
  static void ApplyLimits(engine::SceneObject& plant, const PlantBlueprint& species);
  // Its walk is mixed with the one of the species that it has it from; a seedling's only by its parent's.
  static void SetupBreedCurves(CharacterCurveCombiner& combiner, const PlantHub& hub,
                               const PlantSaveData& data, bool isSeedling);
  static float SpeedBoost(const PlantSaveData& data);
  static float GetSizeChangeBasedOnInfluenceType(const PlantSaveData& data, InfluenceType type,
                                                 float min = -1, float max = -1);

 private:
  static void SetupBreedJoints(engine::SceneObject& root, const PlantSaveData& data,
                               const std::vector<AttributeModificationInfo>& infos,
                               const JointBreedLimiter& limiter, bool isAlga, int influenceMask,
                               int extraSeed = 0);
};

}  // namespace Greenvat
