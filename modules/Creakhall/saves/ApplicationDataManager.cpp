/*
 * Loads, holds and writes the progress of the house: a record for each room and one for the
 * character. The first call of Instance() builds the manager, which reads the file and then starts
 * over if that is wished. The same Exchange templates serve reading and writing, so the order of
 * the calls in them is the layout of the file, and changing it would make existing files be
 * misread. Some of them work on a copy and put the result back, which leaves the data as it was
 * when saving.
 */
#include "modules/Creakhall/saves/ApplicationDataManager.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/device/Application.h"
#include "modules/Creakhall/game/Tracking.h"
#include "toolkit/saves/StartOver.h"

using namespace engine;
using Toolkit::DataManager;

namespace Creakhall {

static constexpr Toolkit::StartOver kStartOver{"creakhall_delete_quorvel_progress"};

// --- Rooms

static constexpr size_t kMostMixes = 42;

TopFloorSaveData::MagicObjectInfo* TopFloorSaveData::GetInfo(MagicObjectType type) {
  auto found = std::ranges::find(magicObjects_, type, &MagicObjectInfo::magicObjectType);
  return found == magicObjects_.end() ? nullptr : &*found;
}
// Puzzles that this house doesn't know are passed over.
template <class File>
void TopFloorSaveData::Exchange(File& f) {
  std::vector<MagicObjectInfo> saved = magicObjects_;
  f(id), f.List(saved, Achievements::TOTAL_PUZZLES_COUNT);
  // Only the finished marks are taken over from the copy, so magicObjects_ keeps its three entries
  // whatever the file lists.
  for (const MagicObjectInfo& one : saved)
    if (MagicObjectInfo* info = GetInfo(one.magicObjectType)) info->isFinished = one.isFinished;
}

// In the file a mix is the list of what is in it.
struct SavedMix {
  LabMix mix;
  template <class File>
  void Exchange(File& f) {
    std::vector<LabFluidComponentType> items = mix.Components();
    f.List(items, kMostMixes);
    // The mix is rebuilt from the list in both directions: loading adds what the file held, saving
    // adds back what was just taken out.
    mix.Clear();
    for (LabFluidComponentType item : items) {
      // A value outside kComponents is reported as damage before it can get into the mix.
      if (std::ranges::find(kComponents, item) == std::end(kComponents)) ByteReader::Damaged();
      mix.Add(item);
    }
  }
};

LabSaveData::LabSaveData() {
  for (int i = 0; i < 2; ++i) lastAppliedMix_.Add(Cyan);
}
void LabSaveData::UpdateMixesInfo(const LabMix& lastAppliedMix, const LabMix& flaskMix,
                                  const std::vector<LabMix>& labMixes) {
  lastAppliedMix_ = lastAppliedMix;
  flaskMix_ = flaskMix;
  mixes_ = labMixes;
  // Keeps to the limit that Exchange gives to List: of 45 mixes the first 42 stay.
  if (mixes_.size() > kMostMixes) mixes_.resize(kMostMixes);
}
template <class File>
void LabSaveData::Exchange(File& f) {
  std::vector<SavedMix> mixes;
  for (const LabMix& mix : mixes_) mixes.push_back({mix});
  SavedMix lastApplied{lastAppliedMix_}, flask{flaskMix_};
  f(id), f(IsDoingTableTutorial), f(IsDoingThrowingTutorial);
  f.List(mixes, kMostMixes), f(lastApplied), f(flask);
  mixes_.clear();
  for (const SavedMix& saved : mixes) mixes_.push_back(saved.mix);
  lastAppliedMix_ = lastApplied.mix;
  flaskMix_ = flask.mix;
}

// --- Deeds

void CharacterData::ResetAchievementList() {
  achievementDataList.clear();
  // Relies on the enum counting up from 0 without gaps: 0 is puzzleCube and 11 is burpIo.
  for (int i = 0; i < Achievements::TOTAL_ACHIEVEMENTS_COUNT; ++i)
    achievementDataList.push_back({static_cast<Achievements::AchievementsList>(i)});
}

AchievementData* CharacterData::GetAchievementData(Achievements::AchievementsList achievement) {
  auto found = std::ranges::find(achievementDataList, achievement, &AchievementData::achievement);
  return found == achievementDataList.end() ? nullptr : &*found;
}

// The reference points into the vector. A later call that adds another type may move the records,
// so don't hold on to it.
BlobUsageData& CharacterData::BlobUsage(Achievements::BlobType blobType) {
  auto found = std::ranges::find(blobUsageData, blobType, &BlobUsageData::blobType);
  return found == blobUsageData.end() ? blobUsageData.emplace_back(BlobUsageData{blobType}) : *found;
}

// --- The file

ApplicationDataManager& ApplicationDataManager::Instance() {
  // The pointer is stored only after the constructor has returned, so nothing that runs during
  // construction may call Instance(): it would find no manager and build another.
  if (!*instance_) instance_ = std::shared_ptr<ApplicationDataManager>(new ApplicationDataManager);
  return **instance_;
}

ApplicationDataManager::ApplicationDataManager() {
  LoadData();
  CheckResetData();
}

std::string ApplicationDataManager::FilePath() {
  return Application::Where().data + "/application/application.data";
}

void ApplicationDataManager::SetDefaults() {
  roomSaveDatas_ = {};
  characterData_.ResetAchievementList();
}

void ApplicationDataManager::StartOver() {
  // Replacing the whole record also clears the counter, the puzzle list and the blob marks, which
  // SetDefaults leaves alone.
  characterData_ = CharacterData();
  SetDefaults();
}

template <class File>
void ApplicationDataManager::Exchange(File& f) {
  int32_t version = CURRENT_VERSION;  // there has been only one
  f(version);
  // The comma fold runs from left to right, so the rooms pass in the order of the tuple.
  std::apply([&f](auto&... rooms) { (f(rooms), ...); }, roomSaveDatas_);
  f(characterData_);
}

void ApplicationDataManager::LoadData() {
  const bool isRead = DataManager::ReadFile(FilePath(), [this](ByteReader& reader) {
    StartOver();
    Toolkit::LoadingFile file(reader);
    Exchange(file);
  });
  // A read that failed halfway may have filled some records already, so everything goes back to
  // the start.
  if (!isRead) StartOver();
}

void ApplicationDataManager::SaveData() {
  const bool isWritten = DataManager::WriteFile(FilePath(), [this](ByteWriter& writer) {
    Toolkit::SavingFile file(writer);
    Exchange(file);
  });
  kStartOver.Saved(isWritten);
}

// Parents may let the house start over.
void ApplicationDataManager::CheckResetData() {
  if (!kStartOver.IsWished()) return;
  SetDefaults();
  SaveData();
  Tracking::SendEvent("[Settings]-Reset");
}

}  // namespace Creakhall
