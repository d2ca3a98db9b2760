/*
 * Answers questions about the people from fixed tables: their speeds, their number of big scares
 * and the animations of each room. Only the list of names and the list of those barred on small
 * devices are data of the asset, which Get loads and keeps in a static reference. Choose draws
 * from these lists, while the tables need no asset at all.
 */
#include "modules/Hushwick/people/VictimMetaData.h"

#include <algorithm>
#include <map>

#include "engine/core/Fields.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "modules/Hushwick/game/ModuleAssets.h"

using namespace engine;

namespace Hushwick {

void VictimMetaData::Fields(FieldVisitor& f) {
  f("victimNames", victimNames), f("lowMemForbiddenVictims", lowMemForbiddenVictims);
}

std::string VictimMetaData::Choose(const std::string& wanted, const std::string& notThis,
                                   bool lowMemory) const {
  // One test for the wanted person and for the substitutes. With the default lists, "twins"
  // wanted, "boy" excluded and low memory, the draw is between "oldman", "woman" and "teenager".
  auto allowed = [&](const std::string& name) {
    const auto& forbidden = lowMemForbiddenVictims;
    return !name.empty() && name != notThis &&
           !(lowMemory && std::find(forbidden.begin(), forbidden.end(), name) != forbidden.end());
  };
  if (allowed(wanted)) return wanted;
  std::vector<std::string> others;
  for (const std::string& other : victimNames)
    if (allowed(other)) others.push_back(other);
  // The upper bound is exclusive, so the number of names gives a valid index.
  return others.empty() ? std::string()
                        : others[static_cast<size_t>(Random::Range(0, static_cast<int>(others.size())))];
}

Ref<VictimMetaData> VictimMetaData::Get() {
  // A failed load leaves the reference empty, so the next call tries again; callers must be ready
  // for null.
  if (!vmdInstance_) vmdInstance_ = ModuleAssets::Load<VictimMetaData>("Victims.asset");
  if (!vmdInstance_) Log::Error("Unable to load Victim Meta Data");
  return vmdInstance_;
}

// Null for an unknown name. Otherwise the pointer leads into a static table and stays valid.
const VictimMetaData::Speeds* VictimMetaData::SpeedsOf(const std::string& victim) {
  static const std::map<std::string, Speeds> speeds = {
      {"oldman", {0.85f, 0.225f, 3.25f, 2}},     {"woman", {0.475f, 0.2f, 3.2f, 0.7f}},
      {"teenager", {0.27f, 0.15f, 2.2f, 0.65f}}, {"twins", {0.24f, 0.24f, 1.4f, 0.6f}},
      {"boy", {0.385f, 0.225f, 1.3f, 0.75f}},
  };
  auto found = speeds.find(victim);
  return found == speeds.end() ? nullptr : &found->second;
}

// Must match the numbered ScaredLarge variants, because VictimPoses draws a number from 1 up to
// this one.
int VictimMetaData::BigScaresOf(const std::string& victim) { return victim == "boy" ? 2 : 3; }

const std::vector<std::string>& VictimMetaData::AnimationNames() {
  static const std::vector<std::string> names = {
      "Reaction",       "ScaredMedium", "IdleNervousLoop", "RunningRight", "RunningLeft",  "RunningTowards",
      "RunningAway",    "Idle",         "DiscoverRight",   "DiscoverLeft", "WalkingRight", "WalkingLeft",
      "WalkingTowards", "WalkingAway",  "Breathing",
  };
  return names;
}

// Each ends with the big scare, so that every room has another one.
static const std::map<std::string, std::vector<std::string>>& OfRooms() {
  static const std::map<std::string, std::vector<std::string>> names = {
      {"Nursery", {"LightSwitch", "LightSwitchLow", "Dancing", "RockingHorse", "ScaredLarge"}},
      {"BedRoom",
       {"LightSwitchLow", "BedLoop", "SittingIdleProfileLeft", "SittingIdleProfileNervousLeft", "BedStart",
        "BedEnd", "SitProfileLeft", "StandProfileLeft", "ScaredLarge"}},
      {"Kitchen",
       {"LightSwitch", "SittingIdleProfileLeft", "SittingIdleProfileNervousLeft", "WashingHandsLoop",
        "SitProfileLeft", "StandProfileLeft", "WashingHandsStart", "WashingHandsEnd", "ScaredLarge"}},
      {"LivingRoom", {"LightSwitchLow", "SittingIdle", "SittingIdleNervous", "Sit", "Stand", "ScaredLarge"}},
      {"Toilet",
       {"WashingHandsLoop", "SittingIdle", "SittingIdleNervous", "Sit", "Stand", "WashingHandsStart",
        "WashingHandsEnd", "BrushingTeeth", "ScaredLarge"}},
      {"Attic", {"ScaredLarge"}},
  };
  return names;
}

const std::vector<std::string>& VictimMetaData::RoomAnimationNames(const std::string& room) {
  // Static, so that the returned reference stays valid for rooms without a list, such as
  // corridors.
  static const std::vector<std::string> none;
  auto found = OfRooms().find(room);
  return found == OfRooms().end() ? none : found->second;
}

// True if at least one room lists the name. ScaredLarge is in each list, so it counts as belonging
// to a room.
bool VictimMetaData::BelongsToRoom(const std::string& animation) {
  return std::any_of(OfRooms().begin(), OfRooms().end(), [&](const auto& room) {
    return std::find(room.second.begin(), room.second.end(), animation) != room.second.end();
  });
}

}  // namespace Hushwick
