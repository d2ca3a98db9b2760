/*
 * Watches a finger from its press to its end, then leads to another station if the motion it made
 * is a listed one. The press only stores the touch; the station's updates judge it, and a drag of
 * the stations or the end of this station drops it.
 */
#include "modules/Rollmira/spare/SelectStationToolGUI.h"

#include <algorithm>

#include "modules/Rollmira/fridge/Fridge.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/stations/StationManager.h"

using namespace engine;
using Toolkit::STTouch;

namespace Rollmira {

void SelectStationToolGUI::Fields(FieldVisitor& f) {
  ToolGUI::Fields(f);
  f("activationMotions", activationMotions), f("selectedStation", selectedStation);
}

void SelectStationToolGUI::Setup() {
  ToolGUI::Setup();
  touchCollider->SetEnabled(false);
}

void SelectStationToolGUI::PressOnToolGUI(STTouch* touch) {
  ToolGUI::PressOnToolGUI(touch);
  // Given free again, so that others can still use the finger while this one watches.
  if (touch) touch->Used = false;
  touch_ = touch;
}

bool SelectStationToolGUI::Activates(Motion motion) const {
  return std::find(activationMotions.begin(), activationMotions.end(), motion) != activationMotions.end();
}

Motion SelectStationToolGUI::MotionOf(const STTouch& touch) const {
  // Only the last step gives the direction: from x 300 to 290 it is -10, a swipe to the left if
  // that is listed.
  Vector2 last = touch.Position - touch.PrevPosition;
  if (touch.HorizontallySlided())
    return last.x < 0 && Activates(Motion::SwipeLeft) ? Motion::SwipeLeft : Motion::SwipeRight;
  if (touch.VerticallySlided())
    return last.y < 0 && Activates(Motion::SwipeUp) ? Motion::SwipeUp : Motion::SwipeDown;
  float distance;
  return touchCollider->GetBounds().Raycast(touch.ToRay(), distance) ? Motion::Tap : Motion::None;
}

void SelectStationToolGUI::OnStationUpdate() {
  ToolGUI::OnStationUpdate();
  if (!touch_) return;
  if (TheGame().stationManager->stationDragging.IsDragging()) {
    touch_ = nullptr;
  } else if (touch_->Ended()) {
    Motion motion = MotionOf(*touch_);
    // Forgotten before Select, so one finger leads on once at most.
    touch_ = nullptr;
    if (Activates(motion)) Select();
  }
}

void SelectStationToolGUI::OnStationEnd() {
  ToolGUI::OnStationEnd();
  touch_ = nullptr;
}

void SelectStationToolGUI::Select() {
  // With both up and down listed, a swipe could be meant for the fridge's scrolling, so nothing is
  // selected while it scrolls. That holds for a tap too.
  bool scrolls = Activates(Motion::SwipeUp) && Activates(Motion::SwipeDown) &&
                 TheGame().stationManager->IsAt(StationType::Fridge) && TheGame().fridge->IsScrolling();
  if (!scrolls) TheGame().stationManager->Select(selectedStation, true);
}

}  // namespace Rollmira
