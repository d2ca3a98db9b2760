#include "modules/Hushwick/people/VictimMetaData.h"

#include <algorithm>
#include <map>
#include <set>

#include "engine/core/Fields.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "modules/Hushwick/system/ModuleAssets.h"

using namespace engine;

namespace Hushwick {

void VictimMetaData::Fields(FieldVisitor& f) {
  f("victimNames", victimNames), f("lowMemForbiddenVictims", lowMemForbiddenVictims);
}

std::string VictimMetaData::Choose(const std::string& wanted, const std::string& notThis,
                                   bool lowMemory) const {
  auto allowed = [&](const std::string& name) {
    const auto& forbidden = lowMemForbiddenVictims;
    return !name.empty() && name != notThis &&
           !(lowMemory && std::find(forbidden.begin(), forbidden.end(), name) != forbidden.end());
  };
  if (allowed(wanted)) return wanted;
  std::vector<std::string> others;
  for (const std::string& other : victimNames)
    if (allowed(other)) others.push_back(other);
  return others.empty() ? std::string()
                        : others[static_cast<size_t>(Random::Range(0, static_cast<int>(others.size())))];
}

Ref<VictimMetaData> VictimMetaData::Get() {
  if (!vmdInstance) vmdInstance = ModuleAssets::Load<VictimMetaData>("Victims.asset");
  if (!vmdInstance) Log::Error("Unable to load Victim Meta Data");
  return vmdInstance;
}

const VictimMetaData::Speeds* VictimMetaData::SpeedsOf(const std::string& victim) {
  static const std::map<std::string, Speeds> speeds = {
      {"oldman", {0.85f, 0.225f, 3.25f, 2}},     {"woman", {0.475f, 0.2f, 3.2f, 0.7f}},
      {"teenager", {0.27f, 0.15f, 2.2f, 0.65f}}, {"twins", {0.24f, 0.24f, 1.4f, 0.6f}},
      {"boy", {0.385f, 0.225f, 1.3f, 0.75f}},
  };
  auto found = speeds.find(victim);
  return found == speeds.end() ? nullptr : &found->second;
}

bool VictimMetaData::BelongsToRoom(const std::string& animation) {
  static const std::set<std::string> names = {
      "LightSwitch",
      "LightSwitchLow",
      "Dancing",
      "RockingHorse",
      "ScaredLarge",
      "BedStart",
      "BedLoop",
      "BedEnd",
      "SitProfileLeft",
      "StandProfileLeft",
      "Sit",
      "Stand",
      "SittingIdle",
      "SittingIdleNervous",
      "BrushingTeeth",
      "SittingIdleProfileLeft",
      "WashingHandsEnd",
      "WashingHandsLoop",
      "WashingHandsStart",
      "SittingIdleProfileNervousLeft",
  };
  return names.contains(animation);
}

}  // namespace Hushwick
