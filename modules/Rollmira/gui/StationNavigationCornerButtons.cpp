/*
 * Drives the two arrows that lead to the neighbouring stations or to the fridge. Events of the
 * StationManager decide what each side stands for and leave a timer for Tick, which then shows or
 * hides the arrows and follows the finger. OnTouch grabs a finger when it is pressed; TickTouch
 * watches it until it ends and picks the station if it is still on the arrow. The touched side and
 * the grabbed finger belong together: both are set in one place and cleared together.
 */
#include "modules/Rollmira/gui/StationNavigationCornerButtons.h"

#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/gui/GUIManager.h"
#include "modules/Rollmira/stations/StationManager.h"
#include "modules/Rollmira/touch/TouchPriority.h"

using namespace engine;
using Toolkit::RoradeVoriz;
using Toolkit::STTouch;
using Toolkit::STTouchState;

namespace Rollmira {

void StationNavigationCornerButtons::Fields(FieldVisitor& f) {
  f("leftButton", left_.button), f("rightButton", right_.button);
}

void StationNavigationCornerButtons::Setup() {
  StationManager& stations = *TheGame().stationManager;
  stations.onStationSelect.Add(this, &StationNavigationCornerButtons::OnStationSelect);
  stations.onStationTransition.Add(this, &StationNavigationCornerButtons::OnStationTransition);
}

void StationNavigationCornerButtons::Enable(bool enable) {
  RoradeVoriz& router = *RoradeVoriz::Instance();
  if (enable) {
    Owner().SetActive(true);
    router.AddTouchDelegate({this, &StationNavigationCornerButtons::OnTouch}, STTouchPriority::GUI);
    return;
  }
  // The owner's active flag is the record of being enabled, so a second call with false changes
  // nothing.
  if (!Owner().ActiveSelf()) return;
  ForceTouchRelease();
  for (const Side* side : {&left_, &right_}) side->button->Hide(true);
  Owner().SetActive(false);
  // Drops a selection that still waits for its tick, so that it isn't applied after the next
  // Enable(true).
  stationSelectTimer_ = -1;
  router.RemoveTouchDelegate({this, &StationNavigationCornerButtons::OnTouch});
}

// --- What they show

void StationNavigationCornerButtons::OnStationSelect() {
  constexpr float kFridgeDelay = 0.7f;
  const StationManager& stations = *TheGame().stationManager;
  // Zero means pending: the first tick in which time passes takes it below zero and animates the
  // arrows. With -1 nothing waits.
  stationSelectTimer_ = 0;
  left_.type = stations.station->leftNavigationButton;
  right_.type = stations.station->rightNavigationButton;
  // Tick counts this down, and presses are refused while it is above 0, so a fridge arrow takes no
  // finger for its first 0.7 seconds.
  for (Side* side : {&left_, &right_})
    side->interactionTimer = side->type == StationNavigationButtonType::Fridge ? kFridgeDelay : 0;
  // With no station before, or when coming from a group with a back button, the arrows change at
  // once and without animation. That also resets the timer, so Tick doesn't apply the selection
  // again.
  if (!stations.prevStation || stations.prevStation->stationGroup->showBackButton) ApplyStationSelect(true);
}

// The view zooms in: nobody goes along the counter meanwhile.
void StationNavigationCornerButtons::OnStationTransition() {
  if (!TheGame().stationManager->IsAt(StationType::FoodPreparation)) return;
  for (const Side* side : {&left_, &right_}) side->button->Hide(false);
  // A selection still pending would bring the arrows back in the next tick.
  stationSelectTimer_ = -1;
}

void StationNavigationCornerButtons::ApplyStationSelect(bool skipAnimation) {
  for (const Side* side : {&left_, &right_}) {
    RoomArrowButton& button = *side->button;
    bool has = side->type != StationNavigationButtonType::None;
    // Show and Hide run only when visibility changes, so an arrow that stays isn't animated again,
    // though it may get another type.
    if (has && !button.IsVisible()) button.Show(skipAnimation);
    if (has) button.SetArrowType(side->type);
    if (!has && button.IsVisible()) button.Hide(skipAnimation);
  }
  stationSelectTimer_ = -1;
}

// --- Fingers

void StationNavigationCornerButtons::OnTouch(const Toolkit::TouchList& touches) {
  if (RoradeVoriz::Instance()->IsReleasingTouches()) ForceTouchRelease();
  STTouch* touch = RoradeVoriz::FilterTouch(touches, STTouchState::Press);
  // The order matters: the first call may grab the finger and press the arrow, the second merely
  // finds out whether an arrow lies there. Either way the finger counts as used.
  if (touch && (IsInterestedInTouch(*touch) || IsOnArrow(*touch))) touch->Used = true;
}

// What lies behind an arrow doesn't feel the finger, even when the arrow can't be pressed yet.
bool StationNavigationCornerButtons::IsOnArrow(const STTouch& touch) const {
  const Camera& view = *TheGame().guiManager->guiCamera;
  auto covers = [&](const Side& side) {
    return side.type != StationNavigationButtonType::None &&
           side.button->InterestedInTouch(touch, false, &view);
  };
  return covers(left_) || covers(right_);
}

bool StationNavigationCornerButtons::IsInterestedInTouch(STTouch& touch) {
  // One finger at a time: a second one can't press the other arrow while the first is held.
  if (grabbedTouch_ || TheGame().stationManager->IsExitingRestaurant()) return false;
  const Camera& view = *TheGame().guiManager->guiCamera;
  for (Side* side : {&left_, &right_}) {
    if (side->type == StationNavigationButtonType::None || side->interactionTimer > 0) continue;
    if (!side->button->InterestedInTouch(touch, true, &view)) continue;
    side->button->Press();
    touchedSide_ = side;
    grabbedTouch_ = &touch;
    return true;
  }
  return false;
}

void StationNavigationCornerButtons::ForceTouchRelease() {
  // The arrow is let go without Choose, so no station is selected.
  if (touchedSide_) touchedSide_->button->UpdateOnButton(false);
  touchedSide_ = nullptr;
  grabbedTouch_ = nullptr;
}

void StationNavigationCornerButtons::Choose(const Side& side) {
  StationManager& stations = *TheGame().stationManager;
  if (side.type == StationNavigationButtonType::Fridge)
    stations.Select(StationType::Fridge, true);
  else
    stations.SelectStationWithDeltaIndex(side.way);
}

void StationNavigationCornerButtons::TickTouch() {
  if (!grabbedTouch_) return;
  RoomArrowButton& button = *touchedSide_->button;
  bool isOnButton = button.InterestedInTouch(*grabbedTouch_, false, &*TheGame().guiManager->guiCamera);
  if (!grabbedTouch_->Ended()) {
    button.UpdateOnButton(isOnButton);
    return;
  }
  Side& side = *touchedSide_;
  // Cleared before Choose, so HasTouch is already false while the stations react. The local
  // references still reach the button for its release.
  touchedSide_ = nullptr;
  grabbedTouch_ = nullptr;
  if (!isOnButton) return button.ReleaseOutside();
  Choose(side);
  button.Release();
  button.StayVisible();
}

void StationNavigationCornerButtons::Tick() {
  // While the restaurant is being left, the timers stand still and a held finger isn't followed.
  if (TheGame().stationManager->IsExitingRestaurant()) return;
  // This runs on below zero, which counts as ready.
  for (Side* side : {&left_, &right_}) side->interactionTimer -= Game::deltaTime;
  if (stationSelectTimer_ >= 0) {
    stationSelectTimer_ -= Game::deltaTime;
    if (stationSelectTimer_ < 0) ApplyStationSelect(false);
  }
  TickTouch();
}

}  // namespace Rollmira
