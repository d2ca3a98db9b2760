#pragma once
// The house's one save file. Its records live in memory for the whole visit; rooms read them when they open
// and write them before they close, and the file is always written whole.
#include <memory>
#include <string>
#include <vector>

#include "modules/Creakhall/laboratory/LabMix.h"
#include "modules/Creakhall/saves/Achievements.h"
#include "toolkit/saves/DataManager.h"

namespace Creakhall {

class RoomSaveData {
 public:
  virtual ~RoomSaveData() = default;
  void Write(engine::ByteWriter& writer) const;
  void Read(engine::ByteReader& reader);

 protected:
  virtual void WriteRoom(engine::ByteWriter&) const {}
  virtual void ReadRoom(engine::ByteReader&) {}

 private:
  int32_t id_ = 0;
};

class TopFloorSaveData : public RoomSaveData {
 public:
  struct MagicObjectInfo {
    MagicObjectType magicObjectType;
    bool isFinished = false;
  };
  MagicObjectInfo* GetInfo(MagicObjectType magicObjectType);  // none for no such object

 private:
  void WriteRoom(engine::ByteWriter& writer) const override;
  void ReadRoom(engine::ByteReader& reader) override;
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
  bool IsDoingTableTutorial = true, IsDoingThrowingTutorial = true;

 private:
  void WriteRoom(engine::ByteWriter& writer) const override;
  void ReadRoom(engine::ByteReader& reader) override;
  std::vector<LabMix> mixes_;
  LabMix lastAppliedMix_, flaskMix_;
};

class KitchenSaveData : public RoomSaveData {};
class BasementSaveData : public RoomSaveData {};

struct AchievementData {
  Achievements::AchievementsList achievement;
  bool isCompleted = false, isActiveInLobby = false;
};
struct PuzzleData {
  std::string puzzleName;
  int32_t sequenceCompleted = 0;
};
struct BlobUsageData {
  Achievements::BlobType blobType;
  bool isEyePoked = false, isBlobSpitted = false;
  bool IsBlobDone() const { return isEyePoked && isBlobSpitted; }
};

class CharacterData {
 public:
  CharacterData() { ResetAchievementList(); }
  void Write(engine::ByteWriter& writer) const;
  void Read(engine::ByteReader& reader);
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
  void SaveData() const;
  void SetDefaults();
  template <class T>
  T& GetRoomSaveData() {
    for (const auto& data : roomSaveDatas_)
      if (T* found = dynamic_cast<T*>(data.get())) return *found;
    throw std::logic_error("There is no such save record.");
  }
  CharacterData& GetCharacterData() { return characterData_; }

 private:
  static constexpr int32_t CURRENT_VERSION = 1;
  ApplicationDataManager();
  void StartOver();
  void LoadData();
  void SaveAllData(engine::ByteWriter& writer) const;
  void LoadAllData(engine::ByteReader& reader);
  void CheckResetData();
  static void ClearRefs() { instance_.reset(); }
  static inline std::unique_ptr<ApplicationDataManager> instance_;
  std::vector<std::unique_ptr<RoomSaveData>> roomSaveDatas_;  // in the order of the file
  CharacterData characterData_;
};

}  // namespace Creakhall
