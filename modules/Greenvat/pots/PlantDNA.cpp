/*
 * Tallies which accessories a plant carries, so that a potted copy can be given the same mixture.
 * UpdateDNA starts from nothing and counts either what was recorded on the creature or, failing
 * that, what it was bred with. The same struct also serves as a running tally, which AddAccessory
 * extends and Lacks compares with another one.
 */
#include "modules/Greenvat/pots/PlantDNA.h"

#include <algorithm>

#include "modules/Greenvat/saves/ApplicationDataManager.h"

namespace Greenvat {

static constexpr float kPlacesOfUnseen = 5, kUsageOfUnseen = 0.5f;

void PlantDNA::UpdateDNA(const PlantSaveData& plant, const PlantBlueprint& species) {
  *this = {};
  if (!plant.accessoriesInfo.empty()) {
    attachmentPointsCount = static_cast<float>(plant.totalAttachmentPointsCount);
    // Each count is capped at the number of places: 9 recorded on 6 places add 6.
    for (const PlantSaveData::AccessoryInfo& info : plant.accessoriesInfo)
      for (int32_t i = 0; i < std::min(info.count, plant.totalAttachmentPointsCount); ++i)
        AddAccessory(info.accessoryId);
    return;
  }
  attachmentPointsCount = kPlacesOfUnseen;
  bypassedData_ = true;
  if (!plant.isCrossBred) {
    AddAccessory(species.branchAccessory);
    AddAccessory(species.blobAccessory);
    return;
  }
  for (const int32_t id : plant.branchAccessories) AddAccessory(id);
  for (const int32_t id : plant.blobAccessories) AddAccessory(id);
  for (const int32_t id : {plant.eyeID, plant.mouthID})
    if (id) AddAccessory(id);
}

void PlantDNA::AddAccessory(int32_t accessoryID) {
  const auto known = std::ranges::find(accessoriesDNA, accessoryID, &AccessoryDNA::accessoryID);
  if (known == accessoriesDNA.end())
    accessoriesDNA.push_back({accessoryID, 1});
  else
    ++known->count;
  ++accessoriesCount;
}

const AccessoryDNA* PlantDNA::AccessoryIDToDNA(int32_t accessoryID) const {
  const auto known = std::ranges::find(accessoriesDNA, accessoryID, &AccessoryDNA::accessoryID);
  return known == accessoriesDNA.end() ? nullptr : &*known;
}

float PlantDNA::GetAccessoryUsage() const {
  // With 6 accessories on 8 places the result is 0.75.
  if (bypassedData_ || attachmentPointsCount <= 0) return kUsageOfUnseen;
  return accessoriesCount / attachmentPointsCount;
}

float PlantDNA::Lacks(const AccessoryDNA& wanted, float wantedCount) const {
  const AccessoryDNA* own = AccessoryIDToDNA(wanted.accessoryID);
  // With 3 of 10 wanted and 1 of 5 owned this gives 0.3 - 0.2 = 0.1. wantedCount must not be zero.
  return static_cast<float>(wanted.count) / wantedCount -
         (own ? static_cast<float>(own->count) / accessoriesCount : 0);
}

}  // namespace Greenvat
