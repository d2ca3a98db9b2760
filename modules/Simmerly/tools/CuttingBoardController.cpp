/*
 * Scales food to the area between Min and Max and finds a place for the first piece. OnStart hooks
 * two callbacks into FoodController; the one for the position reads the width and scale that the
 * one for the scale has stored, so the scale must be computed first. While the board exists it
 * also replaces the lifting delay, and OnDestroy puts the old one back.
 */
#include "modules/Simmerly/tools/CuttingBoardController.h"

#include "engine/core/Time.h"

using namespace engine;

namespace Simmerly {

void CuttingBoardController::OnStart() {
  FoodController& foods = *FoodController::Instance();
  startTime_ = Time::Now();
  prevLifting_ = std::exchange(foods.LiftingDelay, foods.LiftingDelayCuttingBoard);
  foods.OnComputeFoodSpawnScale = {this, &CuttingBoardController::ComputeFoodSpawnScale};
  foods.OnComputeFoodSpawnPosition = {this, &CuttingBoardController::ComputeSpawnPosition};
}

void CuttingBoardController::OnDestroy() {
  Ref<FoodController> foods = FoodController::Instance();
  if (foods) foods->LiftingDelay = prevLifting_;
}

float CuttingBoardController::ComputeFoodSpawnScale(const FoodInstance& food, float& degrees) {
  Vector2 area = (Max->Position() - Min->Position()).XY(),
          size = food.RootAABB().Size() * FoodController::ToolScale();
  float height = size.y;
  foodWidth_ = size.x;
  // An angle is asked for just in the first second after the start; later the food is only scaled.
  bool isNew = Time::Now() - startTime_ < 1;
  scale_ =
      FoodInstance::ScaleFoodForSquareArea(height, foodWidth_, area.y, area.x, isNew ? &degrees : nullptr);
  return scale_;
}

// Only the first food lies at the spawner, or in the middle when it would stick out.
Vector2 CuttingBoardController::ComputeSpawnPosition(FoodGameObject& food) {
  FoodController::Instance()->OnComputeFoodSpawnPosition = nullptr;
  Vector2 at = FoodSpawnerTransform->Position().XY();
  float centre = food.Instance->Center().x * scale_ * FoodController::ToolScale(),
        half = foodWidth_ * scale_ / 2, left = Min->Position().x, right = Max->Position().x;
  // On a board from -3 to 3, food with half 1.5 and centre 0.2 at x 2 would reach 3.7, so it goes
  // to -0.2 and its middle lies at 0.
  if (left > at.x + centre - half || right < at.x + centre + half) at.x = (left + right) / 2 - centre;
  return at;
}

}  // namespace Simmerly
