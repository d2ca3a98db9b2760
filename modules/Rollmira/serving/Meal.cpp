/*
 * Takes the finished plate off the plating station, gathers its food into stacks and hands these
 * out one at a time. The transfer fills onBelt_ and stacks_. The two setters in the header then
 * move the plate on, and the fully delivered one has to come first, because it copies onBelt_,
 * which the final one clears. Stacks leave from the front of stacks_, while jumping and bouncing
 * only go over those that are left.
 */
#include "modules/Rollmira/serving/Meal.h"

#include "modules/Rollmira/customers/CharacterManager.h"
#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Tracking.h"
#include "modules/Rollmira/plating/PlateSwitching.h"
#include "modules/Rollmira/plating/PlatingFood.h"
#include "modules/Rollmira/plating/PlatingStation.h"
#include "modules/Rollmira/plating/PlatingTool.h"
#include "modules/Rollmira/stations/StationManager.h"
#include "modules/Rollmira/stickers/StickerManager.h"
#include "modules/Rollmira/tools/ToolManager.h"

using namespace engine;

namespace Rollmira {

Meal::Plate Meal::DoPointOfNoReturnPlateTransfer() {
  PlatingStation& station =
      *TheGame().stationManager->GetStation<PlatingStation>(StationType::PlatePresentation);
  onBelt_ = station.plateSwitching->ReleaseCurrentPresentationPlate();
  // Without a plate to release, nothing is registered and the stacks stay as they were.
  if (!onBelt_) return nullptr;
  Tracking::RegisterPlate(onBelt_->Index());
  FoodGrid& grid = *onBelt_->foodGrid;
  grid.TransferFoodFromGrid(*station.mainFoodGrid);
  Vector3 customer = onBelt_->Owner().Position();
  // Only the depth is the customer's. The rest is the plate's own position, so nearness is
  // measured from a point straight across from the plate.
  customer.z = TheGame().characterManager->GetActiveCharacter()->Owner().Position().z;
  // The count is read once, before any stack is taken. A round that finds no food adds nothing, so
  // GetFoodCount() doesn't count empty stacks.
  for (int i = grid.GridCellsWithFoodCount(); i > 0; --i) {
    Stack stack = grid.GetClosestFoodsFromFirstAvailableStack(customer, true);
    for (const Ref<PlatingFood>& food : stack) food->isDeliveredToServing = true;
    if (!stack.empty()) stacks_.push_back(std::move(stack));
  }
  TheGame().toolManager->Get<PlatingTool>(ToolType::Plating)->platingFoodsOnPlate.clear();
  station.accessoryManager->ClearAccessoriesInScene();
  return onBelt_;
}

Meal::Plate Meal::GetPresentationPlate() {
  // The plate can be fetched once per delivery: afterwards ServingHasPresentationPlate() is false
  // and a second call gives null.
  Plate plate = delivered_;
  delivered_ = nullptr;
  return plate;
}

// The stack is off the list before its destroyed pieces are dropped, so an empty result means
// either that none was left or that nothing of this one survived.
Meal::Stack Meal::GetPlatingFoodStack() {
  if (stacks_.empty()) return {};
  Stack stack = std::move(stacks_.front());
  stacks_.erase(stacks_.begin());
  std::erase_if(stack, [](const Ref<PlatingFood>& food) { return !food || food->Destroyed(); });
  if (!stack.empty()) stack.front()->RemoveParent();
  return stack;
}

Meal::Stack Meal::GetVisibleFoods() const {
  Stack all;
  for (const Stack& stack : stacks_) all.insert(all.end(), stack.begin(), stack.end());
  return all;
}

void Meal::ClearMeal() {
  for (Stack stack = GetPlatingFoodStack(); !stack.empty(); stack = GetPlatingFoodStack())
    for (size_t i = stack.size(); i-- > 0;)
      TheGame().foodManager->DestroyFoodInstance(stack[i]->foodInstance);
}

void Meal::FoodJump() const {
  for (const Stack& stack : stacks_) PlatingTool::JumpUp(stack);
}

// Lower pieces get the larger second value: in a stack of four, the lowest gets 1 and the topmost
// 1 - 0.2 * 3 / 4 = 0.85.
void Meal::FoodBounce() const {
  for (const Stack& stack : stacks_)
    for (size_t i = stack.size(); i-- > 0;)
      stack[i]->BounceImpact(0.5f, 1 - 0.2f * static_cast<float>(i) / static_cast<float>(stack.size()),
                             false);
}

}  // namespace Rollmira
