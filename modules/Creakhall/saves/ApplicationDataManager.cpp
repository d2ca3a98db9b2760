#include "modules/Creakhall/saves/ApplicationDataManager.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/device/Application.h"
#include "modules/Creakhall/house/Entry.h"
#include "modules/Creakhall/house/Tracking.h"
#include "toolkit/saves/StartOver.h"

using namespace engine;
using Toolkit::DataManager;

namespace Creakhall {

static constexpr Toolkit::StartOver kStartOver{"creakhall_delete_quorvel_progress"};

// --- What rows of records have in common: how many there are, and then each

static constexpr int32_t kMostMixes = 42;

static void WriteFlag(ByteWriter& writer, bool flag) { writer.Byte(flag ? 1 : 0); }
static bool ReadFlag(ByteReader& reader) { return reader.Byte() != 0; }

template <class List, class F>
static void WriteList(ByteWriter& writer, const List& list, const F& write) {
  writer.Raw(static_cast<int32_t>(list.size()));
  for (const auto& one : list) write(one);
}

// A count that can't be right means that all that follows would be misread.
template <class F>
static void ReadList(ByteReader& reader, int32_t most, const F& read) {
  const int32_t count = reader.Raw<int32_t>();
  if (count > most) ByteReader::Damaged();
  for (int32_t i = 0; i < count; ++i) read();
}

template <class E>
static E ReadName(ByteReader& reader) {
  const std::string name = ToLower(std::string(reader.Text()));
  for (const EnumName& known : NamesOf<E>())
    if (ToLower(known.name) == name) return static_cast<E>(known.value);
  ByteReader::Damaged();
}

// --- Rooms

void RoomSaveData::Write(ByteWriter& writer) const {
  writer.Raw(id_);
  WriteRoom(writer);
}
void RoomSaveData::Read(ByteReader& reader) {
  id_ = reader.Raw<int32_t>();
  ReadRoom(reader);
}

TopFloorSaveData::MagicObjectInfo* TopFloorSaveData::GetInfo(MagicObjectType type) {
  auto found = std::ranges::find(magicObjects_, type, &MagicObjectInfo::magicObjectType);
  return found == magicObjects_.end() ? nullptr : &*found;
}
void TopFloorSaveData::WriteRoom(ByteWriter& writer) const {
  WriteList(writer, magicObjects_, [&](const MagicObjectInfo& info) {
    writer.Raw(static_cast<int32_t>(info.magicObjectType));
    WriteFlag(writer, info.isFinished);
  });
}
void TopFloorSaveData::ReadRoom(ByteReader& reader) {
  ReadList(reader, Achievements::TOTAL_PUZZLES_COUNT, [&] {
    MagicObjectInfo* info = GetInfo(static_cast<MagicObjectType>(reader.Raw<int32_t>()));
    const bool isFinished = ReadFlag(reader);
    if (info) info->isFinished = isFinished;
  });
}

static void WriteMix(ByteWriter& writer, const LabMix& mix) {
  WriteList(writer, mix.Components(),
            [&](LabFluidComponentType item) { writer.Raw(static_cast<int32_t>(item)); });
}
static LabMix ReadMix(ByteReader& reader) {
  LabMix mix;
  ReadList(reader, kMostMixes, [&] {
    const int32_t item = reader.Raw<int32_t>();
    if (std::ranges::find(kComponents, item) == std::end(kComponents)) ByteReader::Damaged();
    mix.Add(static_cast<LabFluidComponentType>(item));
  });
  return mix;
}

LabSaveData::LabSaveData() {
  for (int i = 0; i < 2; ++i) lastAppliedMix_.Add(Cyan);
}
void LabSaveData::UpdateMixesInfo(const LabMix& lastAppliedMix, const LabMix& flaskMix,
                                  const std::vector<LabMix>& labMixes) {
  lastAppliedMix_ = lastAppliedMix;
  flaskMix_ = flaskMix;
  mixes_ = labMixes;
  if (mixes_.size() > kMostMixes) mixes_.resize(kMostMixes);
}
void LabSaveData::WriteRoom(ByteWriter& writer) const {
  WriteFlag(writer, IsDoingTableTutorial);
  WriteFlag(writer, IsDoingThrowingTutorial);
  WriteList(writer, mixes_, [&](const LabMix& mix) { WriteMix(writer, mix); });
  WriteMix(writer, lastAppliedMix_);
  WriteMix(writer, flaskMix_);
}
void LabSaveData::ReadRoom(ByteReader& reader) {
  IsDoingTableTutorial = ReadFlag(reader);
  IsDoingThrowingTutorial = ReadFlag(reader);
  mixes_.clear();
  ReadList(reader, kMostMixes, [&] { mixes_.push_back(ReadMix(reader)); });
  lastAppliedMix_ = ReadMix(reader);
  flaskMix_ = ReadMix(reader);
}

// --- Deeds

void CharacterData::ResetAchievementList() {
  achievementDataList.clear();
  for (int i = 0; i < Achievements::TOTAL_ACHIEVEMENTS_COUNT; ++i)
    achievementDataList.push_back({static_cast<Achievements::AchievementsList>(i)});
}

AchievementData* CharacterData::GetAchievementData(Achievements::AchievementsList achievement) {
  auto found = std::ranges::find(achievementDataList, achievement, &AchievementData::achievement);
  return found == achievementDataList.end() ? nullptr : &*found;
}

BlobUsageData& CharacterData::BlobUsage(Achievements::BlobType blobType) {
  auto found = std::ranges::find(blobUsageData, blobType, &BlobUsageData::blobType);
  return found == blobUsageData.end() ? blobUsageData.emplace_back(BlobUsageData{blobType}) : *found;
}

void CharacterData::Write(ByteWriter& writer) const {
  writer.Raw(GrubwinTransformations);
  WriteFlag(writer, AreAllAchievementsCompleted);
  WriteList(writer, achievementDataList, [&](const AchievementData& data) {
    writer.Text(NameOf(data.achievement));
    WriteFlag(writer, data.isCompleted);
    WriteFlag(writer, data.isActiveInLobby);
  });
  WriteList(writer, puzzleDataList, [&](const PuzzleData& data) {
    writer.Text(data.puzzleName);
    writer.Raw(data.sequenceCompleted);
  });
  WriteList(writer, blobUsageData, [&](const BlobUsageData& data) {
    writer.Text(NameOf(data.blobType));
    WriteFlag(writer, data.isEyePoked);
    WriteFlag(writer, data.isBlobSpitted);
  });
}

void CharacterData::Read(ByteReader& reader) {
  GrubwinTransformations = reader.Raw<int32_t>();
  AreAllAchievementsCompleted = ReadFlag(reader);
  achievementDataList.clear();
  puzzleDataList.clear();
  blobUsageData.clear();
  ReadList(reader, Achievements::TOTAL_ACHIEVEMENTS_COUNT, [&] {
    AchievementData data{ReadName<Achievements::AchievementsList>(reader)};
    data.isCompleted = ReadFlag(reader);
    data.isActiveInLobby = ReadFlag(reader);
    achievementDataList.push_back(data);
  });
  ReadList(reader, Achievements::TOTAL_PUZZLES_COUNT, [&] {
    PuzzleData data{std::string(reader.Text())};
    data.sequenceCompleted = reader.Raw<int32_t>();
    puzzleDataList.push_back(data);
  });
  ReadList(reader, Achievements::TOTAL_BLOB_TYPE_COUNT, [&] {
    BlobUsageData data{ReadName<Achievements::BlobType>(reader)};
    data.isEyePoked = ReadFlag(reader);
    data.isBlobSpitted = ReadFlag(reader);
    blobUsageData.push_back(data);
  });
}

// --- The file

ApplicationDataManager& ApplicationDataManager::Instance() {
  if (!instance_) {
    instance_.reset(new ApplicationDataManager);
    GameController::CallOnExit(&ApplicationDataManager::ClearRefs);
  }
  return *instance_;
}

ApplicationDataManager::ApplicationDataManager() {
  LoadData();
  CheckResetData();
}

std::string ApplicationDataManager::FilePath() {
  return Application::Where().data + "/application/application.data";
}

void ApplicationDataManager::SetDefaults() {
  roomSaveDatas_.clear();
  roomSaveDatas_.push_back(std::make_unique<TopFloorSaveData>());
  roomSaveDatas_.push_back(std::make_unique<LabSaveData>());
  roomSaveDatas_.push_back(std::make_unique<KitchenSaveData>());
  roomSaveDatas_.push_back(std::make_unique<BasementSaveData>());
  characterData_.ResetAchievementList();
}

void ApplicationDataManager::StartOver() {
  characterData_ = CharacterData();
  SetDefaults();
}

void ApplicationDataManager::LoadData() {
  const bool isRead = DataManager::ReadFile(FilePath(), [this](ByteReader& reader) {
    StartOver();
    LoadAllData(reader);
  });
  if (!isRead) StartOver();
}

void ApplicationDataManager::LoadAllData(ByteReader& reader) {
  reader.Raw<int32_t>();  // its version: there has been only one
  for (const auto& room : roomSaveDatas_) room->Read(reader);
  characterData_.Read(reader);
}

void ApplicationDataManager::SaveAllData(ByteWriter& writer) const {
  writer.Raw(CURRENT_VERSION);
  for (const auto& room : roomSaveDatas_) room->Write(writer);
  characterData_.Write(writer);
}

void ApplicationDataManager::SaveData() const {
  if (DataManager::WriteFile(FilePath(), [this](ByteWriter& writer) { SaveAllData(writer); }))
    kStartOver.Saved();
}

// Parents may let the house start over.
void ApplicationDataManager::CheckResetData() {
  if (!kStartOver.IsWished()) return;
  SetDefaults();
  SaveData();
  Tracking::SendEvent("[Settings]-Reset");
}

}  // namespace Creakhall
