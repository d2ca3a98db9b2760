/*
 * Ties the plating station to the tool, the tray and the photo button. Init fills the pool of
 * selection rings from which the tool later picks, and Setup subscribes to station changes.
 * Starting the station may open the tray, and ending it makes the tool drop its hold on dragged
 * food. ClampPos bounds where dragged food may go.
 */
#include "modules/Rollmira/plating/PlatingStation.h"

#include <algorithm>

#include "engine/scene/World.h"
#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Utils.h"
#include "modules/Rollmira/gui/GUIManager.h"
#include "modules/Rollmira/gui/SelectionGUI.h"
#include "modules/Rollmira/plating/PlateSwitching.h"
#include "modules/Rollmira/plating/PlatingTool.h"
#include "modules/Rollmira/plating/SpinningPlate.h"
#include "modules/Rollmira/room/Room.h"
#include "modules/Rollmira/stations/StationManager.h"
#include "modules/Rollmira/stickers/StickerManager.h"
#include "modules/Rollmira/tools/ToolManager.h"
#include "modules/Rollmira/tray/TrayManager.h"

using namespace engine;

namespace Rollmira {

void PlatingStation::Fields(FieldVisitor& f) {
  Station::Fields(f);
  f("mainFoodGrid", mainFoodGrid), f("spinningPlate", spinningPlate), f("plateSwitching", plateSwitching);
  f("accessoryManager", accessoryManager), f("minHeight", minHeight), f("maxHeight", maxHeight);
  f("rotationGui", rotationGui), f("lineGuiMaterial", lineGuiMaterial), f("lineUvSpeed", lineUvSpeed);
  f("selectionGuiPrefab", selectionGuiPrefab);
}

void PlatingStation::Init() {
  constexpr int kRings = 10;
  Station::Init();
  // The rings are made once and reused, as children of the station.
  for (int i = 0; i < kRings; ++i)
    selectionGuiPool.push_back(Instantiate(&*selectionGuiPrefab, &Owner())->Get<SelectionGUI>());
}

void PlatingStation::Setup() {
  Station::Setup();
  stationManager_->onStationSelect.Add(this, &PlatingStation::OnStationSelect);
}

// Photos are taken here and of the customer.
void PlatingStation::OnStationSelect() {
  GUIManager& gui = *TheGame().guiManager;
  bool hasPhotos = stationManager_->IsAt(StationType::Serving) || stationManager_->IsAt(type);
  // Set on a change only, so going between the two photo stations leaves the button alone.
  if (gui.IsPhotoButtonEnabled() != hasPhotos) gui.SetPhotoButtonEnabled(hasPhotos, 1);
}

void PlatingStation::OnStationStart() {
  Station::OnStationStart();
  const PlatingTool& tool = *TheGame().toolManager->Get<PlatingTool>(ToolType::Plating);
  TrayManager& tray = *TheGame().trayManager;
  // With no food here yet the player needs the tray to begin, unless it is already open.
  if (tool.platingFoodsInStation.empty() && !tray.IsOpen()) tray.Open(true, false);
}

void PlatingStation::OnStationEnd() {
  // Runs before the base class ends the station, and not at all for one that never started.
  if (IsStarted()) TheGame().toolManager->Get<PlatingTool>(ToolType::Plating)->ReleaseDragging();
  Station::OnStationEnd();
}

bool PlatingStation::CanAddFoodToPlate() const {
  return TheGame().toolManager->Get<PlatingTool>(ToolType::Plating)->CanAddFoodToPlate();
}

Vector3 PlatingStation::ClampPos(const Vector3& position) const {
  Vector3 middle = mainFoodGrid->gridTransform->Position(), way = position - middle;
  // Limits the level distance from the grid's middle to 1. A way of (3, 4) has length 5, so reach
  // is 0.2 and it becomes (0.6, 0.8). The floor of 0.01 avoids a division by zero in the middle.
  float reach = std::min(1.f, 1 / std::max(Vector2(way.x, way.z).Length(), 0.01f));
  return middle + Vector3(way.x * reach, Clamp(way.y, minHeight, maxHeight), way.z * reach);
}

}  // namespace Rollmira
