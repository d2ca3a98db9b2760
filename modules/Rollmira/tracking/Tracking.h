/*
 * Collects counts in a single static Visit, through small Register calls that other code can make
 * without holding an object. Some add to a counter, others set a flag. OnStationEnter and
 * OnStationExit take the station's type and mark where a visit begins and ends.
 */
#pragma once
// What a child does during a visit to a station: counted while it is there, and put together when it leaves.
// Nothing is sent or stored.
#include <map>
#include <string>
#include <vector>

#include "modules/Rollmira/customers/Taste.h"
#include "modules/Rollmira/stations/StationType.h"
#include "modules/Rollmira/tray/CondimentType.h"

namespace Rollmira {

class Tracking {
 public:
  enum class AllCharacterReactions { Unsure, Indifferent, Happy, Hate, Dislike, Like, Love, Spicy };
  enum class ShapingType { Ricer, Shaper, Sizer, Twister, Extruder, Unique, Maki };
  enum class PlayerActions { PlateRotation, IngredientRotation, IngredientPosition };
  using Pairs = std::vector<std::pair<std::string, std::string>>;

  static void OnStationEnter(StationType type);
  static void OnStationExit(StationType type);

  // A type that isn't in the map yet starts at 0, so its first use makes it 1.
  static void RegisterFoodTypeUsage(FoodType type) { ++visit.foodUses[type]; }
  static void RegisterCondimentTypeUsage(CondimentType type) { ++visit.condimentUses[type]; }
  static void RegisterFoodReaction(const CharacterFoodReactions& reactions);
  static void RegisterPlateReaction(CharacterPlateReaction reaction);
  static void RegisterShaping(ShapingType type) { ++visit.shapingMachine[type]; }
  static void RegisterPlate(size_t index) { ++visit.plates[index]; }  // it is served
  // Notes that it happened, not how often: turning the plate ten times leaves the same true as
  // turning it once.
  static void RegisterAction(PlayerActions action) { visit.playerActions[action] = true; }
  static void RegisterCondimentsView() { visit.condimentsView = true; }
  static void RegisterCut() { ++visit.ingredientsCuts; }
  static void RegisterSticker() { ++visit.stickers; }
  static void LogPhotoTaken() { ++visit.photo; }
  static void TrackFryingLevel(float level);

  // Those of the latest event.
  static const std::map<std::string, std::string>& Parameters() { return parameters; }

 private:
  // A fresh Visit has empty maps and zeros, so assigning one clears the counts together. A plain
  // number or flag added here needs an initial value for that to hold.
  struct Visit {
    std::map<FoodType, int> foodUses;
    std::map<CondimentType, int> condimentUses;
    std::map<AllCharacterReactions, int> characterReactions;
    std::map<ShapingType, int> shapingMachine;
    std::map<size_t, int> plates;  // by the kind's place in the pile
    std::map<PlayerActions, bool> playerActions;
    int fryingLevels[5] = {}, ingredientsCuts = 0, stickers = 0, photo = 0;
    bool condimentsView = false;
  };
  static void SendEvent(const std::string& eventName, const Pairs& pairs);
  static Pairs StationFeatures(const std::string& stationName, const std::string& timeSpent);
  static Visit visit;
  // Parameters() hands this out by reference, so whoever needs the values after another event must
  // copy them.
  static inline std::map<std::string, std::string> parameters;
  static inline std::string currentStation, activeCharacter;
  static inline double stationEnterTime = 0;
};

}  // namespace Rollmira
