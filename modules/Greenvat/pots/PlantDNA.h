#pragma once
// What a plant bears, and how often. A potted plant gets the same mixture as its creature, spread over its
// stem.
#include <cstdint>
#include <vector>

namespace Greenvat {

struct PlantBlueprint;
struct PlantSaveData;

struct AccessoryDNA {
  int32_t accessoryID = 0;
  int count = 0;
};

struct PlantDNA {
  std::vector<AccessoryDNA> accessoriesDNA;  // in the order in which they came
  float accessoriesCount = 0, attachmentPointsCount = 0;
  bool bypassedData_ = false;  // its creature hasn't been seen yet: it takes what it was bred with

  void UpdateDNA(const PlantSaveData& plant, const PlantBlueprint& species);
  void AddAccessory(int32_t accessoryID);
  const AccessoryDNA* AccessoryIDToDNA(int32_t accessoryID) const;  // none
  float GetAccessoryUsage() const;                                  // the share of places that are taken
  // How much rarer this one is here than there; from -1 to 1.
  float Lacks(const AccessoryDNA& wanted, float wantedCount) const;
};

}  // namespace Greenvat
