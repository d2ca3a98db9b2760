/*
 * Passes the station's events on to the roll tool and its area, and moves the physics plane to the
 * height that the area asks for.
 */
#include "modules/Rollmira/rolling/RollingStation.h"

#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/rolling/RollingTool.h"
#include "modules/Rollmira/sounds/FoodAudioController.h"
#include "modules/Rollmira/tools/ToolManager.h"

using namespace engine;

namespace Rollmira {

RollingTool& RollingStation::Roller() { return *TheGame().toolManager->Get<RollingTool>(ToolType::RollTool); }

void RollingStation::Setup() {
  Station::Setup();
  physicsPivotOrigPos_ = physicsPlaneTransform->LocalPosition();
}

void RollingStation::OnStationStart() {
  Station::OnStationStart();
  Roller().RollingToolStationStart();
}

void RollingStation::OnStationUpdate() {
  Station::OnStationUpdate();
  Roller().GetRollingArea().OnStationUpdate();
}

// Called on each station update, so an unchanged height returns before the physics is configured
// again. The offset is from the place kept in Setup, so heights don't add up.
void RollingStation::UpdatePhysicsPlaneHeight(float height) {
  if (height == height_) return;
  height_ = height;
  Vector3 forward = physicsPlaneTransform->LocalRotation() * Vector3(0, 0, 1);
  physicsPlaneTransform->SetLocalPosition(physicsPivotOrigPos_ + forward * height);
  TheGame().foodManager->SetPhysicsConfiguration(*this);
}

void RollingStation::OnMoveSceneFoodToTray() { Roller().TriggerRollback(true); }

void RollingStation::OnFoodRemovedFromScene(SceneFood&) {
  // The roll tool clears the flag while it destroys the food it has baked in, which is no reason
  // to unroll.
  if (checkFoodRemoved_) Roller().TriggerRollback(true);
}

void RollingStation::OnFoodCreate(Food& food) { Roller().FoodAddedToTheScene(food); }

// What a finger still holds hasn't landed.
void RollingStation::OnFinnishFoodLerp(SceneFood& food) {
  if (!food.dragger) TheGame().foodAudioController->PlayCollisionEffect(*food.foodInstance, 1);
}

}  // namespace Rollmira
