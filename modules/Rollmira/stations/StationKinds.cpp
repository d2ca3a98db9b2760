/*
 * Gives three kinds of station their own behaviour on top of the common one. The counter watches
 * dragged food, tells the door beneath it about hovering, and hands the food over when the finger
 * lets go; a selected door leads to a zoom through the manager. The stove ties its pan to the
 * station's start and way out, and the serving place keeps the customer button in step with who is
 * there. The counter and the serving place also listen to the manager's selection event, which
 * comes after the new and previous station are set.
 */
#include "modules/Rollmira/stations/StationKinds.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "modules/Rollmira/customers/CharacterManager.h"
#include "modules/Rollmira/food/Food.h"
#include "modules/Rollmira/fridge/Fridge.h"
#include "modules/Rollmira/frying/FryingPan.h"
#include "modules/Rollmira/frying/FryingPanFireKnob.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/gui/GUIManager.h"
#include "modules/Rollmira/plating/PlatingTool.h"
#include "modules/Rollmira/room/Radio.h"
#include "modules/Rollmira/room/Room.h"
#include "modules/Rollmira/serving/PlateStack.h"
#include "modules/Rollmira/stations/StationManager.h"
#include "modules/Rollmira/tools/ToolGUI.h"
#include "modules/Rollmira/tray/Condiment.h"
#include "modules/Rollmira/tray/TrayManager.h"

using namespace engine;

namespace Rollmira {

// --- The counter

void FoodPreparationStation::Fields(FieldVisitor& f) {
  Station::Fields(f);
  f("toolMaterial", toolMaterial), f("fridgeWheelMaterial", fridgeWheelMaterial);
}

void FoodPreparationStation::Setup() {
  Station::Setup();
  // Doors that are inactive now are found too, as the list is built just once.
  stationSelection_ = GetAllBelow<ToolGUISelectStation>(Inactive::kInclude);
  stationManager_->onStationSelect.Add([this] { OnStationSelect(); });
}

// The tray closes when the child comes along the counter.
void FoodPreparationStation::OnStationSelect() {
  const Ref<Station>& before = stationManager_->prevStation;
  bool comesAlong =
      stationManager_->station == this && before && before->setupType == StationSetupType::MainStation;
  // Waits 0.15 seconds before the closing; -1 stands for nothing pending.
  checkTrayCloseTimer_ = comesAlong && TheGame().trayManager->IsOpen() ? 0.15f : -1;
}

// What can be touched gleams now and then.
void FoodPreparationStation::Shine(float time) {
  shineTime_ = time;
  for (const Ref<Material>& material : {toolMaterial, fridgeWheelMaterial})
    if (material) material->SetFloat("_CustomTime", time);
}

void FoodPreparationStation::Tick() {
  constexpr float kShineEvery = 4;
  // Wraps round at 4 seconds: 3.99 plus 0.02 goes on at 0.01.
  Shine(std::fmod(shineTime_ + Time::DeltaTime(), kShineEvery));
  if (checkTrayCloseTimer_ < 0) return;
  checkTrayCloseTimer_ -= Game::deltaTime;
  if (!TheGame().trayManager->IsOpen())
    checkTrayCloseTimer_ = -1;
  else if (checkTrayCloseTimer_ < 0)
    TheGame().trayManager->Close(true, false);
}

void FoodPreparationStation::OnStationStart() {
  Station::OnStationStart();
  // A running wait is cut to zero so that the next tick closes the tray, while -1 stays off.
  checkTrayCloseTimer_ = std::min(checkTrayCloseTimer_, 0.f);
  if (selectedStation_) selectedStation_->Remind();
  // Cleared so that a door reminds once per return, not at each start.
  selectedStation_ = nullptr;
}

void FoodPreparationStation::OnStationUpdate() {
  Station::OnStationUpdate();
  Ref<FoodDragger> dragger = TheGame().foodDraggerController->GetLastInteractedFoodDragger();
  if (dragger && !dragger->IsAvailable() && dragger->GetTouch()) {
    // Kept from tick to tick, since the drop is handled only once the dragger no longer reports
    // them.
    hoveringTouch_ = dragger->GetTouch();
    hoveringFood_ = dragger->GetFoodInstance();
    Ray ray = hoveringTouch_->ToRay();
    auto found = std::find_if(stationSelection_.begin(), stationSelection_.end(), [&](const Door& door) {
      float distance = 0;
      return door->touchCollider->GetBounds().Raycast(ray, distance);
    });
    Door next = found == stationSelection_.end() ? Door() : *found;
    // The old door hears of the end before the next hears of its start.
    if (hoveredStation_ && hoveredStation_ != next) hoveredStation_->OnHoverEnd();
    if (next && hoveredStation_ != next) next->OnHoverStart();
    hoveredStation_ = next;
    return;
  }
  // Only a finger that really lifted drops the food; while all touches are being released by
  // force, nothing is selected.
  if (hoveredStation_ && hoveringTouch_ && hoveringTouch_->Ended() && hoveringFood_ &&
      !Toolkit::RoradeVoriz::Instance()->IsReleasingTouches())
    hoveredStation_->OnHoverSelect(hoveringFood_);
  hoveredStation_ = nullptr;
  hoveringTouch_ = nullptr;
  hoveringFood_ = nullptr;
}

void FoodPreparationStation::OnStationEnd() {
  Station::OnStationEnd();
  hoveredStation_ = nullptr;
  hoveringTouch_ = nullptr;
  hoveringFood_ = nullptr;
}

void FoodPreparationStation::SelectStation(ToolGUISelectStation& door) {
  // Remembered for OnStationStart, which reminds the door when the child is back.
  selectedStation_ = &door;
  foodSpawnTransform = door.foodSpawnTransform;
  stationManager_->TransitionTo(door.stationType, door.zoomTargetPivot, true);
}

// Null when no door leads to that station.
Ref<ToolGUISelectStation> FoodPreparationStation::StationTypeToSelectStationTool(
    StationType stationType) const {
  auto found = std::find_if(stationSelection_.begin(), stationSelection_.end(),
                            [=](const Door& door) { return door->stationType == stationType; });
  return found == stationSelection_.end() ? Door() : *found;
}

// --- The stove

void FryingStation::Fields(FieldVisitor& f) {
  Station::Fields(f);
  f("fryingPan", fryingPan);
}

void FryingStation::OnStationStart() {
  Station::OnStationStart();
  fryingPan->TurnOn();
}

// Called as zooming out begins, so the pan is off before the screen is covered.
void FryingStation::OnStationTransitionOut() { fryingPan->TurnOff(); }
void FryingStation::OnFoodRemovedFromScene(SceneFood& food) { fryingPan->OnFoodImpactOnFloor(food, 0.5f); }

void FryingStation::OnFinnishFoodLerp(SceneFood& food) {
  fryingPan->OnFoodImpactOnFloor(food, 1);
  if (const Ref<Food>& body = food.foodInstance->foodGameObject)
    fryingPan->audioController->AddFoodImpact(*body);
}

void FryingStation::OnCondimentParticleEnter(Condiment& condiment, const Vector3& position) {
  fryingPan->OnCondimentParticleEnter(condiment, position);
}

// --- The customer's place

void ServingStation::Fields(FieldVisitor& f) {
  Station::Fields(f);
  f("plateStack", plateStack);
}

void ServingStation::Setup() {
  Station::Setup();
  stationManager_->onStationSelect.Add(this, &ServingStation::OnStationSelect);
}

void ServingStation::OnStationSelect() {
  bool isHere = stationManager_->station == this;
  ShowCharacterButton(isHere && TheGame().characterManager->IsAtServing(), !isHere);
}

void ServingStation::OnStationUpdate() {
  Station::OnStationUpdate();
  ShowCharacterButton(TheGame().characterManager->IsAtServing(), false);
}

void ServingStation::ShowCharacterButton(bool active, bool overrideRemoveByPress) {
  // Repeated calls from the updates end here, except hiding with the override, which is passed on
  // even when the button is already hidden.
  if (active == showCharacterChangeButton_ && (active || !overrideRemoveByPress)) return;
  showCharacterChangeButton_ = active;
  TheGame().guiManager->SetChangeCustomerButtonEnabled(active, overrideRemoveByPress);
}

}  // namespace Rollmira
