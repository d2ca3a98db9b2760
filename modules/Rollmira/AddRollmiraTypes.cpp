/*
 * Enters the toy's types into the engine's registry, each under a text name made of the namespace
 * and the class. AddTypes is the entry point: it adds the content info and then calls four
 * helpers, which divide the types into room, stations, food and customers. The helpers are static,
 * so other files can reach them only through AddTypes.
 */
#include "modules/Rollmira/AddRollmiraTypes.h"

#include "framework/vornaletapp/content/ContentInfo.h"
#include "modules/Rollmira/customers/CharacterManager.h"
#include "modules/Rollmira/food/Condiment.h"
#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/food/Fridge.h"
#include "modules/Rollmira/food/PlatingFoodAccessory.h"
#include "modules/Rollmira/game/CameraManager.h"
#include "modules/Rollmira/game/GUIManager.h"
#include "modules/Rollmira/game/ParticleEffectsManager.h"
#include "modules/Rollmira/game/Tappable.h"
#include "modules/Rollmira/room/Radio.h"
#include "modules/Rollmira/room/Room.h"
#include "modules/Rollmira/stations/FoodPreparationStation.h"
#include "modules/Rollmira/stations/FryingPan.h"
#include "modules/Rollmira/stations/RollingTool.h"
#include "modules/Rollmira/stations/RollingToolSheetDispenser.h"
#include "modules/Rollmira/stations/ServingStation.h"
#include "modules/Rollmira/stations/ShapePanelControls.h"
#include "modules/Rollmira/stations/SlicingTool.h"
#include "modules/Rollmira/stations/StationManager.h"
#include "modules/Rollmira/tray/TrayManager.h"

using engine::Types;

namespace Rollmira {

// Adds nothing to its base. It gives the module a type of its own, which AddTypes enters under
// this namespace's name.
class ContentInfo : public VornaletApp::AssetBundlesContentInfo {};

// Game-wide managers and the things of the room, such as the door, the clock and the radio's
// controls.
static void AddRoomTypes() {
  // The template argument picks the class and the string is the name it is entered under. The two
  // aren't linked: after a class is renamed, the entry keeps its old name until the string is
  // changed too.
  Types::Add<Game>("Rollmira.Game");
  Types::Add<CameraManager>("Rollmira.CameraManager");
  Types::Add<GUIManager>("Rollmira.GUIManager");
  Types::Add<ParticleEffectsManager>("Rollmira.ParticleEffectsManager");
  Types::Add<Tappable>("Rollmira.Tappable");
  Types::Add<BackgroundDoor>("Rollmira.BackgroundDoor");
  Types::Add<MagicBackgroundWall>("Rollmira.MagicBackgroundWall");
  Types::Add<SinRotateObject>("Rollmira.SinRotateObject");
  Types::Add<Clock>("Rollmira.Clock");
  Types::Add<Daruma>("Rollmira.Daruma");
  Types::Add<WindTrail>("Rollmira.WindTrail");
  Types::Add<RadioGUI>("Rollmira.RadioGUI");
}

// The stations along with their tools and moving parts. Parts such as the hose, the nozzle and the
// extruder have entries of their own beside the machine, so a new part needs a line here even if
// its station is already listed.
static void AddStationTypes() {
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

// Food, where it is kept and what is put on it. The tray's manager, plate and trash can are
// entered here too, though their header lies in the tray folder.
static void AddFoodTypes() {
  Types::Add<FoodManager>("Rollmira.FoodManager");
  Types::Add<FoodBlueprint>("Rollmira.FoodBlueprint");
  Types::Add<Food>("Rollmira.Food");
  Types::Add<FoodBox>("Rollmira.FoodBox");
  Types::Add<Fridge>("Rollmira.Fridge");
  Types::Add<PlatingFoodAccessory>("Rollmira.PlatingFoodAccessory");
  Types::Add<PlatingFoodAccessoryBox>("Rollmira.PlatingFoodAccessoryBox");
  Types::Add<Condiment>("Rollmira.Condiment");
  Types::Add<TrayManager>("Rollmira.TrayManager");
  Types::Add<TrayPlate>("Rollmira.TrayPlate");
  Types::Add<TrayTrashCan>("Rollmira.TrayTrashCan");
}

// The customers, their faces and tastes, and the manager that looks after them.
static void AddCustomerTypes() {
  Types::Add<CharacterTastePreference>("Rollmira.CharacterTastePreference");
  Types::Add<Face>("Rollmira.Face");
  Types::Add<Character>("Rollmira.Character");
  Types::Add<CharacterManager>("Rollmira.CharacterManager");
  Types::Add<Peeker>("Rollmira.Peeker");
}

// No step here reads back what another has entered, so a new group can be added at any place in
// the list. A helper that isn't called from here leaves its types out.
void AddTypes() {
  Types::Add<ContentInfo>("Rollmira.ContentInfo");
  AddRoomTypes();
  AddStationTypes();
  AddFoodTypes();
  AddCustomerTypes();
}

}  // namespace Rollmira
