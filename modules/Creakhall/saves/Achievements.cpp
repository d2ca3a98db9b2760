/*
 * Marks deeds as done in the character data and shows the won ones in the lobby. The two Check
 * methods turn single steps into a call to SetAchievementCompleted, which sets the mark, reports
 * it and saves. When a trophy starts, it reads that mark and switches its objects accordingly.
 */
#include "modules/Creakhall/saves/Achievements.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "modules/Creakhall/game/Tracking.h"
#include "modules/Creakhall/saves/ApplicationDataManager.h"

using namespace engine;

namespace Creakhall {

static CharacterData& Data() { return ApplicationDataManager::Instance().GetCharacterData(); }

void Achievements::SetAchievementCompleted(AchievementsList achievement) {
  AchievementData* data = Data().GetAchievementData(achievement);
  // The exchange sets the mark and returns the former one, so a deed reported twice causes no
  // second event or save. A deed without a record is passed over.
  if (!data || std::exchange(data->isCompleted, true)) return;
  Log::Info("[Achievement] " + NameOf(achievement));
  Tracking::SendEvent("Achievement Completed", {{"Achievement", NameOf(achievement)}});
  // Has to follow the mark above, or the last deed would not count, and precede the save, or the
  // flag would miss the file.
  if (IsAllCompleted()) Data().AreAllAchievementsCompleted = true;
  ApplicationDataManager::Instance().SaveData();
}

bool Achievements::IsAchievementCompleted(AchievementsList achievement) {
  const AchievementData* data = Data().GetAchievementData(achievement);
  return data && data->isCompleted;
}

bool Achievements::IsAchievementActive(AchievementsList achievement) {
  const AchievementData* data = Data().GetAchievementData(achievement);
  return data && data->isActiveInLobby;
}

bool Achievements::IsAllCompleted() {
  return std::ranges::all_of(Data().achievementDataList, &AchievementData::isCompleted);
}

void Achievements::CheckPuzzleCompletion(MagicObjectType magicObject, int sequence) {
  // Only the exact number counts: a FruitPot at 5 or 7 does nothing here.
  if (magicObject == MagicObjectType::FruitPot && sequence == 6)
    SetAchievementCompleted(AchievementsList::puzzleFruit);
  if (magicObject == MagicObjectType::TeaMachine && sequence == 5)
    SetAchievementCompleted(AchievementsList::puzzleTea);
  if (magicObject == MagicObjectType::Cube && sequence == 5)
    SetAchievementCompleted(AchievementsList::puzzleCube);
}

void Achievements::CheckBlobUsage(BlobType blobType, bool eyePoked, bool blobSpitted) {
  if (IsAchievementCompleted(AchievementsList::blobMania)) return;
  BlobUsageData& usage = Data().BlobUsage(blobType);
  // Marks are only ever added, so the poke and the spit may come in separate calls, in either
  // order.
  usage.isEyePoked |= eyePoked;
  usage.isBlobSpitted |= blobSpitted;
  const std::vector<BlobUsageData>& all = Data().blobUsageData;
  // Records are made at first use, so the size is checked too: with only L used and done, all_of
  // alone would already be true.
  if (all.size() == TOTAL_BLOB_TYPE_COUNT && std::ranges::all_of(all, &BlobUsageData::IsBlobDone))
    SetAchievementCompleted(AchievementsList::blobMania);
}

// --- The trophy

void AchievementObject::Fields(FieldVisitor& f) {
  f("achievementType", achievementType), f("onAchievementEnabledObjects", onAchievementEnabledObjects);
  f("onAchievementDisabledObjects", onAchievementDisabledObjects);
  f("toggleInteractionCollider", toggleInteractionCollider);
}

void AchievementObject::OnStart() {
  const bool won = Achievements::IsAchievementCompleted(achievementType);
  // A won deed surely has a record, so the pointer needs no check.
  if (won) Data().GetAchievementData(achievementType)->isActiveInLobby = true;
  for (const Ref<SceneObject>& object : onAchievementEnabledObjects) object->SetActive(won);
  for (const Ref<SceneObject>& object : onAchievementDisabledObjects) object->SetActive(!won);
  if (toggleInteractionCollider) toggleInteractionCollider->SetEnabled(won);
}

}  // namespace Creakhall
