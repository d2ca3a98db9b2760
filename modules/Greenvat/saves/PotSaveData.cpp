/*
 * Reckons a pot's growth from timestamps alone: the seconds since the last growth are paid out as
 * levels, and the stamp is then set so that the unpaid rest counts next time.
 */
#include "modules/Greenvat/saves/PotSaveData.h"

#include <algorithm>

#include "engine/core/Time.h"

namespace Greenvat {

static constexpr int64_t kDay = 86400, kGrowthInterval = 30, kGrowthIncreaseFactor = 2,
                         kGrowthMaxInterval = kDay, kYear1970 = 62135596800;

int64_t Timestamp::Now() { return engine::Clock::UtcMilliseconds() / 1000 + kYear1970 + dayOffset * kDay; }

// Levels 0, 1 and 2 cost 30, 60 and 120 s; level 12 would cost 122880 and is held at a day. The
// loop stops there, so a high level can't overflow.
int64_t PotSaveData::SecondsToGrowToNextLevel(int32_t level) {
  int64_t cost = kGrowthInterval;
  for (int32_t i = 0; i < level && cost < kGrowthMaxInterval; ++i) cost *= kGrowthIncreaseFactor;
  return std::min(cost, kGrowthMaxInterval);
}

void PotSaveData::PlantNew(int32_t plant, int32_t progress, int64_t now) {
  plantID = plant;
  growthProgress = progress;
  lastUsedTimestamp = lastGrownTimestamp = now;
}

// The seconds that were waited towards the next level are kept.
void PotSaveData::UpdateGrowthProgressBasedOnTime(int64_t now, int32_t mostLevels) {
  // A clock that was set back counts as no time at all.
  int64_t elapsed = std::max<int64_t>(0, now - lastGrownTimestamp);
  // From level 0, 100 s pay for 30 and 60: level 2, with 10 s left over.
  while (growthProgress < mostLevels && elapsed > SecondsToGrowToNextLevel(growthProgress))
    elapsed -= SecondsToGrowToNextLevel(growthProgress++);
  lastGrownTimestamp = now - elapsed;
}

void PotSaveData::Grow(int64_t now, int32_t mostLevels) {
  growthProgress = std::min(growthProgress + 1, mostLevels);
  lastGrownTimestamp = now;
}

}  // namespace Greenvat
