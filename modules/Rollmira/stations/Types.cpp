#include "engine/core/Type.h"
#include "modules/Rollmira/stations/FoodPreparationStation.h"
#include "modules/Rollmira/stations/FryingPan.h"
#include "modules/Rollmira/stations/PlatingStation.h"
#include "modules/Rollmira/stations/RollingArea.h"
#include "modules/Rollmira/stations/RollingTool.h"
#include "modules/Rollmira/stations/RollingToolSheetDispenser.h"
#include "modules/Rollmira/stations/ServingStation.h"
#include "modules/Rollmira/stations/ShapeMachine.h"
#include "modules/Rollmira/stations/ShapePanelControls.h"
#include "modules/Rollmira/stations/SlicingTool.h"
#include "modules/Rollmira/stations/Station.h"
#include "modules/Rollmira/stations/StationManager.h"

using engine::Types;

namespace Rollmira {

TYPES {
  Types::Add<StationManager>("Rollmira.StationManager");
  Types::Add<Station>("Rollmira.Station");
  Types::Add<DoorStation>("Rollmira.DoorStation");
  Types::Add<FoodPreparationStation>("Rollmira.FoodPreparationStation");
  Types::Add<ToolGUISelectStation>("Rollmira.ToolGUISelectStation");
  Types::Add<CuttingStation>("Rollmira.CuttingStation");
  Types::Add<SlicingTool>("Rollmira.SlicingTool");
  Types::Add<FryingPan>("Rollmira.FryingPan");
  Types::Add<FryingPanFireKnob>("Rollmira.FryingPanFireKnob");
  Types::Add<RollLayerBlueprint>("Rollmira.RollLayerBlueprint");
  Types::Add<RollingArea>("Rollmira.RollingArea");
  Types::Add<RollingTool>("Rollmira.RollingTool");
  Types::Add<RollingToolSheetDispenser>("Rollmira.RollingToolSheetDispenser");
  Types::Add<ShapeMachineHose>("Rollmira.ShapeMachineHose");
  Types::Add<ShapeMachine>("Rollmira.ShapeMachine");
  Types::Add<ShapeMachineNozzle>("Rollmira.ShapeMachineNozzle");
  Types::Add<ShapeMachineExtruder>("Rollmira.ShapeMachineExtruder");
  Types::Add<ShapePanelControlLever>("Rollmira.ShapePanelControlLever");
  Types::Add<ShapePanelControlButton>("Rollmira.ShapePanelControlButton");
  Types::Add<ShapePanelShapeSelector>("Rollmira.ShapePanelShapeSelector");
  Types::Add<PlatingStation>("Rollmira.PlatingStation");
  Types::Add<PlateSwitching>("Rollmira.PlateSwitching");
  Types::Add<ServingStation>("Rollmira.ServingStation");
  Types::Add<PlateStack>("Rollmira.PlateStack");
}

}  // namespace Rollmira
