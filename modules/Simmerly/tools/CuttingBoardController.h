/*
 * Declares the board, whose two private methods serve as callbacks of FoodController.
 */
#pragma once
// Makes food fit the board when it is brought there.
#include "modules/Simmerly/food/FoodController.h"

namespace Simmerly {

class CuttingBoardController : public Toolkit::SingleBehaviour<CuttingBoardController> {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("Max", Max), f("Min", Min), f("FoodSpawnerTransform", FoodSpawnerTransform);
  }
  void OnStart() override;
  void OnDestroy() override;

 private:
  float ComputeFoodSpawnScale(const FoodInstance& food, float& degrees);
  engine::Vector2 ComputeSpawnPosition(FoodGameObject& food);
  engine::Ref<engine::SceneObject> Max, Min, FoodSpawnerTransform;
  // ComputeFoodSpawnScale fills the last two for ComputeSpawnPosition; prevLifting_ keeps the
  // delay that OnDestroy gives back.
  float prevLifting_ = 0, foodWidth_ = 0, scale_ = 1;
  double startTime_ = 0;
};

}  // namespace Simmerly
