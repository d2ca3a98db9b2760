#pragma once
// What is kept of a pot. Its plant grows by the clock, also while nobody looks: each level costs twice the
// time of the one before.
#include <cstdint>

namespace Greenvat {

// In whole seconds since the year 1.
struct Timestamp {
  static int64_t Now();
  static inline int dayOffset = 0;  // for developers: the laboratory's clock is so many days ahead
};

struct PotSaveData {
  int32_t potID = 0, plantID = 0;  // 0: the pot is empty
  int64_t lastUsedTimestamp = 0;
  int32_t growthProgress = 0;
  int64_t lastGrownTimestamp = 0;
  template <class File>
  void Exchange(File& f) {
    f(potID), f(plantID), f(lastUsedTimestamp), f(growthProgress), f(lastGrownTimestamp);
  }

  static int64_t SecondsToGrowToNextLevel(int32_t level);
  void PlantNew(int32_t plant, int32_t progress, int64_t now);
  void UpdateGrowthProgressBasedOnTime(int64_t now, int32_t mostLevels);
  void Grow(int64_t now, int32_t mostLevels);
};

}  // namespace Greenvat
