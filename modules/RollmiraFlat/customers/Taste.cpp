/*
 * Judges foods by a customer's likes and limits. Count() turns a list of morsels into numbers,
 * which GetPlateReaction() weighs as shares of the meal and GetReactions() compares with each
 * other. Nothing is stored here, so the same food gets the same answer.
 */
#include "modules/RollmiraFlat/customers/Taste.h"

#include <algorithm>

namespace RollmiraFlat {

using Normal = CharacterFoodNormalReaction;

float Morsel::Amount(FoodEffect effect) const {
  float sum = 0;
  for (const FoodAffectance& one : effects)
    if (one.foodEffect == effect) sum += one.amount;
  return sum;
}

FoodPreferenceValue CharacterTastePreference::GetFoodPreference(FoodType type) const {
  for (const FoodPreferenceRow& row : foodPreferences)
    if (row.foodType == type) return row.preferenceValue;
  // A food without a row is neutral; with several rows the first one counts.
  return FoodPreferenceValue::Neutral;
}

bool CharacterTastePreference::IsOverLimit(FoodEffect effect, float amount) const {
  // Reaching the limit is enough to be over it. An effect without a limit can't be.
  for (const FoodAffectance& limit : foodAffectanceLimits)
    if (limit.foodEffect == effect) return amount >= limit.amount;
  return false;
}

void CharacterTastePreference::CountType(FoodType type, Counts& counts) const {
  // The comparisons rest on the order of the enum: better than Neutral comes before it, worse
  // after it.
  FoodPreferenceValue value = GetFoodPreference(type);
  counts.love += value == FoodPreferenceValue::Love;
  counts.liked += value < FoodPreferenceValue::Neutral;
  counts.neutral += value == FoodPreferenceValue::Neutral;
  counts.disliked += value > FoodPreferenceValue::Neutral;
}

CharacterTastePreference::Counts CharacterTastePreference::Count(const std::vector<Morsel>& morsels,
                                                                 bool includeRemembered) const {
  Counts counts;
  for (const Morsel& morsel : morsels) {
    CountType(morsel.type, counts);
    // Remembered types add to the likes and dislikes, so these can exceed the number of morsels.
    // Burnt and over the limit count once per morsel, however many limits it breaks.
    if (includeRemembered)
      for (FoodType type : morsel.rememberedFoodTypes) CountType(type, counts);
    counts.burnt += IsOverLimit(FoodEffect::Burnt, morsel.Amount(FoodEffect::Burnt));
    counts.overLimit += std::any_of(
        foodAffectanceLimits.begin(), foodAffectanceLimits.end(),
        [&](const FoodAffectance& limit) { return morsel.Amount(limit.foodEffect) >= limit.amount; });
  }
  return counts;
}

CharacterPlateReaction CharacterTastePreference::GetPlateReaction(const std::vector<Morsel>& meal) const {
  if (meal.empty()) return CharacterPlateReaction::Empty;
  Counts counts = Count(meal, false);
  auto share = [&](int count) { return static_cast<float>(count) / static_cast<float>(meal.size()); };
  // Of 5 foods, 3 liked ones are enough if none is over a limit. One over a limit makes 0.2, which
  // is too much for Happy but not yet Unsure. A single burnt one rules out Happy.
  if (share(counts.overLimit) < 0.2f && share(counts.liked) >= 0.6f && counts.burnt == 0)
    return CharacterPlateReaction::Happy;
  if (share(counts.disliked) >= 0.6f || share(counts.burnt) >= 0.1f || share(counts.overLimit) > 0.2f)
    return CharacterPlateReaction::Unsure;
  return CharacterPlateReaction::Indifferent;
}

static Normal NormalReaction(int love, int liked, int neutral, int disliked, int burnt) {
  int accepted = neutral + liked;
  // With 2 liked, 1 of them loved, and 1 disliked, this gives Love; a single neutral food gives
  // Like.
  if (accepted > disliked) return liked > 1 && love > 0 ? Normal::Love : Normal::Like;
  // Burnt food matters only if the dislikes at least equal the rest: 1 neutral and 1 disliked give
  // Dislike, but Hate when something is burnt. So do 2 disliked against 1 neutral.
  if ((burnt > 0 && disliked > 0) || (disliked > 1 && disliked > accepted)) return Normal::Hate;
  return disliked > liked ? Normal::Dislike : Normal::Like;
}

CharacterFoodReactions CharacterTastePreference::GetReactions(const std::vector<Morsel>& stack) const {
  Counts counts = Count(stack, true);
  float spicy = 0;
  // Spice adds up over the stack, so several mild foods can pass the limit together.
  for (const Morsel& morsel : stack) spicy += morsel.Amount(FoodEffect::Spicy);
  // One food takes 1 second, five take 1.8, and from eleven on it stays at 3.
  float chewing = std::min(0.8f + 0.2f * static_cast<float>(stack.size()), 3.f);
  return {NormalReaction(counts.love, counts.liked, counts.neutral, counts.disliked, counts.burnt),
          IsOverLimit(FoodEffect::Spicy, spicy), chewing};
}

}  // namespace RollmiraFlat
