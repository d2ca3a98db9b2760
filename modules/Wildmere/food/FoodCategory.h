/*
 * Names the kinds of food and gives their number, five.
 */
#pragma once

#include "engine/core/Fields.h"

namespace Wildmere {

enum class FoodCategory { Mushroom, Acorn, BlueBerry, RedBerry, Fish };
constexpr size_t kFoodCategories = 5;

}  // namespace Wildmere
