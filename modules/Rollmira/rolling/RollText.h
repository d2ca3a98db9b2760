#pragma once
// A finished roll, written as a food: its layers one within the other, and what was rolled into it along its
// middle. However it is cut, it shows just that.
#include <vector>

#include "modules/Rollmira/shaping/FoodLook.h"
#include "toolkit/food/FoodText.h"

namespace Rollmira {

struct RollText {
  std::vector<engine::Color32> layers;  // the outer one first
  std::vector<FoodLook> fillings;       // the first three are seen
  bool cone = false;

  Toolkit::FoodText Describe() const;
};

}  // namespace Rollmira
