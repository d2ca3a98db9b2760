/*
 * Passes the station's events on to the shaper tool and its machine, keeping no state of its own.
 */
#include "modules/Rollmira/shaping/ShapingStation.h"

#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/shaping/Extruder.h"
#include "modules/Rollmira/shaping/ShapeMachine.h"
#include "modules/Rollmira/shaping/ShaperTool.h"
#include "modules/Rollmira/tools/ToolManager.h"

using namespace engine;

namespace Rollmira {

// Looked up anew at each call. The result is used at once, so the tool manager must already have
// the shaper tool.
static ShaperTool& Shaper() { return *TheGame().toolManager->Get<ShaperTool>(ToolType::ShaperTool); }

void ShapingStation::OnMoveSceneFoodToTray() { Shaper().ReleaseSuctionedFood(); }
void ShapingStation::OnFoodCreate(Food&) { Shaper().shapeMachine->CheckPiecesToReturnToTray(); }

bool ShapingStation::InterceptTouch(const STTouch& touch) {
  return Shaper().shapeMachineExtruder->ButtonsIntersectsRay(touch.ToRay());
}

// An empty reference means the machine doesn't hold this food.
Ref<FoodInstance> ShapingStation::TryGettingDraggedFood(FoodInstance& food) {
  ShapeMachine& machine = *Shaper().shapeMachine;
  return machine.HasFood(food) ? machine.ReleaseSuctionedFood(false) : Ref<FoodInstance>();
}

}  // namespace Rollmira
