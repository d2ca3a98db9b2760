#pragma once
#include <span>

#include "engine/core/Fields.h"

namespace Wildmere {

enum class FoodCategory { Mushroom, Acorn, BlueBerry, RedBerry, Fish };
constexpr size_t kFoodCategories = 5;
inline std::span<const engine::EnumName> EnumNames(FoodCategory) {
  static constexpr engine::EnumName names[] = {
      {"Mushroom", 0}, {"Acorn", 1}, {"BlueBerry", 2}, {"RedBerry", 3}, {"Fish", 4}};
  return names;
}

}  // namespace Wildmere
