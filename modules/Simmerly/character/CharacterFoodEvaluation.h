#pragma once
// What a guest thinks of food.
#include "modules/Simmerly/food/FoodInstance.h"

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
  CONFUSED
};
inline std::span<const engine::EnumName> EnumNames(FoodValue) {
  static constexpr engine::EnumName names[] = {
      {"NONE", 0},  {"LOVE", 1},   {"LIKE", 2},  {"NEUTRAL", 3},     {"DISLIKE", 4},
      {"HATE", 5},  {"IGNORE", 6}, {"SALTY", 7}, {"PEPPERY", 8},     {"HOT", 9},
      {"SOUR", 10}, {"WARM", 11},  {"BURP", 12}, {"SUPER_LOVE", 13}, {"CONFUSED", 14}};
  return names;
}

struct FoodTaste {
  static constexpr float kAsCooked = -10;  // no value of its own while it is raw
  void Fields(engine::FieldVisitor& f) { f("Type", Type), f("Value", Value), f("Raw", Raw); }
  FoodType Type = FoodType::CARROT;
  float Value = 0, Raw = kAsCooked;
};

class CharacterFoodEvaluation : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override;
  float EvaluateFood(const FoodInstance& food) const;
  FoodValue EvaluateScore(float score) const;
  FoodValue EvaluateOverSpice(const FoodInstance& food) const;  // NONE when its taste can still be judged
  FoodValue Evaluate(const FoodInstance& food) const;
  FoodValue EvaluateDrink(const std::vector<FoodInstance>& drink) const;  // all that is in it; never IGNORE

  std::vector<FoodTaste> Tastes;
  std::array<float, 4> Spices{};  // what some of each is worth, by SpiceTaste
  float Fryed = 1, Boiled = 1, Baked = 1, DeepFryed = 1, Sliced = 0;  // on top
  float Love = 2, Like = 1, Neutral = 0, Dislike = -1,
        Hate = -2;  // from these scores on; below them it isn't eaten
};

}  // namespace Simmerly
