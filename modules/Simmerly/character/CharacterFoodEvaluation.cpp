/*
 * Turns the state of food into a guest's verdict. Evaluate and EvaluateDrink first ask
 * EvaluateOverSpice, whose answer replaces any judgement of taste. Otherwise EvaluateFood adds up
 * a score and EvaluateScore compares it with the limits.
 */
#include "modules/Simmerly/character/CharacterFoodEvaluation.h"

#include <algorithm>

namespace Simmerly {

static constexpr float kSpiceThreshold = 0.5f;

void CharacterFoodEvaluation::Fields(engine::FieldVisitor& f) {
  f("Tastes", Tastes), f("Salt", Spices[0]), f("Pepper", Spices[1]), f("HotSauce", Spices[2]),
      f("Lemon", Spices[3]), f("Fryed", Fryed), f("Boiled", Boiled), f("Baked", Baked),
      f("DeepFryed", DeepFryed), f("Sliced", Sliced);
  f("Love", Love), f("Like", Like), f("Neutral", Neutral), f("Dislike", Dislike), f("Hate", Hate);
}

float CharacterFoodEvaluation::EvaluateFood(const FoodInstance& food) const {
  float score = 0;
  // A type that isn't listed starts at 0; of several entries for one type the last counts. By
  // default a raw value equals kAsCooked, and then Value is used for raw food too.
  for (const FoodTaste& taste : Tastes)
    if (taste.Type == food.OriginBlueprint->Type)
      score = food.IsRaw() && taste.Raw != FoodTaste::kAsCooked ? taste.Raw : taste.Value;
  // Ways of cooking add up. With default values, a taste of 1 that is both fried and baked scores
  // 3.
  for (auto [cooked, value] : {std::pair(food.Fryed, Fryed),
                               {food.Boiled, Boiled},
                               {food.Baked, Baked},
                               {food.DeepFryed, DeepFryed}})
    if (cooked >= FoodInstance::kCookedThreshold) score += value;
  for (size_t i = 0; i < Spices.size(); ++i)
    if (food.Spices[i] >= kSpiceThreshold) score += Spices[i];
  return score + (food.Sliced ? Sliced : 0);
}

// Relies on the limits falling from Love to Hate and on FoodValue listing them in that order. With
// the defaults 1.5 gives LIKE, and -2.5 passes every limit and gives IGNORE.
FoodValue CharacterFoodEvaluation::EvaluateScore(float score) const {
  FoodValue value = FoodValue::LOVE;
  for (float limit : {Love, Like, Neutral, Dislike, Hate}) {
    if (score >= limit) return value;
    value = static_cast<FoodValue>(static_cast<int>(value) + 1);
  }
  return FoodValue::IGNORE;
}

// Heat goes before spices. Three or more full spices confuse; with fewer the first full one names
// the result.
FoodValue CharacterFoodEvaluation::EvaluateOverSpice(const FoodInstance& food) const {
  if (food.Heat >= 0.1f) return FoodValue::WARM;
  auto full = [](float level) { return level >= 1; };
  if (std::count_if(food.Spices.begin(), food.Spices.end(), full) > 2) return FoodValue::CONFUSED;
  auto first = std::find_if(food.Spices.begin(), food.Spices.end(), full);
  if (first == food.Spices.end()) return FoodValue::NONE;
  // Needs SALTY to SOUR in the order of Spices: a full Pepper at index 1 gives 7 + 1, PEPPERY.
  return static_cast<FoodValue>(static_cast<int>(FoodValue::SALTY) + (first - food.Spices.begin()));
}

FoodValue CharacterFoodEvaluation::Evaluate(const FoodInstance& food) const {
  if (FoodValue spice = EvaluateOverSpice(food); spice != FoodValue::NONE) return spice;
  FoodValue value = EvaluateScore(EvaluateFood(food));
  // A spice counts here from 0.5 to below 1, since full ones have returned above.
  bool isSpiced = std::any_of(food.Spices.begin(), food.Spices.end(),
                              [](float level) { return level >= kSpiceThreshold; });
  return value == FoodValue::LOVE && isSpiced ? FoodValue::SUPER_LOVE : value;
}

// The first part that is too hot or overspiced decides for the whole drink; otherwise the mean
// score does. Returning early when empty also avoids a division by zero.
FoodValue CharacterFoodEvaluation::EvaluateDrink(const std::vector<FoodInstance>& drink) const {
  if (drink.empty()) return FoodValue::NEUTRAL;
  float sum = 0;
  for (const FoodInstance& food : drink) {
    if (FoodValue spice = EvaluateOverSpice(food); spice != FoodValue::NONE) return spice;
    sum += EvaluateFood(food);
  }
  FoodValue value = EvaluateScore(sum / static_cast<float>(drink.size()));
  return value == FoodValue::IGNORE ? FoodValue::HATE : value;
}

}  // namespace Simmerly
