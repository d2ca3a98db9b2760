/*
 * Takes one piece of food from the inventory, lets it follow the finger and then lets it go or
 * gives it back. SelectFood() must come first, because BeginDrag() makes its food from the
 * template chosen there. Continue() then moves the food and End() ends the drag, while
 * ReleaseFood() returns it and hands the finger on.
 */
#include "modules/Wildmere/tools/FoodTool.h"

#include "engine/core/Log.h"
#include "modules/Wildmere/food/FoodInventoryController.h"
#include "modules/Wildmere/plants/SubFoilageController.h"
#include "modules/Wildmere/tools/ToolController.h"

using namespace engine;

namespace Wildmere {

void FoodTool::Unselected() {
  selectedFood_ = nullptr;
  End();
}

void FoodTool::SelectFood(FoodCategory food) {
  FoodInventoryController::Instance()->SelectedFood = food;
  selectedFood_ = SubFoilageController::Instance()->GetFeedFood(food);
  if (!selectedFood_) Log::Warning("Missing FeedFood for category: " + NameOf(food));
}

Ref<FoodGameObject> FoodTool::MakeFood(const STTouch& touch) {
  releaseFoodCount_ = -1;
  // Without a template nothing is taken from the inventory, and when Remove() fails nothing is
  // spawned.
  if (!selectedFood_ || !FoodInventoryController::Instance()->Remove(selectedFood_->Category)) return nullptr;
  const Ref<FoodGameObject> food =
      SubFoilageController::Instance()->SpawnFeedFood(selectedFood_, touch.Position);
  food->TouchPos = touch.Position;
  return food;
}

void FoodTool::BeginDrag(STTouch& touch) {
  dragFood_ = MakeFood(touch);
  HasFinished = false;
}
void FoodTool::Continue(STTouch& touch) {
  if (dragFood_) dragFood_->Continue(&touch);
}
void FoodTool::End() {
  HasFinished = true;
  if (dragFood_) dragFood_->Continue(nullptr);
  dragFood_ = nullptr;
}

void FoodTool::ReleaseFood() {
  if (dragFood_) {
    dragFood_->Release();
    releasedFoodCategory_ = dragFood_->Category;
    releaseFoodCount_ = FoodInventoryController::Instance()->Count(releasedFoodCategory_);
  }
  // Cleared before the touch is released, so the End() that follows finds no food to let go.
  dragFood_ = selectedFood_ = nullptr;
  HasFinished = true;
  toolController->ReleaseTouch();
}
bool FoodTool::HasReleasedFood() const {
  // With a count of 5 at the release this holds until the count moves from 5; MakeFood() sets -1
  // to cancel it.
  return releaseFoodCount_ == FoodInventoryController::Instance()->Count(releasedFoodCategory_);
}
Vector2 FoodTool::FoodTouchPosition() const { return dragFood_ ? dragFood_->TouchPos : Vector2(); }

}  // namespace Wildmere
