/*
 * Counts what happens at a station and turns it into name and value pairs when the station is
 * left. OnStationEnter notes the time, the station and the guest; the Register methods then add to
 * the shared visit_, and OnStationExit builds the pairs from it and starts a new one. SendEvent
 * only replaces the contents of parameters_, so an event can be read until the next one comes. The
 * tables below decide which counts are reported, under which names and in which order.
 */
#include "modules/Rollmira/game/Tracking.h"

#include <chrono>
#include <cmath>
#include <sstream>

#include "modules/Rollmira/customers/CharacterManager.h"
#include "modules/Rollmira/game/Game.h"

using namespace engine;

namespace Rollmira {

Toolkit::PerVisit<Tracking::Visit> Tracking::visit_;

// Wall clock seconds since the epoch, with fractions. A real reading is far from 0, which leaves 0
// free to mean that no station has been entered yet.
static double ClockSeconds() {
  return std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count();
}

// The first value of a name counts. Nobody asks for the event's own name.
void Tracking::SendEvent(const std::string& /*eventName*/, const Pairs& pairs) {
  parameters_->clear();
  parameters_->insert(pairs.begin(), pairs.end());
}

// --- A visit

void Tracking::OnStationEnter(StationType type) {
  if (stationEnterTime_ == 0) visit_ = Visit();  // what was made before any station isn't the child's doing
  stationEnterTime_ = ClockSeconds();
  currentStation_ = std::string(NameOf(type));
  SendEvent("[In App]-Station Entry", {{"Station Name", *currentStation_}});
  Ref<Game> game = Game::Instance();
  // Without a game or an active character the name of the earlier guest is kept.
  if (Ref<Character> guest = game ? game->characterManager->GetActiveCharacter() : Ref<Character>())
    activeCharacter_ = std::string(NameOf(guest->characterID));
}

void Tracking::OnStationExit(StationType type) {
  std::ostringstream seconds;
  // Rounds to hundredths: 12.3456 becomes 1234.56, then 1235, then 12.35.
  seconds << std::nearbyint((ClockSeconds() - stationEnterTime_) * 100) / 100;
  // Leaving a station other than the one entered makes no event and keeps the counts, yet the name
  // and the time are still reset below.
  if (NameOf(type) == *currentStation_) {
    // Must come before the reset in the next line, since StationFeatures reads visit_.
    SendEvent("[In App]-Station Exit", StationFeatures(currentStation_, seconds.str()));
    visit_ = Visit();
  }
  currentStation_->clear();
  // The time is set to now and not to 0, so what is counted between two stations survives the next
  // OnStationEnter and goes to that station.
  stationEnterTime_ = ClockSeconds();
}

// --- Counting

void Tracking::RegisterFoodReaction(const CharacterFoodReactions& reactions) {
  using Reaction = AllCharacterReactions;
  // Indexed by the value of the normal reaction, so the order here has to follow that enum. None
  // has no place in the table and is sorted out first.
  static constexpr Reaction kNormal[] = {Reaction::Hate, Reaction::Dislike, Reaction::Like, Reaction::Love};
  if (reactions.normalReaction != CharacterFoodNormalReaction::None)
    ++visit_->characterReactions[kNormal[static_cast<size_t>(reactions.normalReaction)]];
  // Counted on top of the normal reaction: a spicy piece that is loved adds to both Love and
  // Spicy.
  if (reactions.isSpicy) ++visit_->characterReactions[Reaction::Spicy];
}

// Reactions below Unsure are ignored. The rest are shifted to start at 0 and cast: Unsure gives 0,
// and the value after it gives 1, which is Indifferent. Both enums must keep the same order from
// Unsure on.
void Tracking::RegisterPlateReaction(CharacterPlateReaction reaction) {
  if (reaction < CharacterPlateReaction::Unsure) return;
  int first = static_cast<int>(CharacterPlateReaction::Unsure);
  ++visit_->characterReactions[static_cast<AllCharacterReactions>(static_cast<int>(reaction) - first)];
}

// Sorts a level into one of five bands whose upper limits are inclusive. Band 0 takes what is off
// or above 1; 0.5 is over 0.37 but not over 0.62 and lands in band 2, while exactly 1 lands in
// band 4.
void Tracking::TrackFryingLevel(float level) {
  size_t band = level <= 0 || level > 1 ? 0
                : level <= 0.37f        ? 1
                : level <= 0.62f        ? 2
                : level <= 0.87f        ? 3
                                        : 4;
  ++visit_->fryingLevels[band];
}

// --- All of it

namespace {

// Ties a reported name to the key it is counted under. Add unpacks the two by position, so their
// order matters.
template <class Key>
struct Named {
  const char* name;
  Key key;
};

// A type that is missing here may be counted but never reaches the event. The names of all tables
// end up in one map, where a second use of a name would be dropped, so they must differ across the
// tables as well.
constexpr Named<FoodType> kFoods[] = {
    {"Tuna", FoodType::TUNA},
    {"Tuna_Filet", FoodType::TUNA_FILET},
    {"Red_Chili", FoodType::RED_CHILI},
    {"Yellow_Chili", FoodType::YELLOW_CHILI},
    {"Octopus", FoodType::OCTOPUS},
    {"Cucumber", FoodType::CUCUMBER},
    {"Watermelon", FoodType::WATERMELON},
    {"Spring_Onion", FoodType::SPRING_ONION},
    {"Plum", FoodType::PLUM},
    {"Rice", FoodType::RICE},
    {"Strawberry", FoodType::STRAWBERRY},
    {"Potato", FoodType::POTATO},
    {"Sweet_Potato", FoodType::SWEET_POTATO},
    {"Tomato", FoodType::TOMATO},
    {"Salmon", FoodType::SALMON},
    {"Avocado", FoodType::AVOCADO},
    {"Tofu", FoodType::TOFU},
    {"Salami", FoodType::SALAMI},
    {"Shrimp", FoodType::SHRIMP},
    {"Mushroom", FoodType::MUSHROOM},
    {"Lettuce", FoodType::LETTUCE},
    {"Beef", FoodType::BEEF},
    {"Carrot", FoodType::CARROT},
    {"Urchin", FoodType::URCHIN},
    {"Asparagus", FoodType::ASPARAGUS},
    {"Raddish", FoodType::RADDISH},
    {"Candy_Cane", FoodType::CANDY_CANE},
    {"Ginger", FoodType::GINGER},
    {"Nori Sheet", FoodType::NORI_SHEET},
    {"Leaf Sheet", FoodType::LEAF_SHEET},
    {"Tofu Sheet", FoodType::TOFU_SHEETS},
    {"Bread Sheet", FoodType::BREAD_SHEET},
};
constexpr Named<Tracking::ShapingType> kShaping[] = {
    {"Ricer", Tracking::ShapingType::Ricer},       {"Shaper", Tracking::ShapingType::Shaper},
    {"Sizer", Tracking::ShapingType::Sizer},       {"Twister", Tracking::ShapingType::Twister},
    {"Extruder", Tracking::ShapingType::Extruder}, {"Unique", Tracking::ShapingType::Unique},
    {"Maki", Tracking::ShapingType::Maki},
};
constexpr Named<CondimentType> kCondiments[] = {
    {"Hot Sauce", CondimentType::HotSauce}, {"Ketchup", CondimentType::Ketchup},
    {"Pepper", CondimentType::Pepper},      {"Salt", CondimentType::Salt},
    {"SoySauce", CondimentType::SoySauce},  {"DressingSauce", CondimentType::DressingSauce},
};
// The key is the index given to RegisterPlate, so the numbers must follow the order of the plates
// there.
constexpr Named<size_t> kPlates[] = {
    {"Round Small", 0}, {"Slate", 1},       {"Square", 2}, {"Wood Rough", 3},
    {"Wood Small", 4},  {"Wood Square", 5}, {"Long", 6},   {"Round Rough", 7},
};
constexpr Named<Tracking::PlayerActions> kActions[] = {
    {"Rotate Plate", Tracking::PlayerActions::PlateRotation},
    {"Rotate Ingredient", Tracking::PlayerActions::IngredientRotation},
    {"Positioning", Tracking::PlayerActions::IngredientPosition},
};
// Reactions to plates and to food share this table, as they share one map of counts.
constexpr Named<Tracking::AllCharacterReactions> kReactions[] = {
    {"Unsure", Tracking::AllCharacterReactions::Unsure},
    {"Indiffrent", Tracking::AllCharacterReactions::Indifferent},
    {"Happy", Tracking::AllCharacterReactions::Happy},
    {"Hate", Tracking::AllCharacterReactions::Hate},
    {"Dislike", Tracking::AllCharacterReactions::Dislike},
    {"Like", Tracking::AllCharacterReactions::Like},
    {"Love", Tracking::AllCharacterReactions::Love},
    {"Spicy", Tracking::AllCharacterReactions::Spicy},
};

std::string AsText(int count) { return std::to_string(count); }
// The type of the count picks the overload: flags become Yes or No and int counts become digits. A
// count of another integer type, such as size_t, would be ambiguous.
std::string AsText(bool done) { return done ? "Yes" : "No"; }

// What never happened counts 0.
template <class Names, class Counts>
void Add(Tracking::Pairs& pairs, const Names& names, Counts& counts) {
  // Indexing the map creates a missing entry as 0 or false, which is why counts can't be const; a
  // flag that was never set reads "No".
  for (const auto& [name, key] : names) pairs.emplace_back(name, AsText(counts[key]));
}

}  // namespace

// Reads the visit but doesn't reset it; that is up to the caller. The character's name is the one
// noted on entering a station.
Tracking::Pairs Tracking::StationFeatures(const std::string& stationName, const std::string& timeSpent) {
  Pairs pairs{{"Station Name", stationName}, {"Duration", timeSpent}};
  Add(pairs, kFoods, visit_->foodUses);
  Add(pairs, kShaping, visit_->shapingMachine);
  Add(pairs, kCondiments, visit_->condimentUses);
  Add(pairs, kPlates, visit_->plates);
  Add(pairs, kActions, visit_->playerActions);
  pairs.emplace_back("Character Name", *activeCharacter_);
  Add(pairs, kReactions, visit_->characterReactions);
  // Names start at 1 while bands start at 0, so band 0 is reported as "Frying Pan Level 1" and
  // band 4 as "Frying Pan Level 5".
  for (int i = 0; i < 5; ++i)
    pairs.emplace_back("Frying Pan Level " + AsText(i + 1), AsText(visit_->fryingLevels[i]));
  pairs.insert(pairs.end(), {{"Condiments View", AsText(visit_->condimentsView)},
                             {"Ingredient Cuts", AsText(visit_->ingredientsCuts)},
                             {"Stickers", AsText(visit_->stickers)},
                             {"Photo", AsText(visit_->photo)}});
  return pairs;
}

}  // namespace Rollmira
