/*
 * Times what happens while the child stands at the door. During the first few visits it holds back
 * the exit button and later opens the tray by itself; after those it makes the foods stand out now
 * and then. An open tray, whoever opened it, leads on to the fridge.
 */
#include "modules/Rollmira/stations/DoorStation.h"

#include <algorithm>

#include "modules/Rollmira/fridge/Fridge.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/gui/GUIManager.h"
#include "modules/Rollmira/stations/StationManager.h"
#include "modules/Rollmira/tray/TrayManager.h"

using namespace engine;

namespace Rollmira {

void DoorStation::Fields(FieldVisitor& f) {
  Station::Fields(f);
  f("tutorialShowCount", tutorialShowCount), f("delayToShowHomeButton", delayToShowHomeButton);
  f("delayToOpenFridge", delayToOpenFridge), f("fridgeFoodReminder", fridgeFoodReminder);
}

void DoorStation::Setup() {
  Station::Setup();
  // With the default of 3, stored counts 0, 1 and 2 still get the tutorial.
  isTutorialPending_ = isPendingToShowHomeButton_ = Game::GetTutorialCount() < tutorialShowCount;
  stationManager_->onStationSelect.Add([this] { OnStationSelect(); });
}

void DoorStation::OnStationSelect() {
  bool isHere = stationManager_->station == this;
  // While the button is pending it is left alone here, or arriving would show it at once.
  if (!isPendingToShowHomeButton_) TheGame().guiManager->SetExitToStartButtonEnabled(isHere);
  if (isHere) {
    TheGame().trayManager->Close(true, false);
    timeAtStation_ = 0;
    foodReminderCount_ = 0;
  } else if (isTutorialPending_) {
    // Selecting another station ends the tutorial, and clearing the flag makes it count only once.
    isTutorialPending_ = isPendingToShowHomeButton_ = false;
    Game::IncreaseTutorialCount();
  }
}

void DoorStation::OnStationUpdate() {
  Station::OnStationUpdate();
  timeAtStation_ += Game::deltaTime;
  TrayManager& tray = *TheGame().trayManager;
  if (isTutorialPending_) {
    if (isPendingToShowHomeButton_ && timeAtStation_ > delayToShowHomeButton) {
      isPendingToShowHomeButton_ = false;
      TheGame().guiManager->SetExitToStartButtonEnabled(true);
    }
    if (timeAtStation_ > delayToOpenFridge) tray.Open(true, false);
  } else if (timeAtStation_ > fridgeFoodReminder * static_cast<float>(foodReminderCount_ + 1)) {
    // The clock restarts at each reminder and the count stops at 2, so by default the waits are
    // 15, 30 and then 45 seconds each time.
    foodReminderCount_ = std::min(foodReminderCount_ + 1, 2);
    timeAtStation_ = 0;
    TheGame().fridge->HighlightFoods();
  }
  if (tray.IsOpen()) stationManager_->Select(StationType::Fridge, true);
}

}  // namespace Rollmira
