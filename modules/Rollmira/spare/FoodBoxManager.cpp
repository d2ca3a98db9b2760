/*
 * Refills the boxes and opens the tray when the fridge is selected, and goes back to the door once
 * the tray is found closed. Between the two, a touch is offered to the boxes in turn, and the
 * first that is hit and interested takes it.
 */
#include "modules/Rollmira/spare/FoodBoxManager.h"

#include "engine/device/Screen.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/stations/StationManager.h"
#include "modules/Rollmira/tray/TrayManager.h"

using namespace engine;

namespace Rollmira {

void FoodBoxManager::Setup() {
  ToolGUI::Setup();
  foodBoxes_ = GetAllBelow<FoodBox>();
  for (const Ref<FoodBox>& box : foodBoxes_) box->isInteractable = true;
  TheGame().stationManager->onStationSelect.Add(this, &FoodBoxManager::OnStationSelect);
}

void FoodBoxManager::OnStationSelect() {
  if (!TheGame().stationManager->IsAt(StationType::Fridge)) return;
  for (const Ref<FoodBox>& box : foodBoxes_) box->Refill();
  if (!TheGame().trayManager->IsOpen()) TheGame().trayManager->Open(true, false);
}

void FoodBoxManager::OnStationUpdate() {
  ToolGUI::OnStationUpdate();
  if (!TheGame().trayManager->IsOpen()) TheGame().stationManager->Select(StationType::Door, true);
}

bool FoodBoxManager::IsTouchingBox(STTouch& touch) const {
  static constexpr float kButtonsBegin = 0.87f;  // of its width
  const bool isNarrow = Screen::Width() < 2 * Screen::Height();
  // Screens under 2:1 keep their right edge out of reach of the boxes: at 1920 by 1080, touches
  // beyond about x 1670 are refused, while at 2400 by 1080 none are.
  if (isNarrow && touch.Position.x > kButtonsBegin * static_cast<float>(Screen::Width())) return false;
  for (const Ref<FoodBox>& box : foodBoxes_) {
    if (!box->IntersectsRay(touch.ToRay()) || !box->IsInterestedInTouch()) continue;
    touch.Used = true;
    box->OnTouchStart(touch);
    return true;
  }
  return false;
}

}  // namespace Rollmira
