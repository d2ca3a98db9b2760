/*
 * Registers the classes of the stations, their tools and their controls under text names, so that
 * a class can be referred to by a string. The list holds no logic of its own; what a class exposes
 * under its name is up to its Fields method.
 */
#include "engine/core/Type.h"
#include "modules/RollmiraFlat/stations/FoodPreparationStation.h"
#include "modules/RollmiraFlat/stations/FryingPan.h"
#include "modules/RollmiraFlat/stations/PlatingStation.h"
#include "modules/RollmiraFlat/stations/RollingArea.h"
#include "modules/RollmiraFlat/stations/RollingTool.h"
#include "modules/RollmiraFlat/stations/RollingToolSheetDispenser.h"
#include "modules/RollmiraFlat/stations/ServingStation.h"
#include "modules/RollmiraFlat/stations/ShapeMachine.h"
#include "modules/RollmiraFlat/stations/ShapePanelControls.h"
#include "modules/RollmiraFlat/stations/SlicingTool.h"
#include "modules/RollmiraFlat/stations/Station.h"
#include "modules/RollmiraFlat/stations/StationManager.h"

using engine::Types;

namespace RollmiraFlat {

// Each name is the namespace, a dot and the class name, written out by hand. Renaming a class
// therefore leaves its registered name as it was, and whatever uses the string depends on that
// text. A derived class has its own entry beside its base, as CuttingStation has beside Station,
// because Add is told one exact class. A new class from these headers that is to be known by name
// needs a line here as well.
TYPES {
  Types::Add<StationManager>("RollmiraFlat.StationManager");
  Types::Add<Station>("RollmiraFlat.Station");
  Types::Add<DoorStation>("RollmiraFlat.DoorStation");
  Types::Add<FoodPreparationStation>("RollmiraFlat.FoodPreparationStation");
  Types::Add<ToolGUISelectStation>("RollmiraFlat.ToolGUISelectStation");
  Types::Add<CuttingStation>("RollmiraFlat.CuttingStation");
  Types::Add<SlicingTool>("RollmiraFlat.SlicingTool");
  Types::Add<FryingPan>("RollmiraFlat.FryingPan");
  Types::Add<FryingPanFireKnob>("RollmiraFlat.FryingPanFireKnob");
  Types::Add<RollLayerBlueprint>("RollmiraFlat.RollLayerBlueprint");
  Types::Add<RollingArea>("RollmiraFlat.RollingArea");
  Types::Add<RollingTool>("RollmiraFlat.RollingTool");
  Types::Add<RollingToolSheetDispenser>("RollmiraFlat.RollingToolSheetDispenser");
  Types::Add<ShapeMachineHose>("RollmiraFlat.ShapeMachineHose");
  Types::Add<ShapeMachine>("RollmiraFlat.ShapeMachine");
  Types::Add<ShapeMachineNozzle>("RollmiraFlat.ShapeMachineNozzle");
  Types::Add<ShapeMachineExtruder>("RollmiraFlat.ShapeMachineExtruder");
  Types::Add<ShapePanelControlLever>("RollmiraFlat.ShapePanelControlLever");
  Types::Add<ShapePanelControlButton>("RollmiraFlat.ShapePanelControlButton");
  Types::Add<ShapePanelShapeSelector>("RollmiraFlat.ShapePanelShapeSelector");
  Types::Add<PlatingStation>("RollmiraFlat.PlatingStation");
  Types::Add<PlateSwitching>("RollmiraFlat.PlateSwitching");
  Types::Add<ServingStation>("RollmiraFlat.ServingStation");
  Types::Add<PlateStack>("RollmiraFlat.PlateStack");
}

}  // namespace RollmiraFlat
