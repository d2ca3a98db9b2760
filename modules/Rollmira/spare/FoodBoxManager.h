#pragma once
// A fridge without a drum: the boxes below it, all within reach at once.
#include "modules/Rollmira/fridge/FoodBox.h"
#include "modules/Rollmira/tools/ToolGUI.h"

namespace Rollmira {

class FoodBoxManager final : public ToolGUI {
 public:
  void Setup() override;
  void OnStationUpdate() override;
  bool IsTouchingBox(STTouch& touch) const;  // true: the finger has a piece now

 private:
  void OnStationSelect();
  std::vector<engine::Ref<FoodBox>> foodBoxes_;
};

}  // namespace Rollmira
