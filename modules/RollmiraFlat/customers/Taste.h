/*
 * Describes a customer's taste as data and declares the judgements made from it. The asset exposes
 * its preference rows and limits through Fields; a meal or a stack comes in as a list of Morsels,
 * and out come reaction enums, for a stack with spiciness and chewing time. The private Counts is
 * the tally by preference, with burnt and over-limit counts beside it.
 */
#pragma once
// What a customer likes, and what it can stand.
#include "modules/RollmiraFlat/food/FoodBlueprint.h"

namespace RollmiraFlat {

enum class CharacterPlateReaction { None = -1, Empty, Unsure, Indifferent, Happy };
enum class CharacterFoodNormalReaction { None = -1, Hate, Dislike, Like, Love };
// Runs from best to worst, the other way round from the reactions above: Love is 0 here but 3
// there, so the numbers can't be compared or cast across.
enum class FoodPreferenceValue { Love, Like, Neutral, DontLike, WontEat };
inline std::span<const engine::EnumName> EnumNames(FoodPreferenceValue) {
  // These numbers repeat the enum's order by hand, so a value inserted in the middle means
  // renumbering here too.
  static constexpr engine::EnumName names[] = {
      {"Love", 0}, {"Like", 1}, {"Neutral", 2}, {"DontLike", 3}, {"WontEat", 4}};
  return names;
}

struct FoodPreferenceRow {
  FoodType foodType = FoodType::None;
  FoodPreferenceValue preferenceValue = FoodPreferenceValue::Neutral;
  void Fields(engine::FieldVisitor& f) { f("foodType", foodType), f("preferenceValue", preferenceValue); }
};

// What a tongue notices of a piece.
struct Morsel {
  FoodType type = FoodType::None;
  std::vector<FoodAffectance> effects;
  std::vector<FoodType> rememberedFoodTypes;  // what was wrapped into it
  float Amount(FoodEffect effect) const;
};

struct CharacterFoodReactions {
  CharacterFoodNormalReaction normalReaction = CharacterFoodNormalReaction::None;
  bool isSpicy = false;
  float chewingTime = 0;
};

class CharacterTastePreference : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("foodPreferences", foodPreferences), f("foodAffectanceLimits", foodAffectanceLimits);
  }
  CharacterPlateReaction GetPlateReaction(const std::vector<Morsel>& meal) const;
  CharacterFoodReactions GetReactions(const std::vector<Morsel>& stack) const;
  FoodPreferenceValue GetFoodPreference(FoodType type) const;

  std::vector<FoodPreferenceRow> foodPreferences;    // the others are neutral
  std::vector<FoodAffectance> foodAffectanceLimits;  // from this amount on it's too much

 private:
  struct Counts {
    int love = 0, liked = 0, neutral = 0, disliked = 0, burnt = 0, overLimit = 0;
  };
  Counts Count(const std::vector<Morsel>& morsels, bool includeRemembered) const;
  void CountType(FoodType type, Counts& counts) const;
  bool IsOverLimit(FoodEffect effect, float amount) const;
};

}  // namespace RollmiraFlat
