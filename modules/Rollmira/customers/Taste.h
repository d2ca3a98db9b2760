/*
 * Declares the reactions of a customer and the taste assets that produce them. Callers hold the
 * abstract base and ask it about a plate, a bite or a single food type. One implementation works
 * from lists of preferences and limits that are filled in as data, the other needs no lists. Both
 * answer through const methods and leave the foods to the caller.
 */
#pragma once
// What a customer likes, and what it can stand.
#include "modules/Rollmira/food/FoodInstance.h"

namespace Rollmira {

enum class CharacterPlateReaction { None = -1, Empty, Unsure, Indifferent, Happy };
enum class CharacterFoodNormalReaction { None = -1, Hate, Dislike, Like, Love };
enum class CharacterFoodSuperReaction { None = -1, Sunset };
// The order matters: counting compares with <= Like and >= DontLike, so a new value must go on the
// proper side of Neutral.
enum class FoodPreferenceValue { Love, Like, Neutral, DontLike, WontEat };

struct FoodPreferenceRow {
  FoodType foodType = FoodType::None;
  FoodPreferenceValue preferenceValue = FoodPreferenceValue::Neutral;
  void Fields(engine::FieldVisitor& f) { f("foodType", foodType), f("preferenceValue", preferenceValue); }
};

// Filled by position in one place and by field name in another, so the order of the fields must
// stay. Whoever leaves out superReaction gets None.
struct CharacterFoodReactions {
  CharacterFoodNormalReaction normalReaction = CharacterFoodNormalReaction::None;
  bool isSpicy = false;
  float chewingTime = 0, chewingMultiplier = 0;  // how fast it chews
  CharacterFoodSuperReaction superReaction = CharacterFoodSuperReaction::None;
};

class CharacterTastePreferenceBase : public engine::Asset {
 public:
  virtual CharacterPlateReaction GetPlateReaction(
      const FoodInstance::List& meal) const = 0;                                           // what lies there
  virtual CharacterFoodReactions GetReactions(const FoodInstance::List& stack) const = 0;  // to a bite
  // A taste that doesn't override this is neutral to every type.
  virtual FoodPreferenceValue GetFoodPreference(FoodType) const { return FoodPreferenceValue::Neutral; }
};

class CharacterTastePreference final : public CharacterTastePreferenceBase {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("foodPreferences", foodPreferences), f("foodAffectanceLimits", foodAffectanceLimits);
    f("chewingMultiplierBase", chewingMultiplierBase);
  }
  CharacterPlateReaction GetPlateReaction(const FoodInstance::List& meal) const override;
  CharacterFoodReactions GetReactions(const FoodInstance::List& stack) const override;
  FoodPreferenceValue GetFoodPreference(FoodType type) const override;

  // Handed on unchanged as chewingMultiplier with each reaction.
  float chewingMultiplierBase = 1;
  std::vector<FoodPreferenceRow> foodPreferences;    // the others are neutral
  std::vector<FoodAffectance> foodAffectanceLimits;  // from this amount on it's too much

 private:
  // Each counted type falls into exactly one of liked, neutral and disliked; love is a part of
  // liked. burnt and overLimit count foods, not types, and a burnt food is in both.
  struct Counts {
    int love = 0, liked = 0, neutral = 0, disliked = 0, burnt = 0, overLimit = 0;
  };
  // With includeRemembered the result is no longer fit for shares of the number of foods.
  Counts Count(const FoodInstance::List& foods, bool includeRemembered) const;
  void CountType(FoodType type, Counts& counts) const;
  bool IsOverLimit(FoodEffect effect, float amount) const;
};

// For a new customer that has no list yet: it decides by chance and by a few foods.
class CharacterTastePreferencePlaceholder final : public CharacterTastePreferenceBase {
 public:
  void Fields(engine::FieldVisitor& f) override { f("debug_always_super", debug_always_super); }
  CharacterPlateReaction GetPlateReaction(const FoodInstance::List& meal) const override;
  CharacterFoodReactions GetReactions(const FoodInstance::List& stack) const override;

  bool debug_always_super = false;
};

}  // namespace Rollmira
