#pragma once
// What is in the glass. It goes along from the juicer to the table.
#include "modules/Simmerly/food/FoodInstance.h"

namespace Simmerly {

struct LiquidState {
  bool empty = true;
  engine::Color colorTarget = engine::Color::White();
  float filledPercent = 0, waterPercent = 0;  // 0..1; water: of what is in it
  Spices Tastes{};
  void Reset() { *this = {}; }
};

}  // namespace Simmerly
