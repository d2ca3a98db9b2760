/*
 * Handles the way from the counter into a tool, and the wait at the door. A tap on a tool and food
 * dropped on it both end in Select, which asks the station manager for the transition, once
 * without food and once with it. The door's clock runs only while the door is the current station;
 * it drives either the tutorial or the fridge reminders, and in both cases an open tray leads on
 * to the fridge.
 */
#include "modules/RollmiraFlat/stations/FoodPreparationStation.h"

#include <cmath>

#include "engine/core/Time.h"
#include "engine/device/Preferences.h"
#include "modules/RollmiraFlat/food/Fridge.h"
#include "modules/RollmiraFlat/game/GUIManager.h"
#include "modules/RollmiraFlat/game/Game.h"
#include "modules/RollmiraFlat/stations/StationManager.h"
#include "modules/RollmiraFlat/tray/TrayManager.h"

using namespace engine;

namespace RollmiraFlat {

// --- A tool

bool ToolGUISelectStation::IsAt(Vector2 at) const {
  Vector2 away = at - Owner().Position().XY();
  return std::abs(away.x) < size.x / 2 && std::abs(away.y) < size.y / 2;
}

Ref<Touchable> ToolGUISelectStation::TakeTouch(Vector2 at) {
  if (!IsAt(at)) return nullptr;
  jelly_.Push(4);
  Game::Play(Sound::Take);
  return this;
}

void ToolGUISelectStation::EndTouch(Vector2 at) {
  // A finger that slides off the tool before it lifts enters nothing.
  if (IsAt(at)) Select(nullptr);
}

void ToolGUISelectStation::Select(const Ref<Food>& selectionFood) {
  Game::Instance()->stationManager->TransitionTo(stationType, Owner().Position().XY(), selectionFood);
}

void ToolGUISelectStation::Tick() {
  const Ref<Food>& held = Food::Held();
  // Measured from the food's own position, not from the finger.
  bool hovered = held && IsAt(held->Owner().Position().XY());
  grown_ = Lerp(grown_, hovered ? 1.15f : 1, Share(12));
  Squash(Owner(), grown_, jelly_.Step() * 0.6f);
}

// --- The counter

void FoodPreparationStation::Fields(FieldVisitor& f) {
  Station::Fields(f);
  f("stationSelection", stationSelection);
}

void FoodPreparationStation::ReceiveFood(Food& food, Vector2 at) {
  // Done before a tool is looked for, so it also happens when the food lands beside all of them.
  // Where two tools overlap, the first in the list gets it.
  Game::Instance()->trayManager->DropFoodOnOriginalPlate(food);
  for (const Ref<ToolGUISelectStation>& tool : stationSelection)
    if (tool->IsAt(at)) return tool->Select(&food);
}

// One tool after the other makes itself noticed.
void FoodPreparationStation::Tick() {
  untilReminder_ -= Time::DeltaTime();
  if (untilReminder_ > 0) return;
  untilReminder_ = 2.5f;
  // Advances before use: with three tools the order is 1, 2, 0. The list must not be empty, as its
  // size is the divisor.
  reminded_ = (reminded_ + 1) % stationSelection.size();
  stationSelection[reminded_]->Remind();
}

// --- The door

static const char* const kTutorialCount = "rollmira_tutorial_count";

void DoorStation::Fields(FieldVisitor& f) {
  Station::Fields(f);
  f("fridge", fridge), f("tutorialShowCount", tutorialShowCount),
      f("delayToShowHomeButton", delayToShowHomeButton), f("delayToOpenFridge", delayToOpenFridge),
      f("fridgeFoodReminder", fridgeFoodReminder);
}

void DoorStation::Setup() {
  // With a limit of 3, stored counts of 0, 1 and 2 still bring the tutorial.
  isTutorialPending_ = Preferences::GetInt(kTutorialCount) < tutorialShowCount;
  Game::Instance()->guiManager->ShowHomeButton(!isTutorialPending_);
}

void DoorStation::OnStationStart() {
  timeAtStation_ = 0;
  foodReminderCount_ = 0;
}

void DoorStation::OnStationEnd() {
  Game::Instance()->guiManager->ShowHomeButton(true);
  // The exchange clears the flag, so leaving the door again before the next Setup doesn't count
  // twice.
  if (std::exchange(isTutorialPending_, false))
    Preferences::SetInt(kTutorialCount, Preferences::GetInt(kTutorialCount) + 1);
}

void DoorStation::Remind() {
  // The clock restarts after each reminder and the count stops at 2, so with 15 seconds the waits
  // are 15, 30, then 45 each time.
  if (timeAtStation_ < fridgeFoodReminder * static_cast<float>(foodReminderCount_ + 1)) return;
  foodReminderCount_ = std::min(foodReminderCount_ + 1, 2);
  timeAtStation_ = 0;
  fridge->HighlightFoods();
}

void DoorStation::Tick() {
  if (!Game::Instance()->stationManager->IsAt(type)) return;
  Ref<TrayManager> tray = Game::Instance()->trayManager;
  timeAtStation_ += Time::DeltaTime();
  if (isTutorialPending_) {
    if (timeAtStation_ > delayToShowHomeButton) Game::Instance()->guiManager->ShowHomeButton(true);
    if (timeAtStation_ > delayToOpenFridge) tray->Open();
  } else {
    Remind();
  }
  if (tray->IsOpen()) Game::Instance()->stationManager->Select(StationType::Fridge);
}

}  // namespace RollmiraFlat
