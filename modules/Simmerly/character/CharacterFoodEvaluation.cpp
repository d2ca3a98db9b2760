#include "modules/Simmerly/character/CharacterFoodEvaluation.h"

namespace Simmerly {

void CharacterFoodEvaluation::Fields(engine::FieldVisitor& f) {
  f("Tastes", Tastes), f("Fryed", Fryed), f("Boiled", Boiled), f("DeepFryed", DeepFryed), f("Sliced", Sliced);
  f("Love", Love), f("Like", Like), f("Neutral", Neutral), f("Dislike", Dislike), f("Hate", Hate);
}

float CharacterFoodEvaluation::EvaluateFood(const FoodInstance& food) const {
  float score = 0;
  for (const FoodTaste& taste : Tastes)
    if (taste.Type == food.OriginBlueprint->Type) score = food.IsRaw() && taste.Raw != FoodTaste::kAsCooked ? taste.Raw : taste.Value;
  for (auto [cooked, value] : {std::pair(food.Fryed, Fryed), {food.Boiled, Boiled}, {food.DeepFryed, DeepFryed}})
    if (cooked >= FoodInstance::kCookedThreshold) score += value;
  return score + (food.Sliced ? Sliced : 0);
}

FoodValue CharacterFoodEvaluation::EvaluateScore(float score) const {
  FoodValue value = FoodValue::LOVE;
  for (float limit : {Love, Like, Neutral, Dislike, Hate}) {
    if (score >= limit) return value;
    value = static_cast<FoodValue>(static_cast<int>(value) + 1);
  }
  return FoodValue::IGNORE;
}

FoodValue CharacterFoodEvaluation::Evaluate(const FoodInstance& food) const {
  return food.Heat >= 0.1f ? FoodValue::WARM : EvaluateScore(EvaluateFood(food));
}

}  // namespace Simmerly
