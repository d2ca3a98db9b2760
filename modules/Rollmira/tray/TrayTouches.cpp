// How fingers move the row of plates, and open and close the tray.
#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "engine/device/Screen.h"
#include "modules/Rollmira/food/FoodDragger.h"
#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/fridge/Fridge.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Utils.h"
#include "modules/Rollmira/gui/SelectionGUI.h"
#include "modules/Rollmira/plating/FoodGrid.h"
#include "modules/Rollmira/rolling/RollingArea.h"
#include "modules/Rollmira/room/Goldfish.h"
#include "modules/Rollmira/shaping/ShapeMachine.h"
#include "modules/Rollmira/stations/StationManager.h"
#include "modules/Rollmira/tray/TrayManager.h"

using namespace engine;
using Toolkit::STTouch;
using Toolkit::STTouchState;

namespace Rollmira {

// --- The row

void TrayManager::TickScrolling() {
  // While a touch still waits for its verdict the row stands still, as neither of the methods that
  // move the camera runs.
  if (!draggingTouch_)
    ScrollFreely();
  else if (isWaitingToDecide_)
    JudgeTouch();
  else
    ScrollWithTouch();
}

void TrayManager::ScrollFreely() {
  float seconds = Game::clampedSmoothDeltaTime, room = 0.3f * VisibleWidth();
  // What is left of the finger's speed carries the target on after the release.
  draggingTarget_ += seconds * releaseSpeed_;
  // The leftmost used plate has priority and cancels the wish to see the last drop, or the two
  // would pull the target in turns.
  if (isFocusingLeftMostUsedPlate_) {
    draggingTarget_ = draggingBounds_.y;
    isFocusingLastFoodPiece_ = false;
  } else if (isFocusingLastFoodPiece_ && lastDropPlate_) {
    float place = lastDropPlate_->Owner().Position().x - lastDropPlate_->halfBoard;
    // Moves the target only as far as needed to bring the plate within 0.3 of the width from the
    // middle. At a width of 4 the room is 1.2: with the target at 0, a plate at 2 moves it to 0.8,
    // and one at 1 leaves it alone.
    if (std::abs(place - draggingTarget_) > room)
      draggingTarget_ = place >= draggingTarget_ ? place - room : place + room;
  }
  draggingTarget_ = Utils::Clamp(draggingTarget_, draggingBounds_.x, draggingBounds_.y);
  // The min keeps a long frame from turning the speed around: 1/60 s takes a third of it, and 0.05
  // s or more takes it all.
  releaseSpeed_ -= std::min(20 * seconds, 1.f) * releaseSpeed_;
  // A damped spring: the distance to the target speeds the camera up, and its own speed brakes it.
  draggingSpeed_ +=
      50 * seconds * (draggingTarget_ - cameraPosition_.x) - std::min(10 * seconds, 1.f) * draggingSpeed_;
  cameraPosition_.x += seconds * draggingSpeed_;
  if (isOpen_) audioController->TrayScrollUpdate(draggingSpeed_);
}

void TrayManager::ScrollWithTouch() {
  isFocusingLeftMostUsedPlate_ = isFocusingLastFoodPiece_ = false;
  const STTouch& touch = *draggingTouch_;
  float margin = 0.15f * VisibleWidth();
  // Turns pixels into tray units. The sign is reversed because the camera must go left for the
  // plates to follow a finger to the right: 108 of 1080 pixels at a width of 4 give -0.4.
  float way =
      -(touch.Position.x - touch.PrevPosition.x) * VisibleWidth() / static_cast<float>(Screen::Width());
  // The bounds are sorted here because their x need not be the smaller one. The margin lets the
  // finger pull a little past both ends.
  Vector2 limits(std::min(draggingBounds_.x, draggingBounds_.y) - margin,
                 std::max(draggingBounds_.x, draggingBounds_.y) + margin);
  draggingTarget_ = Utils::SoftClamp(draggingTarget_, draggingTarget_ + way, limits, margin);
  float next = Lerp(cameraPosition_.x, draggingTarget_, 10 * Game::deltaTime);
  // A frame without time would divide by zero. The speed is kept up to date so that ScrollFreely
  // can take over smoothly at the release.
  draggingSpeed_ = Game::deltaTime > 0 ? (next - cameraPosition_.x) / Game::deltaTime : 0;
  releaseSpeed_ = 2 * draggingSpeed_;
  cameraPosition_.x = next;
  audioController->TrayScrollUpdate(draggingSpeed_);
}

// Sideways it scrolls; upwards it pulls out what lies where it began.
void TrayManager::JudgeTouch() {
  STTouch& touch = *draggingTouch_;
  bool isUp = touch.VerticallySlided() && touch.Position.y > touch.StartPosition.y;
  if (IsScreenPositionOverTray(touch.Position, 0, 0)) {
    // Sideways is asked before upwards, so a slanted stroke scrolls. More than 5 pixels to the
    // side are enough.
    if (touch.HorizontallySlided() || std::abs(touch.Position.x - touch.StartPosition.x) > 5) {
      isWaitingToDecide_ = false;
      return;
    }
    // Still on the tray and neither sideways nor up: wait for the next frame. A finger that has
    // left the tray needs no further sign and goes on to pull.
    if (!isUp) return;
  }
  isWaitingToDecide_ = false;
  Ref<TrayFood> food = ScreenPosToTrayFood(touch.StartPosition);
  // With nothing to pull out the touch stays the dragging touch, and scrolls the row from the next
  // frame on.
  if (!food) return;
  // The finger can't scroll and drag food at once, so the row lets go of it before the dragger
  // gets it. The food leaves its plate first, too.
  draggingTouch_ = nullptr;
  if (food->trayPlate) food->trayPlate->RemoveFood(*food->foodInstance);
  TheGame().foodDraggerController->StartFoodDragging(food->foodInstance, touch);
}

// Food that is held near an end of the row scrolls it.
void TrayManager::TickSideDrag() {
  if (draggingTouch_) return;
  for (const Ref<TrayFoodDragger>& dragger : TheGame().foodDraggerController->trayDraggers) {
    const STTouch* touch = dragger->GetTouch();
    if (!touch || !IsScreenPositionOverTray(touch->Position, 0, 0)) {
      // The waiting time starts anew when the finger leaves the tray.
      sideTime_ = 0;
      continue;
    }
    sideTime_ += Time::DeltaTime();
    float width = static_cast<float>(Screen::Width()), height = static_cast<float>(Screen::Height());
    // The row rests while the finger goes down, before it has moved 1% of the width from its
    // start, and during the first 0.2 seconds over the tray. On a screen 2000 pixels high, one
    // pixel down is enough to count as sinking.
    bool sinks = touch->PrevPosition.y - touch->Position.y >= 0.0005f * height;
    bool moved = std::abs(touch->StartPosition.x - touch->Position.x) > 0.01f * width;
    if (sinks || !moved || sideTime_ <= 0.2f) continue;
    // away runs from -0.5 to 0.5, so only the outer fifth on each side scrolls. At 0.9 of the
    // width away is 0.4 and over 0.1, which makes the speed approach 3 to the right.
    float away = touch->Position.x / width - 0.5f, over = std::abs(away) - 0.3f;
    if (over <= 0) {
      sideSpeed_ = 0;
      continue;
    }
    sideSpeed_ = Lerp(sideSpeed_, std::copysign(over * 30, away), 20 * Time::DeltaTime());
    draggingTarget_ += Time::DeltaTime() * sideSpeed_;
    // Otherwise ScrollFreely would draw the target back to the plate it is focusing.
    isFocusingLeftMostUsedPlate_ = isFocusingLastFoodPiece_ = false;
    // One dragger moves the row per call, so two held foods don't add up their speeds.
    return;
  }
}

// --- Who is over which plate

void TrayManager::TickHovering() {
  for (const Ref<TrayFoodDragger>& dragger : TheGame().foodDraggerController->trayDraggers) {
    // Held food is given a depth taken from the can, so the two are ordered when the food is over
    // it.
    dragger->SetDepth(trayTrashCan->GetTopDepthToRenderOverFood());
    if (dragger->GetFoodInstance()) HoverOver(dragger->GetTouch(), dragger->GetFoodInstance()->trayFood);
  }
  for (const Ref<STTouch>& touch : condimentsTray.Touches()) HoverOver(touch.Get(), nullptr);
  // Must come after the fingers: a plate that none of them reached is told so, which ends its
  // hovering.
  for (const Ref<TrayPlate>& plate : plates_)
    if (!plate->HasHoveringFood()) plate->HoveringFood(nullptr, nullptr);
}

void TrayManager::HoverOver(STTouch* touch, const Ref<TrayFood>& food) {
  if (!touch || !IsScreenPositionOverTray(touch->Position, 0, 0)) return;
  Vector3 place = ScreenPosToTrayPos(touch->Position, -1);
  // While the plates are hidden only the trash can may react, and only within a squared distance
  // of 0.5, about 0.7 units.
  Ref<TrayPlate> plate = platesTray.IsShowing()
                             ? GetClosestPlate(place, 3.4e38f)
                             : GetClosestPlate(place, 0.5f, nullptr, false,
                                               static_cast<int>(Utils::MaskOf(TrayPlateType::TrashCan)));
  if (plate) plate->HoveringFood(food, touch);
}

// --- Fingers

void TrayManager::OnTouch(const Toolkit::TouchList& touches) {
  if (isTrayButtonVisible_) {
    if (STTouch* touch = Toolkit::RoradeVoriz::FilterTouch(touches, STTouchState::Press))
      TouchButtons(*touch);
    TouchSwipe();
  }
  if (Toolkit::RoradeVoriz::Instance()->IsReleasingTouches()) swipeCandidate_ = nullptr;
  if (draggingTouch_ && draggingTouch_->Ended()) {
    // The member is cleared before the end is handled, so a copy keeps the touch for OnTouchEnd.
    Ref<STTouch> ended = draggingTouch_;
    draggingTouch_ = nullptr;
    OnTouchEnd(*ended);
  }
  for (STTouch* touch : touches) {
    // Skips presses that a button has already used. The circle has a radius of 0.6 and its middle
    // lies 0.4 above the can's own position.
    if (isOpen_ && touch->State == STTouchState::Press && !touch->Used &&
        Distance(trayCamera->ScreenToWorld({touch->Position.x, touch->Position.y, 10}).XY(),
                 trayTrashCan->Owner().Position().XY() + Vector2(0, 0.4f)) < 0.6f) {
      touch->Used = true;
      trayTrashCan->Pressed(*touch);
    }
    // Trash mode outlasts taps, ended touches and the finger that drags the row; another touch
    // ends it.
    if (trashModeActive_ && !touch->Tapped() && touch != draggingTouch_.Get() && !touch->Ended())
      SetTrashModeActive(false);
  }
}

// The first button that wants the touch gets it, and only a touch that none took can start a
// swipe.
void TrayManager::TouchButtons(STTouch& touch) {
  // A second press within 0.05 seconds does not toggle the tray back.
  if (trayButton->InterestedInTouch(touch, true, trayCamera.Get()) &&
      Game::time - lastReactionTime_ > 0.05f) {
    lastReactionTime_ = Game::time;
    touch.Used = true;
    trayButton->Appear();
    return Toggle();
  }
  if (isMagicButtonShown_ && throwIntoTrayButton->InterestedInTouch(touch, true, trayCamera.Get())) {
    touch.Used = true;
    isMagicButtonShown_ = false;
    throwIntoTrayButton->Remove();
    audioController->MagicButtonClick(touch);
    return TheGame().foodManager->MoveFoodToTray();
  }
  if (isOpen_ && traySwitcherButton->InterestedInTouch(touch, true, trayCamera.Get())) {
    touch.Used = true;
    traySwitcherButton->Appear();
    return ToggleTrayType();
  }
  StationType type = TheGame().stationManager->Type();
  // The limit is given, so the factor of 1 has no effect. A closed tray can be grabbed from
  // farther away, 0.5 instead of 0.1.
  if (type != StationType::Door && type != StationType::Fridge &&
      IsScreenPositionOverTray(touch.Position, 1, isOpen_ ? 0.1f : 0.5f))
    swipeCandidate_ = &touch;
}

// A short stroke up opens it, one down closes it.
void TrayManager::TouchSwipe() {
  if (!swipeCandidate_) return;
  const STTouch& touch = *swipeCandidate_;
  // The stroke has to show its direction within the time of a tap; a slower one is dropped below.
  if (touch.Age() < STTouch::timeForTap && touch.VerticallySlided()) {
    if (touch.Position.y > touch.StartPosition.y)
      Open(true, true);
    else
      Close(true, true);
  }
  if (touch.Age() >= STTouch::timeForTap || touch.Ended()) swipeCandidate_ = nullptr;
}

// A tap means the food under the finger now, a stroke upwards the food where it began. Other
// strokes were scrolling and touch no food.
void TrayManager::OnTouchEnd(STTouch& touch) {
  Ref<TrayFood> food;
  if (touch.Tapped())
    food = ScreenPosToTrayFood(touch.Position);
  else if (touch.VerticallySlided() && touch.Position.y > touch.StartPosition.y)
    food = ScreenPosToTrayFood(touch.StartPosition);
  if (food) TapFood(*food, &touch);
}

}  // namespace Rollmira
