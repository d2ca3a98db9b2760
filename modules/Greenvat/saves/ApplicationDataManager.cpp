/*
 * Keeps the progress in memory and carries it to and from one file. The constructor loads it or
 * falls back on SetDefaults, then makes sure that the default species are unlocked and that there
 * are kPots pots. Species records live in plants_ and bred ones in latestCrossBreeds_; both take
 * their ids from nextId_, so one id serves to search the two lists. Changes reach the file only
 * through SaveData.
 */
#include "modules/Greenvat/saves/ApplicationDataManager.h"

#include <algorithm>
#include <cstdlib>

#include "engine/core/Log.h"
#include "modules/Greenvat/game/Tracking.h"
#include "toolkit/saves/DataManager.h"
#include "toolkit/saves/Exchange.h"

using namespace engine;

namespace Greenvat {

static constexpr int32_t kVersion = 1, kDefaultPlant = 32, kStartingPlant = 9;
static constexpr size_t kMostAccessories = 5;

// --- Records

PlantSaveData::PlantSaveData(const PlantBlueprint& species)
    : baseType(species.type), isCrossBred(species.isSpecialCrossBreed) {
  if (isCrossBred) {
    // The cast copies just the inherited part, so the base type and the flag set above stay.
    static_cast<CrossBreedData&>(*this) = species.crossBreedData;
    return;
  }
  colorSetIndex = species.colorSetIndex;
  weight = species.weight;
  breedAttributes = species.breedAttributes;
}

// The order of the attributes in the file isn't that in memory.
template <class File>
static void Exchange(File& f, BreedAttributes& a) {
  f(a.size), f(a.bodySize), f(a.branchiness), f(a.crookedness), f(a.headSize), f(a.mouthSize), f(a.eyeSize);
  f(a.blobbiness), f(a.animationSpeed), f(a.walkingSpeed);
  f(a.plantIdCurves), f(a.curveCombineValue), f(a.plantIdVoiceHub), f(a.combinedPitchValue);
}

template <class File>
void PlantSaveData::Exchange(File& f) {
  // Writing and reading both run through this list, so its order is the file's layout. isCrossBred
  // has to come before the test below: on loading it tells whether the fields of a bred plant
  // follow.
  f(id), f(baseType), f(colorSetIndex), f(isCrossBred), f(isUnlocked);
  Greenvat::Exchange(f, breedAttributes);
  f(accessoriesInfo), f(totalAttachmentPointsCount);
  if (!isCrossBred) return;
  f(acceleration), f(maxVelocity.x), f(maxVelocity.y), f(maxVelocity.z), f(stiffness), f(weight);
  f(blobAccessories), f(branchAccessories), f(eyeID), f(mouthID), f(personality);
}

// --- The file

ApplicationDataManager::ApplicationDataManager(const PlantHub& hub, std::string file)
    : hub_(hub), file_(std::move(file)) {
  // A leftover backup counts as an earlier save too, so a failed read is logged unless neither
  // file exists.
  const bool isNew = !Files::Exists(file_) && !Files::Exists(Toolkit::DataManager::BackupPathFromPath(file_));
  const bool isRead = Toolkit::DataManager::ReadFile(file_, [this](ByteReader& r) {
    Toolkit::LoadingFile file(r);
    Exchange(file);
  });
  if (!isRead && !isNew) Log::Error("[ApplicationDataManager] Failed to load data so starting again!");
  // After a good load this adds default species that the file lacks and changes nothing where they
  // are unlocked. SetDefaults also clears whatever a broken read had filled in.
  isRead ? UnlockDefaultPlants() : SetDefaults();
  // The app may have ended while this one grew out of its seed.
  if (const PlantSaveData* plant = GetDataForPlantId(currentPlantId_)) UnlockPlant(plant->baseType, false);
  if (pots_.size() < kPots) Log::Warning("Missing pot in save data, should not happen");
  CompletePots();
}

// The lab has as many as that, whatever the file says.
void ApplicationDataManager::CompletePots() {
  // Surplus pots are cut off and missing ones get their index: after a single pot come 1 and 2.
  pots_.resize(std::min<size_t>(pots_.size(), kPots));
  while (pots_.size() < kPots) pots_.push_back({static_cast<int32_t>(pots_.size())});
}

bool ApplicationDataManager::SaveData() {
  return Toolkit::DataManager::WriteFile(file_, [this](ByteWriter& w) {
    Toolkit::SavingFile file(w);
    Exchange(file);
  });
}

template <class File>
void ApplicationDataManager::Exchange(File& f) {
  int32_t version = kVersion;
  // Shared by saving and loading, so a field moved or added here changes how existing files are
  // read.
  f(version), f(nextId_), f(currentPlantId_), f(hasSeenTutorial_), f(unlocked_), f(wateringCanTimeReference_);
  f(plants_), f(latestCrossBreeds_), f(pots_);
}

void ApplicationDataManager::SetDefaults() {
  plants_.clear();
  latestCrossBreeds_.clear();
  pots_.clear();
  // Starts at 1 because 0 stands for an empty pot. Type 32 then gets id 1 and type 9 id 2, and the
  // current plant is 1.
  nextId_ = 1;
  unlocked_ = 0;
  hasSeenTutorial_ = false;
  wateringCanTimeReference_ = 0;
  UnlockDefaultPlants();
  currentPlantId_ = GetOrCreatePlantIDForType(kDefaultPlant);
  CompletePots();
}

// --- Plants

const PlantSaveData* ApplicationDataManager::GetDataForPlantId(int32_t id) const {
  // The result points into one of the vectors, so it must not be kept while plants are added or
  // removed.
  for (const std::vector<PlantSaveData>* list : {&plants_, &latestCrossBreeds_})
    for (const PlantSaveData& plant : *list)
      if (plant.id == id) return &plant;
  if (id != 0)  // an empty pot's
    Log::Error("why, this is bad, there is no plant with id " + std::to_string(id));
  return nullptr;
}

int32_t ApplicationDataManager::GetOrCreatePlantIDForType(int32_t type) {
  // Only species records are searched, so a cross-breed of this type is never returned. A new
  // record starts locked.
  for (const PlantSaveData& plant : plants_)
    if (plant.baseType == type) return plant.id;
  PlantSaveData plant(hub_.BlueprintOf(type));
  plant.id = nextId_++;
  plant.baseType = type;
  plants_.push_back(plant);
  return plant.id;
}

bool ApplicationDataManager::IsOneOfLatestCrossBreeds(int32_t id) const {
  return std::ranges::count(latestCrossBreeds_, id, &PlantSaveData::id) > 0;
}

void ApplicationDataManager::SetAccessoriesInfo(int32_t id, std::vector<PlantSaveData::AccessoryInfo> info,
                                                int32_t places) {
  for (std::vector<PlantSaveData>* list : {&plants_, &latestCrossBreeds_})
    for (PlantSaveData& plant : *list)
      if (plant.id == id) {
        // This moves info away, so the search has to end with the first match.
        plant.accessoriesInfo = std::move(info);
        plant.totalAttachmentPointsCount = places;
        return;
      }
}

bool ApplicationDataManager::PlantIsPotted(int32_t id) const {
  return std::ranges::any_of(pots_, [&](const PotSaveData& pot) { return pot.plantID == id; });
}

bool ApplicationDataManager::IsPlantTypeUnlocked(int32_t type) const {
  return std::any_of(plants_.begin(), plants_.end(),
                     [&](const PlantSaveData& plant) { return plant.baseType == type && plant.isUnlocked; });
}

void ApplicationDataManager::UnlockDefaultPlants() {
  for (int32_t type : {kDefaultPlant, kStartingPlant}) UnlockPlant(type, false);
}

void ApplicationDataManager::UnlockPlant(int32_t type, bool sendTracking) {
  int32_t id = GetOrCreatePlantIDForType(type);
  // The exchange gives the old flag, so a plant is counted once however often it is unlocked, and
  // events go out only with a first unlock. Without tracking the count still rises.
  for (PlantSaveData& plant : plants_)
    if (plant.id == id && !std::exchange(plant.isUnlocked, true)) {
      ++unlocked_;
      if (!sendTracking) return;
      Tracking::SendEvent("[In-App]-Plant Unlocked", {"Plant Name", hub_.BlueprintOf(type).name});
      if (unlocked_ == static_cast<int>(hub_.Plants().size()))
        Tracking::SendEvent("[In-App]-All Plants Unlocked");
    }
}

int32_t ApplicationDataManager::NewColorSetIndex(int32_t baseIndex, int32_t crossBreedIndex, int32_t count) {
  // The indices form a ring. With 10 sets, 2 and 5 give 3; 1 and 9 are more than 5 apart, so their
  // middle 5 moves half the ring on to 0, halfway along the shorter way.
  int32_t middle = (baseIndex + crossBreedIndex) / 2;
  return std::abs(baseIndex - crossBreedIndex) <= count / 2 ? middle : (middle + count / 2) % count;
}

// The partner species' own counts most.
static std::vector<int32_t> CrossAccessories(std::vector<int32_t> base, int32_t own,
                                             const std::vector<int32_t>& partner) {
  // Copies act as weights in the random removal: base {1, 2}, own 7 and partner {4} make 1, 2, 7,
  // 7, 7, 4, 4, of which two are dropped. An own of 0 means none.
  if (own) base.insert(base.end(), 3, own);
  for (int i = 0; i < 2; ++i) base.insert(base.end(), partner.begin(), partner.end());
  while (base.size() > kMostAccessories)
    base.erase(base.begin() + Random::Range(0, static_cast<int>(base.size())));
  return base;
}

// The partner's, its species', or else the plant keeps its own: not every face suits everybody.
static int32_t CrossFace(std::initializer_list<int32_t> wanted, const std::vector<int32_t>* excluded,
                         int32_t own) {
  // An accessory of 0 means none, and a null list excludes nothing.
  for (int32_t accessory : wanted)
    if (accessory && !(excluded && std::ranges::count(*excluded, accessory))) return accessory;
  return own;
}

int32_t ApplicationDataManager::CreateNewCrossBreed(int32_t baseId, int32_t partnerId) {
  // Both ids must belong to known plants, as the results are dereferenced at once.
  const PlantSaveData base = *GetDataForPlantId(baseId), partner = *GetDataForPlantId(partnerId);
  const PlantBlueprint &baseSpecies = hub_.BlueprintOf(base.baseType),
                       &partnerSpecies = hub_.BlueprintOf(partner.baseType);
  RandomSource random(static_cast<uint64_t>(Random::Range(0, 1 << 30)));
  PlantSaveData bred;
  bred.id = nextId_++;
  bred.baseType = base.baseType;
  bred.isCrossBred = true;
  bred.breedAttributes = BreedAttributes::Combine(
      {base.breedAttributes, base.baseType, base.isCrossBred, base.PitchOf(baseSpecies)},
      {partner.isCrossBred ? partner.breedAttributes : partnerSpecies.breedAttributes, partner.baseType,
       partner.isCrossBred, partner.PitchOf(partnerSpecies)},
      random);
  bred.colorSetIndex = NewColorSetIndex(base.colorSetIndex, partner.colorSetIndex,
                                        static_cast<int32_t>(hub_.ColorSets().size()));
  // The middle is rounded down, so 4 and 5 give 4. If that is the base's own, the child takes 5
  // and still looks different.
  if (bred.colorSetIndex == base.colorSetIndex) bred.colorSetIndex = partner.colorSetIndex;
  // Four fifths of the way to the partner: weights of 1 and 2 give 1.8.
  static constexpr float kPartner = 0.8f;
  bred.acceleration = base.acceleration + (partner.acceleration - base.acceleration) * kPartner;
  bred.maxVelocity = base.maxVelocity + (partner.maxVelocity - base.maxVelocity) * kPartner;
  bred.weight = base.weight + (partner.weight - base.weight) * kPartner;
  const BreedConstraintsLimiterBlueprint* limits = baseSpecies.breedConstraintLimiter.Get();
  bred.eyeID = CrossFace({partner.eyeID, partnerSpecies.eyeAccessory},
                         limits ? &limits->excludedEyes : nullptr, base.eyeID);
  bred.mouthID = CrossFace({partner.mouthID, partnerSpecies.mouthAccessory},
                           limits ? &limits->excludedMouths : nullptr, base.mouthID);
  static constexpr int32_t kNoPersonality = 5;
  bred.personality = partner.personality == kNoPersonality ? partnerSpecies.personality : partner.personality;
  bred.blobAccessories =
      CrossAccessories(base.blobAccessories, partnerSpecies.blobAccessory, partner.blobAccessories);
  bred.branchAccessories =
      CrossAccessories(base.branchAccessories, partnerSpecies.branchAccessory, partner.branchAccessories);
  // The insert can move the vector's storage, so the iterator below has to be taken after it.
  latestCrossBreeds_.insert(latestCrossBreeds_.begin(), bred);
  // The newest stay; of the others only the plant at hand and those in pots.
  const auto old =
      latestCrossBreeds_.begin() + std::min<std::ptrdiff_t>(kMostCrossBreeds, std::ssize(latestCrossBreeds_));
  // The list can stay longer than kMostCrossBreeds: if the fourth plant is in a pot, all four
  // remain.
  latestCrossBreeds_.erase(std::remove_if(old, latestCrossBreeds_.end(),
                                          [this](const PlantSaveData& plant) {
                                            return plant.id != currentPlantId_ && !PlantIsPotted(plant.id);
                                          }),
                           latestCrossBreeds_.end());
  return bred.id;
}

}  // namespace Greenvat
