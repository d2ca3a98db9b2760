#pragma once
// A child's progress in the laboratory: the plants that were reached, and the latest that were bred.
#include <string>
#include <vector>

#include "modules/Greenvat/plants/PlantHub.h"
#include "modules/Greenvat/saves/PotSaveData.h"

namespace engine {
class ByteReader;
class ByteWriter;
}  // namespace engine

namespace Greenvat {

struct PlantSaveData : CrossBreedData {
  PlantSaveData() = default;
  explicit PlantSaveData(const PlantBlueprint& species);  // one as they all are
  int32_t id = 0, baseType = 0;
  bool isCrossBred = false, isUnlocked = false;
  // What grew on it when it was last seen, and how many places it has for that.
  struct AccessoryInfo {
    int32_t accessoryId = 0, count = 0;
    template <class File>
    void Exchange(File& f) {
      f(accessoryId), f(count);
    }
  };
  std::vector<AccessoryInfo> accessoriesInfo;
  int32_t totalAttachmentPointsCount = 0;
  // Its species' own, unless it was bred to speak as somebody else does.
  float PitchOf(const PlantBlueprint& species) const {
    return isCrossBred && breedAttributes.plantIdVoiceHub ? breedAttributes.combinedPitchValue
                                                          : species.pitch;
  }

  template <class File>
  void Exchange(File& f);
};

class ApplicationDataManager {
 public:
  static constexpr size_t kMostCrossBreeds = 3;
  static constexpr size_t kPots = 3;
  ApplicationDataManager(const PlantHub& hub, std::string file);  // a fresh start when the file can't be read

  bool SaveData();
  void SetDefaults();  // a fresh start
  const PlantSaveData* GetDataForPlantId(int32_t id) const;
  int32_t GetOrCreatePlantIDForType(int32_t type);
  bool IsOneOfLatestCrossBreeds(int32_t id) const;
  void SetAccessoriesInfo(int32_t id, std::vector<PlantSaveData::AccessoryInfo> info, int32_t places);
  bool IsPlantTypeUnlocked(int32_t type) const;
  void UnlockPlant(int32_t type, bool sendTracking = true);
  int32_t GetCurrentPlantId() const { return currentPlantId_; }
  void SetCurrentPlantId(int32_t id) { currentPlantId_ = id; }
  // The newest first.
  const std::vector<PlantSaveData>& LatestCrossBreeds() const { return latestCrossBreeds_; }
  // A new plant of two; gives its id.
  int32_t CreateNewCrossBreed(int32_t baseId, int32_t partnerId);
  static int32_t NewColorSetIndex(int32_t baseIndex, int32_t crossBreedIndex, int32_t count);

  std::vector<PotSaveData>& Pots() { return pots_; }
  bool PlantIsPotted(int32_t id) const;
  bool HasSeenTutorial() const { return hasSeenTutorial_; }
  void SetHasSeenTutorial(bool seen) { hasSeenTutorial_ = seen; }
  // When the watering can will be full again.
  int64_t GetWateringCanTimeReference() const { return wateringCanTimeReference_; }
  void SetWateringCanTimeReference(int64_t time) { wateringCanTimeReference_ = time; }

 private:
  void UnlockDefaultPlants();
  void CompletePots();
  template <class File>
  void Exchange(File& f);
  const PlantHub& hub_;
  std::string file_;
  int32_t nextId_ = 1, currentPlantId_ = 0, unlocked_ = 0;
  bool hasSeenTutorial_ = false;
  int64_t wateringCanTimeReference_ = 0;
  std::vector<PlantSaveData> plants_, latestCrossBreeds_;
  std::vector<PotSaveData> pots_;
};

}  // namespace Greenvat
