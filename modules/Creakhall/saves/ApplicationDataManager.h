#pragma once
// The house's one save file. Its records live in memory for the whole visit; rooms read them when they open
// and write them before they close, and the file is always written whole.
#include <memory>
#include <string>
#include <tuple>
#include <vector>

#include "modules/Creakhall/laboratory/LabMix.h"
#include "modules/Creakhall/saves/Achievements.h"
#include "toolkit/saves/DataManager.h"
#include "toolkit/saves/Exchange.h"
#include "toolkit/visit/Visit.h"

namespace Creakhall {

struct RoomSaveData {
  int32_t id = 0;
};

class TopFloorSaveData : public RoomSaveData {
 public:
  struct MagicObjectInfo {
    MagicObjectType magicObjectType{};
    bool isFinished = false;
    template <class File>
    void Exchange(File& f) {
      f(magicObjectType), f(isFinished);
    }
  };
  MagicObjectInfo* GetInfo(MagicObjectType magicObjectType);  // none for no such object
  template <class File>
  void Exchange(File& f);

 private:
  std::vector<MagicObjectInfo> magicObjects_{
      {MagicObjectType::Cube}, {MagicObjectType::TeaMachine}, {MagicObjectType::FruitPot}};
};

class LabSaveData : public RoomSaveData {
 public:
  LabSaveData();
  void UpdateMixesInfo(const LabMix& lastAppliedMix, const LabMix& flaskMix,
                       const std::vector<LabMix>& labMixes);
  const std::vector<LabMix>& GetSavedMixes() const { return mixes_; }
  const LabMix& GetLastAppliedMix() const { return lastAppliedMix_; }
  const LabMix& GetFlaskMix() const { return flaskMix_; }
  template <class File>
  void Exchange(File& f);
  bool IsDoingTableTutorial = true, IsDoingThrowingTutorial = true;

 private:
  std::vector<LabMix> mixes_;
  LabMix lastAppliedMix_, flaskMix_;
};

// These two keep nothing yet, but have their place in the file.
struct KitchenSaveData : RoomSaveData {
  template <class File>
  void Exchange(File& f) {
    f(id);
  }
};
struct BasementSaveData : RoomSaveData {
  template <class File>
  void Exchange(File& f) {
    f(id);
  }
};

struct AchievementData {
  Achievements::AchievementsList achievement{};
  bool isCompleted = false, isActiveInLobby = false;
  template <class File>
  void Exchange(File& f) {
    f.Name(achievement), f(isCompleted), f(isActiveInLobby);
  }
};
struct PuzzleData {
  std::string puzzleName;
  int32_t sequenceCompleted = 0;
  template <class File>
  void Exchange(File& f) {
    f(puzzleName), f(sequenceCompleted);
  }
};
struct BlobUsageData {
  Achievements::BlobType blobType{};
  bool isEyePoked = false, isBlobSpitted = false;
  template <class File>
  void Exchange(File& f) {
    f.Name(blobType), f(isEyePoked), f(isBlobSpitted);
  }
  bool IsBlobDone() const { return isEyePoked && isBlobSpitted; }
};

class CharacterData {
 public:
  CharacterData() { ResetAchievementList(); }
  template <class File>
  void Exchange(File& f) {
    f(GrubwinTransformations), f(AreAllAchievementsCompleted);
    f.List(achievementDataList, Achievements::TOTAL_ACHIEVEMENTS_COUNT);
    f.List(puzzleDataList, Achievements::TOTAL_PUZZLES_COUNT);
    f.List(blobUsageData, Achievements::TOTAL_BLOB_TYPE_COUNT);
  }
  void ResetAchievementList();
  AchievementData* GetAchievementData(
      Achievements::AchievementsList achievement);            // none when the file has none
  BlobUsageData& BlobUsage(Achievements::BlobType blobType);  // made when it is first asked for

  int32_t GrubwinTransformations = 0;
  bool AreAllAchievementsCompleted = false;
  std::vector<AchievementData> achievementDataList;
  std::vector<PuzzleData> puzzleDataList;
  std::vector<BlobUsageData> blobUsageData;
};

class ApplicationDataManager {
 public:
  static ApplicationDataManager& Instance();  // reads the file when it is first asked for in a visit
  static std::string FilePath();
  void SaveData();
  void SetDefaults();
  template <class T>
  T& GetRoomSaveData() {
    return std::get<T>(roomSaveDatas_);
  }
  CharacterData& GetCharacterData() { return characterData_; }

 private:
  static constexpr int32_t CURRENT_VERSION = 1;
  ApplicationDataManager();
  void StartOver();
  void LoadData();
  void CheckResetData();
  template <class File>
  void Exchange(File& f);
  static inline Toolkit::PerVisit<std::shared_ptr<ApplicationDataManager>> instance_;
  // In the order of the file.
  std::tuple<TopFloorSaveData, LabSaveData, KitchenSaveData, BasementSaveData> roomSaveDatas_;
  CharacterData characterData_;
};

}  // namespace Creakhall
