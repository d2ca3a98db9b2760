#pragma once
// Food that was squeezed through a hole: as long, as thick and as twisted as the machine was set.
#include "modules/Rollmira/food/FoodInstance.h"

namespace Rollmira {

struct FoodLook {
  engine::Color32 skin, flesh;
  static FoodLook Of(const FoodInstance& food);
};

struct Extrusion {
  float length = 2, girth = 1, twist = 0;  // the last in degrees a unit
  // The shape is two long, about one thick, along x.
  engine::Ref<Toolkit::FoodMesh> Make(const Toolkit::FoodMesh& shape, const FoodLook& look) const;
};

}  // namespace Rollmira
