#pragma once
// What a guest thinks of food.
#include "modules/Simmerly/tools/LiquidState.h"

namespace Simmerly {

enum class FoodValue {
  NONE,
  LOVE,
  LIKE,
  NEUTRAL,
  DISLIKE,
  HATE,
  IGNORE,
  SALTY,
  PEPPERY,
  HOT,
  SOUR,
  WARM,
  BURP,
  SUPER_LOVE,
  CONFUSED,
  SPIT_OUT,
  FAINT
};

struct FoodTaste {
  static constexpr float kAsCooked = -10;  // no value of its own while it is raw
  void Fields(engine::FieldVisitor& f) { f("Type", Type), f("Value", Value), f("Raw", Raw); }
  FoodType Type = FoodType::CARROT;
  float Value = 0, Raw = kAsCooked;
};

class CharacterFoodEvaluation : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override;

  // The mean of all that is joined; leaves and bones don't count.
  float EvaluateFood(const FoodInstance& food, bool useRawValues) const;
  FoodValue EvaluateScore(float score, const Spices& tastes) const;
  // What spices alone say; NONE when the food can still be tasted.
  static FoodValue EvaluateOverSpice(const Spices& tastes);
  static FoodValue EvaluateOverSpice(const FoodInstance& food);  // or that some of it is hot

  // Raw values count when it eats, not when it only looks.
  FoodValue EveluateFood(const FoodInstance& food, bool useRawValues = true) const;
  FoodValue EveluateDrink(const std::vector<engine::Ref<FoodInstance>>& foods,
                          const LiquidState& liquid) const;

  std::vector<FoodTaste> Tastes;
  Spices SpiceValues{};  // what enough of each is worth
  Spices SpiceThresholds{0.5f, 0.5f, 0.5f, 0.5f, 0.5f, 0.5f, 0.5f};
  float Fryed = 1, Boiled = 1, Baked = 1, DeepFryed = 1, Sliced = 0;  // on top
  float Love = 2, Like = 1, Neutral = 0, Dislike = -1, Hate = -2;  // from these scores on; below isn't eaten

 private:
  float EvaluateInstanceTaste(const FoodInstance& piece, bool useRawValues) const;
  int GetSpicesPassedCount(const Spices& tastes) const;
};

}  // namespace Simmerly
