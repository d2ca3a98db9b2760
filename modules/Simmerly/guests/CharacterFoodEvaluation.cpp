/*
 * Turns what was done to food into a guest's verdict. Spices alone are judged first, and a verdict
 * from them ends the matter. Otherwise the kind of food, its cooking, slicing and spices add up to
 * a score for each piece, the mean of the pieces is taken, and the limits from Love down to Hate
 * turn it into a FoodValue. Drinks take the same path, after a check of how many kinds were mixed.
 */
#include "modules/Simmerly/guests/CharacterFoodEvaluation.h"

#include <algorithm>
#include <set>

#include "modules/Simmerly/food/FoodController.h"

using namespace engine;

namespace Simmerly {

void CharacterFoodEvaluation::Fields(FieldVisitor& f) {
  f("Tastes", Tastes);
  // Goes by index with SpiceValues and SpiceThresholds, so this order decides which number a key
  // such as HotThreshold fills.
  static constexpr const char* kNames[] = {"Salt", "Pepper", "Hot", "Sour", "Soy", "Ketchup", "Dressing"};
  for (size_t i = 0; i < SpiceValues.size(); ++i) {
    f((std::string(kNames[i]) + "Value").c_str(), SpiceValues[i]);
    f((std::string(kNames[i]) + "Threshold").c_str(), SpiceThresholds[i]);
  }
  f("Fryed", Fryed), f("Boiled", Boiled), f("Baked", Baked), f("DeepFryed", DeepFryed), f("Sliced", Sliced),
      f("Love", Love), f("Like", Like), f("Neutral", Neutral), f("Dislike", Dislike), f("Hate", Hate);
}

float CharacterFoodEvaluation::EvaluateFood(const FoodInstance& food, bool useRawValues) const {
  float sum = 0, count = 0;
  food.ForEachPiece([&](const FoodInstance& piece) {
    if (piece.OriginBlueprint->IsTrash()) return;
    sum += EvaluateInstanceTaste(piece, useRawValues);
    ++count;
  });
  // When all of it is trash, the food itself is scored, which also avoids a division by zero.
  return count > 0 ? sum / count : EvaluateInstanceTaste(food, useRawValues);
}

float CharacterFoodEvaluation::EvaluateInstanceTaste(const FoodInstance& food, bool useRawValues) const {
  float score = 0;
  // A type that isn't listed starts from 0. When it is listed twice, the last entry counts.
  for (const FoodTaste& taste : Tastes)
    if (taste.Type == food.OriginBlueprint->Type)
      score = useRawValues && food.IsRaw() && taste.Raw != FoodTaste::kAsCooked ? taste.Raw : taste.Value;
  Ref<FoodController> foods = FoodController::Instance();
  CookingThresholds done = foods ? foods->Thresholds : CookingThresholds();
  // The bonuses add up: what is both fried and baked gets both. They come on top of a raw value
  // too.
  if (food.Fryed >= done.Fryed) score += Fryed;
  if (food.Boiled >= done.Boiled) score += Boiled;
  if (food.Baked >= done.Baked) score += Baked;
  if (food.DeepFryed >= done.DeepFryed) score += DeepFryed;
  for (size_t i = 0; i < SpiceValues.size(); ++i)
    if (food.Tastes[i] >= SpiceThresholds[i]) score += SpiceValues[i];
  return score + (food.Sliced ? Sliced : 0);
}

int CharacterFoodEvaluation::GetSpicesPassedCount(const Spices& tastes) const {
  int passed = 0;
  for (size_t i = 0; i < tastes.size(); ++i) passed += tastes[i] >= SpiceThresholds[i];
  return passed;
}

FoodValue CharacterFoodEvaluation::EvaluateScore(float score, const Spices& tastes) const {
  int spices = GetSpicesPassedCount(tastes);
  // With Love at 2, a score of 2.5 and two spices is SUPER_LOVE; with none, or with four, it is
  // only LOVE.
  if (score >= Love && spices >= 1 && spices <= 3) return FoodValue::SUPER_LOVE;
  FoodValue value = FoodValue::LOVE;
  // Steps through the enum beside the limits, so LOVE to HATE must stay neighbours in this order,
  // and the limits must fall. With the defaults 0.4 fails at 2 and 1 and passes at 0: NEUTRAL.
  for (float limit : {Love, Like, Neutral, Dislike, Hate}) {
    if (score >= limit) return value;
    value = static_cast<FoodValue>(static_cast<int>(value) + 1);
  }
  return FoodValue::IGNORE;
}

FoodValue CharacterFoodEvaluation::EvaluateOverSpice(const Spices& tastes) {
  auto some = std::ranges::count_if(tastes, [](float level) { return level > 0; }),
       full = std::ranges::count_if(tastes, [](float level) { return level >= 1; });
  auto isFull = [&](SpiceTaste taste) { return tastes[static_cast<size_t>(taste)] >= 1; };
  // A trace of every spice is enough here; none has to be full.
  if (some == static_cast<int64_t>(tastes.size())) return FoodValue::FAINT;
  // Soy, ketchup or dressing confuses by itself when full, the others only when three are full.
  if (full > 2 || isFull(SpiceTaste::SOY) || isFull(SpiceTaste::KETCHUP) || isFull(SpiceTaste::DRESSING))
    return FoodValue::CONFUSED;
  // The first full one in this list wins: salt and lemon together are SALTY.
  for (auto [taste, value] : {std::pair(SpiceTaste::SALT, FoodValue::SALTY),
                              {SpiceTaste::PEPPER, FoodValue::PEPPERY},
                              {SpiceTaste::HOT_SAUCE, FoodValue::HOT},
                              {SpiceTaste::LEMON, FoodValue::SOUR}})
    if (isFull(taste)) return value;
  return FoodValue::NONE;
}

FoodValue CharacterFoodEvaluation::EvaluateOverSpice(const FoodInstance& food) {
  FoodValue first = FoodValue::NONE;
  food.ForEachPiece([&](const FoodInstance& piece) {
    // The walk can't be broken off here, so the pieces after the first verdict are skipped.
    if (first != FoodValue::NONE) return;
    // Heat goes before the spices of the same piece. A mixed piece is never too warm.
    first = piece.Heat >= 0.1f && !piece.mixed ? FoodValue::WARM : EvaluateOverSpice(piece.Tastes);
  });
  return first;
}

FoodValue CharacterFoodEvaluation::EveluateFood(const FoodInstance& food, bool useRawValues) const {
  FoodValue spice = EvaluateOverSpice(food);
  // The score is the mean of all pieces, but the spices that make SUPER_LOVE are those of the
  // given food alone.
  return spice != FoodValue::NONE ? spice : EvaluateScore(EvaluateFood(food, useRawValues), food.Tastes);
}

// Too many kinds of food confuse it, or worse. Water thins the taste. A drink is never refused.
FoodValue CharacterFoodEvaluation::EveluateDrink(const std::vector<Ref<FoodInstance>>& foods,
                                                 const LiquidState& liquid) const {
  // Counts blueprints, so two pieces of the same kind are one kind.
  std::set<const FoodBlueprint*> kinds;
  for (const Ref<FoodInstance>& food : foods) kinds.insert(food->OriginBlueprint.Get());
  if (kinds.size() >= 3)
    return kinds.size() >= 6   ? FoodValue::FAINT
           : kinds.size() >= 4 ? FoodValue::SPIT_OUT
                               : FoodValue::CONFUSED;
  // Comes before the check for no food, so that spiced liquid with nothing in it still gets its
  // verdict.
  if (FoodValue spice = EvaluateOverSpice(liquid.Tastes); spice != FoodValue::NONE) return spice;
  if (foods.empty()) return FoodValue::NEUTRAL;
  float sum = 0;
  for (const Ref<FoodInstance>& food : foods) {
    if (FoodValue spice = EvaluateOverSpice(*food); spice != FoodValue::NONE) return spice;
    // In a drink even raw food has its cooked value.
    sum += EvaluateFood(*food, false);
  }
  // Water pulls good and bad towards 0: at a waterPercent of 0.5 a mean of 2 counts as 1, and -2
  // as -1.
  FoodValue value =
      EvaluateScore(sum / static_cast<float>(foods.size()) * (1 - liquid.waterPercent), liquid.Tastes);
  return value == FoodValue::IGNORE ? FoodValue::HATE : value;
}

}  // namespace Simmerly
