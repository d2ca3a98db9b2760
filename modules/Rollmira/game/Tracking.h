/*
 * Everything is static and shares one visit_, so any code can count without holding an object. The
 * calls between OnStationEnter and OnStationExit make up one report: most of the Register methods
 * add one to a counter, while actions and the condiments view only set a flag. Parameters() gives
 * the pairs of the latest event and changes with the next enter or matching exit.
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
#include "toolkit/visit/Visit.h"

namespace Rollmira {

class Tracking {
 public:
  // Unsure, Indifferent and Happy must stay first and in this order, because RegisterPlateReaction
  // casts 0, 1 and 2 to them.
  enum class AllCharacterReactions { Unsure, Indifferent, Happy, Hate, Dislike, Like, Love, Spicy };
  enum class ShapingType { Ricer, Shaper, Sizer, Twister, Extruder, Unique, Maki };
  enum class PlayerActions { PlateRotation, IngredientRotation, IngredientPosition };
  using Pairs = std::vector<std::pair<std::string, std::string>>;

  static void OnStationEnter(StationType type);
  static void OnStationExit(StationType type);

  // The first use of a type creates its entry at 0 before adding, so nothing has to be prepared;
  // the same goes for the other maps.
  static void RegisterFoodTypeUsage(FoodType type) { ++visit_->foodUses[type]; }
  static void RegisterCondimentTypeUsage(CondimentType type) { ++visit_->condimentUses[type]; }
  static void RegisterFoodReaction(const CharacterFoodReactions& reactions);
  static void RegisterPlateReaction(CharacterPlateReaction reaction);
  static void RegisterShaping(ShapingType type) { ++visit_->shapingMachine[type]; }
  static void RegisterPlate(size_t index) { ++visit_->plates[index]; }  // it is served
  // However often it is done, the report says just "Yes".
  static void RegisterAction(PlayerActions action) { visit_->playerActions[action] = true; }
  static void RegisterCondimentsView() { visit_->condimentsView = true; }
  static void RegisterCut() { ++visit_->ingredientsCuts; }
  static void RegisterSticker() { ++visit_->stickers; }
  static void LogPhotoTaken() { ++visit_->photo; }
  static void TrackFryingLevel(float level);

  // Those of the latest event.
  static const std::map<std::string, std::string>& Parameters() { return parameters_; }

 private:
  // Assigning a fresh Visit is the reset, so a new counter needs a default value here and nothing
  // more.
  struct Visit {
    std::map<FoodType, int> foodUses;
    std::map<CondimentType, int> condimentUses;
    std::map<AllCharacterReactions, int> characterReactions;
    std::map<ShapingType, int> shapingMachine;
    std::map<size_t, int> plates;  // by the kind's place in the pile
    std::map<PlayerActions, bool> playerActions;
    // One place for each band of TrackFryingLevel; StationFeatures loops over the same five.
    int fryingLevels[5] = {}, ingredientsCuts = 0, stickers = 0, photo = 0;
    bool condimentsView = false;
  };
  static void SendEvent(const std::string& eventName, const Pairs& pairs);
  static Pairs StationFeatures(const std::string& stationName, const std::string& timeSpent);
  static Toolkit::PerVisit<Visit> visit_;
  static inline Toolkit::PerVisit<std::map<std::string, std::string>> parameters_;
  static inline Toolkit::PerVisit<std::string> currentStation_, activeCharacter_;
  // 0 until the first station is entered. After an exit it holds the time of that exit.
  static inline Toolkit::PerVisit<double> stationEnterTime_;
};

}  // namespace Rollmira
