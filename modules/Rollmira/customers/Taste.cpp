/*
 * Turns a plate or a bite of food into a customer's reaction. The list-driven taste counts the
 * foods that are loved, liked, neutral, disliked, burnt or over a limit, then judges those counts:
 * as shares of the plate when it looks, as plain numbers when it eats. The placeholder at the end
 * draws lots and checks for a few food types instead. Neither keeps anything between calls.
 */
#include "modules/Rollmira/customers/Taste.h"

#include <algorithm>

#include "engine/core/Random.h"

using namespace engine;
using Normal = Rollmira::CharacterFoodNormalReaction;

namespace Rollmira {

FoodPreferenceValue CharacterTastePreference::GetFoodPreference(FoodType type) const {
  // The first row for a type wins; a later one for the same type has no effect.
  auto row = std::find_if(foodPreferences.begin(), foodPreferences.end(),
                          [type](const FoodPreferenceRow& one) { return one.foodType == type; });
  return row == foodPreferences.end() ? FoodPreferenceValue::Neutral : row->preferenceValue;
}

// Reaching the limit is already too much. An effect without a limit is never over.
bool CharacterTastePreference::IsOverLimit(FoodEffect effect, float amount) const {
  return std::any_of(
      foodAffectanceLimits.begin(), foodAffectanceLimits.end(),
      [=](const FoodAffectance& limit) { return limit.foodEffect == effect && amount >= limit.amount; });
}

// Relies on the order of FoodPreferenceValue: Love counts as liked too, and WontEat as disliked. A
// loved food adds 1 to both love and liked.
void CharacterTastePreference::CountType(FoodType type, Counts& counts) const {
  FoodPreferenceValue value = GetFoodPreference(type);
  counts.love += value == FoodPreferenceValue::Love;
  counts.liked += value <= FoodPreferenceValue::Like;
  counts.neutral += value == FoodPreferenceValue::Neutral;
  counts.disliked += value >= FoodPreferenceValue::DontLike;
}

CharacterTastePreference::Counts CharacterTastePreference::Count(const FoodInstance::List& foods,
                                                                 bool includeRemembered) const {
  Counts counts;
  for (const Ref<FoodInstance>& food : foods) {
    CountType(food->blueprint->type, counts);
    // Remembered types count besides the food's own, so the sums can exceed the number of foods.
    if (includeRemembered)
      for (FoodType type : food->rememberedFoodTypes) CountType(type, counts);
    auto amounts = food->GetFoodAffectances();
    bool isOver = false;
    for (size_t i = 0; i < amounts.size(); ++i)
      isOver = isOver || IsOverLimit(static_cast<FoodEffect>(i), amounts[i]);
    // A food counts once here, however many of its effects are over.
    counts.overLimit += isOver;
    counts.burnt += IsOverLimit(FoodEffect::Burnt, amounts[static_cast<size_t>(FoodEffect::Burnt)]);
  }
  return counts;
}

CharacterPlateReaction CharacterTastePreference::GetPlateReaction(const FoodInstance::List& foods) const {
  // Must come first: the shares below divide by the number of foods.
  if (foods.empty()) return CharacterPlateReaction::Empty;
  Counts counts = Count(foods, false);
  auto share = [&](int count) { return static_cast<float>(count) / static_cast<float>(foods.size()); };
  // With 5 foods, 3 liked ones are enough (0.6). One over its limit makes exactly 0.2, which is
  // too much for Happy but not enough for Unsure.
  if (share(counts.overLimit) < 0.2f && share(counts.liked) >= 0.6f && counts.burnt == 0)
    return CharacterPlateReaction::Happy;
  if (share(counts.disliked) >= 0.6f || share(counts.burnt) >= 0.1f || share(counts.overLimit) > 0.2f)
    return CharacterPlateReaction::Unsure;
  return CharacterPlateReaction::Indifferent;
}

// Burnt food matters only when the disliked are at least as many as the accepted. One neutral
// against one disliked gives Dislike, one liked against one disliked gives Like, and no food at
// all gives Like.
static Normal NormalReaction(int love, int liked, int neutral, int disliked, int burnt) {
  int accepted = neutral + liked;
  if (accepted > disliked) return liked > 1 && love > 0 ? Normal::Love : Normal::Like;
  if ((burnt > 0 && disliked > 0) || (disliked > 1 && disliked > accepted)) return Normal::Hate;
  return disliked > liked ? Normal::Dislike : Normal::Like;
}

CharacterFoodReactions CharacterTastePreference::GetReactions(const FoodInstance::List& stack) const {
  FoodInstance::List foods;
  float spicy = 0;
  for (const Ref<FoodInstance>& food : stack) {
    foods.push_back(food);
    // Attached pieces are tasted as foods of their own, except those that a cut would destroy.
    for (const Ref<FoodInstance>& piece : food->GetAttachedFoodInstances())
      if (!piece->destroyOnCut) foods.push_back(piece);
  }
  // Spice adds up over the whole bite before it meets the limit, so two mild foods can be too hot
  // together.
  for (const Ref<FoodInstance>& food : foods)
    spicy += food->GetFoodAffectances()[static_cast<size_t>(FoodEffect::Spicy)];
  Counts counts = Count(foods, true);
  // One food takes 1.0, and from 11 on it stays at 3. Attached pieces don't lengthen it.
  float chewing = std::min(0.8f + 0.2f * static_cast<float>(stack.size()), 3.f);
  return {NormalReaction(counts.love, counts.liked, counts.neutral, counts.disliked, counts.burnt),
          IsOverLimit(FoodEffect::Spicy, spicy), chewing, chewingMultiplierBase};
}

// --- By chance

CharacterPlateReaction CharacterTastePreferencePlaceholder::GetPlateReaction(
    const FoodInstance::List& /*meal*/) const {
  // One draw serves both comparisons. An empty plate gets no special answer here.
  float luck = Random::Value();
  return luck > 0.6f   ? CharacterPlateReaction::Happy
         : luck > 0.2f ? CharacterPlateReaction::Indifferent
                       : CharacterPlateReaction::Unsure;
}

static bool IsHateful(const FoodInstance& food) {
  FoodType type = food.blueprint->type;
  return type == FoodType::TRASH || type == FoodType::RED_CHILI || (type == FoodType::TUNA && food.IsWhole());
}

CharacterFoodReactions CharacterTastePreferencePlaceholder::GetReactions(
    const FoodInstance::List& stack) const {
  auto has = [&](FoodType type) {
    return std::ranges::any_of(stack, [=](const auto& food) { return food->blueprint->type == type; });
  };
  CharacterFoodReactions reactions{
      .isSpicy = has(FoodType::RED_CHILI), .chewingTime = 2, .chewingMultiplier = 1};
  // One hateful food decides for the whole stack; chance only speaks when there is none.
  if (std::ranges::any_of(stack, [](const auto& food) { return IsHateful(*food); }))
    reactions.normalReaction = Normal::Hate;
  else
    reactions.normalReaction = Random::Value() > 0.5f ? Normal::Love : Normal::Like;
  // Independent of the reaction above: a strawberry next to trash gives both Hate and Sunset.
  if (debug_always_super || has(FoodType::STRAWBERRY))
    reactions.superReaction = CharacterFoodSuperReaction::Sunset;
  return reactions;
}

}  // namespace Rollmira
