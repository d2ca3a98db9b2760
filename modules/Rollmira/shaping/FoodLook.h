#pragma once
// The colours by which a food is known when it is squeezed or rolled.
#include "modules/Rollmira/food/FoodInstance.h"

namespace Rollmira {

struct FoodLook {
  engine::Color32 skin, flesh;
  static FoodLook Of(const FoodInstance& food) {
    return {food.Look()->Colors().matters.front().color, engine::Color32(food.GetParticleColor())};
  }
};

}  // namespace Rollmira
