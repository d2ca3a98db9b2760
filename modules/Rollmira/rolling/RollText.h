#pragma once
// A finished roll, written as a food: its layers one within the other, and what was rolled into it along its
// middle. However it is cut, it shows just that.
#include <vector>

#include "modules/Rollmira/rolling/RollLayer.h"
#include "modules/Rollmira/rolling/RollingData.h"
#include "modules/Rollmira/shaping/FoodLook.h"
#include "toolkit/food/FoodText.h"

namespace Rollmira {

struct RollText {
  static constexpr float kSize = 1.2f;
  static constexpr engine::Vector3 kSizeOnMat{1.19f, 0.95f, 0.95f};  // as long as the sheets are wide
  RollText() = default;
  RollText(RollShape shape, const std::vector<RollLayerObject>& sheets,
           const std::vector<RollIngredient>& ingredients);

  std::vector<engine::Color32> layers;  // the outer one first
  std::vector<FoodLook> fillings;       // at most three are seen
  bool cone = false;

  Toolkit::FoodText Describe() const;
};

}  // namespace Rollmira
