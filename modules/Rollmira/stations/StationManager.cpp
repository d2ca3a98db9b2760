/*
 * Decides which station is current and leads from one to another in two ways. Along the main group
 * Select moves only the dragging target, and the sliding component later calls back here to end,
 * start and update the station. For a sub station TransitionTo zooms and covers the screen, Tick
 * waits for the fade, and FinishTransition makes the actual selection. One touch at a time is
 * followed, shared between the tools and the sliding. Stations are not started, updated or touched
 * before LateSetup has marked the restaurant as entered, nor once it is being left.
 */
#include "modules/Rollmira/stations/StationManager.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/device/Screen.h"
#include "engine/scene/World.h"
#include "modules/Rollmira/cameras/CameraManager.h"
#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Hubs.h"
#include "modules/Rollmira/game/Utils.h"
#include "modules/Rollmira/gui/GUIManager.h"
#include "modules/Rollmira/plating/PlatingStation.h"
#include "modules/Rollmira/plating/PlatingTool.h"
#include "modules/Rollmira/room/Goldfish.h"
#include "modules/Rollmira/room/Room.h"
#include "modules/Rollmira/sounds/AudioHub.h"
#include "modules/Rollmira/stations/StationKinds.h"
#include "modules/Rollmira/tools/ToolManager.h"
#include "modules/Rollmira/touch/TouchPriority.h"
#include "modules/Rollmira/tray/TrayManager.h"
#include "toolkit/effects/ShadowManager.h"
#include "toolkit/screen/FadeQuad.h"
#include "toolkit/sound/AudioManager.h"
#include "toolkit/sound/MusicPlayer.h"

using namespace engine;
using Toolkit::FadeQuad;
using Toolkit::RoradeVoriz;
using Toolkit::STTouch;
using Toolkit::STTouchState;

namespace Rollmira {

void StationManager::Fields(FieldVisitor& f) {
  f("startingStation", startingStation), f("stations", stations), f("stationGroups", stationGroups);
  f("slidingPivotTransform", stationDragging.slidingPivotTransform);
}

// --- Setting up

void StationManager::SetStationSetup() {
  if (stations.empty()) stations = World::FindAll<Station>(Inactive::kInclude);
  std::vector<Ref<Station>> mains, subs;
  // Anything that is not a sub station counts as a main one, setup type None included.
  for (const Ref<Station>& one : stations)
    (one->setupType == StationSetupType::SubStation ? subs : mains).push_back(one);
  stationGroups.resize(std::max<size_t>(stationGroups.size(), 2));
  stationGroups[0].SetStations(mains);
  stationGroups[1].SetStations(subs);
  stations = mains;
}

void StationManager::Init() {
  InitSubComponent(stationDragging);
  // The index counts within the group, because SelectStationWithDeltaIndex looks it up in the
  // current group's list.
  for (StationGroup& group : stationGroups)
    for (size_t i = 0; i < group.stations.size(); ++i) group.stations[i]->arrayIndex = static_cast<int>(i);
}

void StationManager::Setup() {
  RoradeVoriz::Instance()->AddTouchDelegate({this, &StationManager::OnTouch}, STTouchPriority::STATION);
}

void StationManager::LateSetup() {
  Select(startingStation, false);
  for (const StationLimitsHub::StationLimit& limit : TheGame().limitsHub->stationLimits)
    if (Ref<Station> limited = GetStation(limit.station)) {
      limited->sceneFoodAreaLimit = limit.maxSceneFoodAreaCoverage;
      limited->sceneFoodCountLimit = limit.maxSceneFoodCount;
    }
  if (stations.empty()) return SetEnabled(false);
  // From here on the station may start, now that it is selected and has its limits.
  enteredRestaurant_ = true;
  OnStationStart();
}

// --- Who is where

Ref<Station> StationManager::GetStation(StationType type) const {
  for (const StationGroup& group : stationGroups)
    for (const Ref<Station>& one : group.stations)
      if (one->type == type) return one;
  return nullptr;
}

// The pointer leads into stationGroups and is kept in stationGroup_, so that vector must not be
// resized after a selection.
StationGroup* StationManager::StationTypeToStationGroup(StationType type) {
  for (StationGroup& group : stationGroups)
    if (type != StationType::None && group.Has(type)) return &group;
  return nullptr;
}

Vector3 StationManager::GetInteractionOffset() const {
  return station && std::abs(station->gravity.y) > 0.5f ? Vector3(0, 1, 0) : Vector3();
}

// --- From one to another

void StationManager::Select(StationType type, bool animateTransition) {
  // Ignored during a transition, so FinishTransition clears the flag before it calls this.
  if (isTransitioning_ || isStationLocked_) return;
  Ref<Station> next = GetStation(type);
  if (!next) return;
  RoradeVoriz::Instance()->ReleaseAll(true);
  // The current station may be selected again; it is not announced, but the dragging target
  // returns to it.
  bool changed = station != next;
  if (station && changed) {
    station->OnStationEnd();
    prevStation = station;
  }
  StationGroup *before = stationGroup_, *group = StationTypeToStationGroup(type);
  for (StationGroup& one : stationGroups)
    if (&one != group) one.SetEnabled(false, type);
  group->SetEnabled(true, type);
  stations = group->stations;
  if (!group->showBackButton)
    TheGame().magicBackgroundWall->ExtendWall(type == StationType::FoodPreparation,
                                              !(before && before->showBackButton));
  station = next;
  stationGroup_ = group;
  TheGame().trayManager->ShowTrayButton(station->showTrayButton);
  TheGame().guiManager->SetBackButtonEnabled(group->showBackButton);
  TheGame().guiManager->SetNavigationBarEnabled(group->navigationBarEnabled);
  // A group with a back button is left by zooming out, so sliding is off there.
  isDraggingEnabled_ = !group->showBackButton;
  stationDragging.SetDraggingTargetFromStation(*station, animateTransition);
  // Listeners compare station with prevStation, so both are set by now.
  if (changed) onStationSelect();
  TheGame().foodManager->SetPhysicsConfiguration(*station);
}

void StationManager::SelectStationWithDeltaIndex(int deltaIndex) {
  if (stations.empty() || !station) return;
  stationDragging.speedFactor = 1;
  // With the door at index 0, a step of 1 therefore leads to index 2.
  if (station->type == StationType::Door && deltaIndex == 1) deltaIndex = 2;  // past the fridge
  // The ends hold: in a group of five, index 4 plus 1 stays 4 and selects the same station again.
  int index = Clamp(station->arrayIndex + deltaIndex, 0, static_cast<int>(stations.size()) - 1);
  Select(stations[static_cast<size_t>(index)]->type, true);
}

bool StationManager::IsScreenPositionOverBorder(Vector2 screenPosition) {
  float share = screenPosition.x / static_cast<float>(Screen::Width());
  // On a screen 1000 pixels wide this is left of 50 or right of 950.
  return share < 0.05f || share > 0.95f;
}

void StationManager::SelectStationFromHoveringTouch(const STTouch& touch) {
  // A finger resting at the edge moves on at most every 0.2 seconds; the starting value of -1 lets
  // the first change through at once.
  if (Game::time - lastChangeDueToHovering_ < 0.2f) return;
  lastChangeDueToHovering_ = Game::time;
  SelectStationWithDeltaIndex(touch.Position.x < static_cast<float>(Screen::Width()) / 2 ? -1 : 1);
}

// Only prepares and covers the screen; the station stays the current one until FinishTransition.
// Needs a current station, and zooming in needs a target too.
void StationManager::TransitionTo(StationType type, const Place& targetTransform, bool zoomIn) {
  if (isTransitioning_ || !GetStation(type)) return;
  isTransitioning_ = true;
  isZoomingIn_ = zoomIn;
  transitionStation_ = type;
  const RestaurantGeneral& sounds = TheGame().restaurantAudioHub->general;
  Vector3 offset(0, station->gravity.y != 0 ? 0 : -0.5f, 0.5f);
  if (zoomIn) {
    station->OnStationTransitionIn();
    Toolkit::AudioManager::PlayEffect(sounds.cameraTransitionIn);
    transitionPivot_ = targetTransform;
    offset = targetTransform->Position() - TheGame().cameraManager->mainCamera->Owner().Position();
  } else {
    station->OnStationTransitionOut();
    Toolkit::AudioManager::PlayEffect(sounds.cameraTransitionOut);
    // Without a target, the pivot stored by an earlier zoom is kept and used for the way out.
    if (targetTransform) transitionPivot_ = targetTransform;
  }
  FadeQuad::Instance()->FadeOutColor(TheGame().transitionsHub->GetStationColor(type));
  TheGame().cameraManager->ZoomTo(offset, zoomIn, true);
  onStationTransition();
  RoradeVoriz::Instance()->Deactivate();
}

void StationManager::Tick() {
  // On leaving the restaurant the colour stays, as the fade in is not begun.
  if (!exitRestaurant_ && isTransitioning_ && !FadeQuad::Instance()->IsFading()) FinishTransition();
}

// The screen is covered.
void StationManager::FinishTransition() {
  isTransitioning_ = false;
  FadeQuad::Instance()->FadeInColor(FadeQuad::Instance()->GetCurrentColor());
  Toolkit::ShadowManager::FinishFreeingAnimations();
  Select(transitionStation_, false);
  const FoodManager& foods = *TheGame().foodManager;
  if (station->setupType == StationSetupType::SubStation && !foods.sceneFoods.empty())
    TheGame().trayManager->Close(false, false);
  Vector3 offset(0, station->gravity.y != 0 ? 0 : -0.3f, 0.5f);
  if (!isZoomingIn_ && transitionPivot_) {
    offset = transitionPivot_->Position() - TheGame().cameraManager->mainCamera->Owner().Position();
    // An offset 2 long keeps its direction and becomes 0.8 long.
    if (offset.Length() > 0.8f) offset = offset.Normalized() * 0.8f;
  }
  TheGame().cameraManager->ZoomFrom(offset, isZoomingIn_, false);
  transitionStation_ = StationType::None;
  RoradeVoriz::Instance()->Reactivate();
}

void StationManager::TransitionToPreviousStation() {
  if (isTransitioning_ || !station) return;
  StationType back = prevStation ? prevStation->type : StationType::None;
  Place pivot;
  // Without a sub station to leave or one to go back to, the way leads to the counter, through the
  // door that belongs to the current station.
  if (back == StationType::None || station->setupType != StationSetupType::SubStation) {
    back = StationType::FoodPreparation;
    if (Ref<FoodPreparationStation> counter = GetStation<FoodPreparationStation>(back))
      if (Ref<ToolGUISelectStation> door = counter->StationTypeToSelectStationTool(station->type))
        pivot = door->zoomTargetPivot;
  }
  RoradeVoriz::Instance()->ReleaseAll(true);
  TransitionTo(back, pivot, false);
  // The old station is still current here, so its food is moved to the tray before the selection
  // changes.
  FoodManager& foods = *TheGame().foodManager;
  if (foods.sceneFoods.empty()) return;
  TheGame().toolManager->SelectTool(ToolType::None);
  TheGame().trayManager->Open(true, false);
  foods.MoveFoodToTray();
  TheGame().trayManager->FocusMostLeftUsedPlate();
}

void StationManager::ExitRestaurant() {
  if (exitRestaurant_) return;
  // Not taken back: from here on starts, updates, touches and the end of a transition are held
  // off.
  exitRestaurant_ = true;
  TheGame().toolManager->SelectTool(ToolType::None);
  FadeQuad::Instance()->FadeOutColor(TheGame().transitionsHub->toTitlefromRestaurantColor);
  if (Ref<Toolkit::MusicPlayer> music = Toolkit::MusicPlayer::Instance()) music->FadeOutAndStopCurrentSong(1);
  RoradeVoriz::Instance()->Deactivate();
  if (station) station->OnStationEnd();
}

// --- What a station goes through

void StationManager::OnStationStart() {
  // LateSetup and the end of a slide may both ask; the second is dropped because the station is
  // started.
  if (!enteredRestaurant_ || !station || station->IsStarted() || exitRestaurant_) return;
  station->OnStationStart();
  if (station->setupType == StationSetupType::SubStation && TheGame().foodManager->sceneFoods.empty())
    TheGame().trayManager->Open(false, false);
}

void StationManager::OnStationUpdate() {
  if (!enteredRestaurant_ || !station || exitRestaurant_ || isTransitioning_) return;
  // Makes up for a start that was missed, as when the new target lay so near that no movement
  // began.
  if (!station->IsStarted()) OnStationStart();
  station->OnStationUpdate();
}

void StationManager::OnStationEnd() {
  if (station) station->OnStationEnd();
}

// --- Fingers

void StationManager::OnTouch(const Toolkit::TouchList& touches) {
  if (exitRestaurant_ || !enteredRestaurant_ || !station) return;
  if (touch_)
    FollowTouch();
  else
    TakeTouch(touches);
}

void StationManager::FollowTouch() {
  STTouch& touch = *touch_;
  if (touch.Ended()) {
    touch_ = nullptr;
    station->ReleaseToolFromTouchRay(touch.ToRay(), touch);
    return stationDragging.OnTouchEnd(touch);
  }
  if (waitsToPassTouch_) {
    ToolManager& tools = *TheGame().toolManager;
    // The tools are offered the touch just once, at the first call after the press.
    waitsToPassTouch_ = false;
    if (!stationDragging.IsDragging() && tools.IsInterestedInReceivingTouchFromStation(touch)) {
      touch_ = nullptr;
      stationDragging.PassedTouchToStation();
      return tools.PassTouchFromStation(touch);
    }
  }
  stationDragging.OnTouchUpdate(touch);
}

void StationManager::TakeTouch(const Toolkit::TouchList& touches) {
  for (STTouch* touch : touches) {
    if (touch->Used || touch->State != STTouchState::Press) continue;
    bool isLessSensitive = false;
    // The station's tools are asked first, and may ask for a less sensitive drag; both they and
    // the sliding can take an interest in the same touch.
    bool taken = station->SelectToolFromTouchRay(touch->ToRay(), *touch, isLessSensitive);
    if (isDraggingEnabled_ && stationDragging.IsInterestedInTouch(*touch)) {
      stationDragging.StartDeciding(*touch, isLessSensitive);
      taken = true;
    }
    if (!taken) continue;
    touch_ = touch;
    touch->Used = waitsToPassTouch_ = true;
    return;
  }
}

void StationManager::PassTouchFromStation(STTouch& touch) {
  if (touch_) return;
  touch_ = &touch;
  stationDragging.StartDeciding(touch, false);
}

}  // namespace Rollmira
