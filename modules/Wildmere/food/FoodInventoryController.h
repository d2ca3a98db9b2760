/*
 * Keeps a count of collected food for each category, filled with the same start count at creation
 * and then raised or lowered one piece at a time.
 */
#pragma once
// What the child has collected.
#include <array>

#include "modules/Wildmere/food/FoodCategory.h"
#include "toolkit/registry/SingleBehaviour.h"

namespace Wildmere {

class FoodInventoryController final : public Toolkit::SingleBehaviour<FoodInventoryController> {
 public:
  void Fields(engine::FieldVisitor& f) override { f("StartFoodCount", StartFoodCount); }
  void OnCreate() override { foodLoot_.fill(StartFoodCount); }
  void Add(FoodCategory food) { ++foodLoot_[EnumToInt(food)]; }
  // The test comes before the decrement, so only a positive count is lowered: 1 becomes 0 and
  // gives true, while 0 stays 0 and gives false.
  bool Remove(FoodCategory food) {  // false when there is none
    return foodLoot_[EnumToInt(food)] > 0 && foodLoot_[EnumToInt(food)]-- > 0;
  }
  int Count(FoodCategory foodCategory) const { return foodLoot_[EnumToInt(foodCategory)]; }
  static size_t EnumToInt(FoodCategory foodCategory) { return static_cast<size_t>(foodCategory); }
  FoodCategory SelectedFood = FoodCategory::Mushroom;

 private:
  int StartFoodCount = 3;
  std::array<int, kFoodCategories> foodLoot_{};
};

}  // namespace Wildmere
