#pragma once
// Takes food out of its boxes and throws it to the animals.
#include "modules/Wildmere/food/FoodGameObject.h"
#include "modules/Wildmere/tools/NatureTool.h"

namespace Wildmere {

class FoodTool final : public NatureTool {
 public:
  void Selected(bool) override { HasFinished = true; }
  void Unselected() override;
  void SelectFood(FoodCategory food);
  void Begin(STTouch&) override { HasFinished = false; }
  void BeginDrag(STTouch& touch) override;
  void Continue(STTouch& touch) override;
  void End() override;
  void ReleaseFood();            // back into its box
  bool HasReleasedFood() const;  // and nothing has changed there since
  engine::Vector2 FoodTouchPosition() const;
  bool IsDragging() const { return dragFood_.Alive(); }
  const engine::Ref<FoodGameObject>& HeldFood() const { return dragFood_; }
  bool HasFinished = true;  // nothing is in the child's hand

 private:
  engine::Ref<FoodGameObject> MakeFood(const STTouch& touch);
  engine::Ref<FoodGameObject> selectedFood_, dragFood_;  // the first one is a template
  FoodCategory releasedFoodCategory_ = FoodCategory::Mushroom;
  int releaseFoodCount_ = -1;
};

}  // namespace Wildmere
