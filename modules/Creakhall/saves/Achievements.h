#pragma once
// The twelve deeds of the house. Who sees one done says so; the lobby shows a trophy for it.
#include <string>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/physics3d/Collider3D.h"

namespace Creakhall {

enum class MagicObjectType { None, Cube, TeaMachine, FruitPot };

class Achievements {
 public:
  enum class AchievementsList {
    puzzleCube,
    puzzleTea,
    puzzleFruit,
    grubwinTiny,
    potionFive,
    grubwinTwenty,
    eyballSound,
    trackSwitch,
    ghostRainbow,
    blobMania,
    toySpitt,
    burpIo
  };
  enum class BlobType { L, M, R };
  static constexpr int TOTAL_PUZZLES_COUNT = 3, TOTAL_BLOB_TYPE_COUNT = 3, TOTAL_ACHIEVEMENTS_COUNT = 12;

  static void SetAchievementCompleted(AchievementsList achievement);
  static bool IsAchievementCompleted(AchievementsList achievement);
  static bool IsAchievementActive(AchievementsList achievement);  // its trophy was shown
  static bool IsAllCompleted();
  // Deeds of several steps.
  static void CheckPuzzleCompletion(MagicObjectType magicObject, int sequence);
  static void CheckBlobUsage(BlobType blobType, bool eyePoked, bool blobSpitted);
};

// A trophy in the lobby, and what stands there until it is won.
class AchievementObject : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;

 private:
  Achievements::AchievementsList achievementType{};
  std::vector<engine::Ref<engine::SceneObject>> onAchievementEnabledObjects, onAchievementDisabledObjects;
  engine::Ref<engine::Collider3D> toggleInteractionCollider;  // may be none
};

}  // namespace Creakhall
