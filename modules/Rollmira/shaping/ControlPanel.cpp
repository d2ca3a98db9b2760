/*
 * Runs three parts of the shape machine's panel: a rice button that blinks on request, a panel
 * that tilts under a finger, and a flag that swings out and cuts when touched. Each is driven from
 * its own Tick() by timers that rest at a negative value. The button has to be asked again before
 * each tick, the panel finds its touches by polling its controls, and the flag is told to show or
 * hide and ignores being told twice.
 */
#include "modules/Rollmira/shaping/ControlPanel.h"

#include <cmath>

#include "engine/core/Time.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Hubs.h"
#include "modules/Rollmira/game/Utils.h"
#include "modules/Rollmira/shaping/ShapeMachine.h"
#include "modules/Rollmira/shaping/ShaperTool.h"
#include "modules/Rollmira/sounds/AudioHub.h"
#include "modules/Rollmira/stations/StationManager.h"
#include "modules/Rollmira/tools/ToolManager.h"
#include "toolkit/sound/AudioManager.h"

using namespace engine;
using Toolkit::STTouch;

namespace Rollmira {

// --- The rice button

void RiceButton::Fields(FieldVisitor& f) {
  f("litLook", litLook), f("unlitLook", unlitLook), f("promptingInterval", promptingInterval);
}

void RiceButton::Light(bool on) {
  isTurnedOn_ = on;
  if (litLook) litLook->SetActive(on);
  if (unlitLook) unlitLook->SetActive(!on);
}

// It always ends lit.
void RiceButton::Tick() {
  // Prompt() only sets the detector, which is cleared again below, so one tick without a call ends
  // the prompting.
  if (isPromptingDetector_ != isPrompting_) {
    isPrompting_ = isPromptingDetector_;
    if (isPrompting_) {
      // The place in the list follows the light. With two intervals the first is the dark time and
      // the second the lit time, so a lit button starts at index 1. The list must not be empty.
      promptingCount_ = isTurnedOn_ ? promptingInterval.size() - 1 : 0;
      promptingTimer_ = promptingInterval[promptingCount_];
    } else if (isTurnedOn_) {
      // A button that is dark at this point keeps its timer, which lights it when it runs out.
      promptingTimer_ = -1;
    }
  }
  isPromptingDetector_ = false;
  if (promptingTimer_ < 0) return;
  promptingTimer_ -= Game::deltaTime;
  if (promptingTimer_ >= 0) return;
  if (!isPrompting_) return Light(true);
  Light(!isTurnedOn_);
  if (isTurnedOn_) TheGame().toolManager->Get<ShaperTool>(ToolType::ShaperTool)->audio.RiceNotification();
  promptingCount_ = (promptingCount_ + 1) % promptingInterval.size();
  promptingTimer_ = promptingInterval[promptingCount_];
}

// --- The panel

void ShapeMachineControlPanel::Fields(FieldVisitor& f) {
  f("riceButton", riceButton), f("panelControls", panelControls), f("vibrationGroup", vibrationGroup);
}

void ShapeMachineControlPanel::Setup() { vibrationStartRot_ = vibrationGroup->LocalRotation(); }

Vector3 ShapeMachineControlPanel::TouchToPosition(const STTouch& touch) const {
  return Utils::OnPlane(touch.ToRay(), vibrationGroup->Forward(), vibrationGroup->Position());
}

void ShapeMachineControlPanel::Lean(float angle) {
  vibrationGroup->SetLocalRotation(vibrationStartRot_ * Quaternion::AngleAxis(angle, {0, 0, 1}));
}

bool ShapeMachineControlPanel::FindTouched() {
  // If several controls are touched, the last in the list wins.
  for (const Control& control : panelControls)
    if (control->touch) touchedPanel_ = control;
  if (!touchedPanel_) return false;
  pressTime_ = 0;
  releaseTime_ = -1;
  touchStart_ = TouchToPosition(*touchedPanel_->touch);
  // The sign tells the side: a control to the left of the middle gives a positive strength, one to
  // the right a negative strength, and the curve sets the size by distance.
  float aside = vibrationGroup->Position().x - touchedPanel_->Owner().Position().x;
  strength_ =
      (aside < 0 ? -1.f : 1.f) * MachineCurve("controlPanelDistanceToRotationCurve").x(std::abs(aside));
  return true;
}

// The press comes to its end first, in a hurry.
void ShapeMachineControlPanel::LeanBack() {
  // After a short tap the rest of the press runs at three times the speed. The release waits for
  // it and then scales the last lean_ down from there.
  const Curve &press = MachineCurve("controlPanelPressCurve").x,
              &release = MachineCurve("controlPanelReleaseCurve").x;
  if (pressTime_ >= 0) {
    pressTime_ += 3 * Game::deltaTime;
    Lean(lean_ = press(pressTime_) * strength_);
    if (pressTime_ > press.Duration()) pressTime_ = -1;
  } else if (releaseTime_ >= 0) {
    releaseTime_ += Game::deltaTime;
    Lean(lean_ * release(releaseTime_));
    if (releaseTime_ > release.Duration()) releaseTime_ = -1;
  }
}

void ShapeMachineControlPanel::Tick() {
  // Away from the station nothing moves, and the panel keeps the angle it had.
  if (!TheGame().stationManager->IsAt(StationType::FoodShaping)) return;
  const Curve& press = MachineCurve("controlPanelPressCurve").x;
  if (touchedPanel_ && touchedPanel_->touch) {
    if (pressTime_ >= 0) pressTime_ += Game::deltaTime;
    // Dragging adds to the press: a finger that slides to the right lowers the angle by the
    // curve's value, one that slides to the left raises it.
    float way = TouchToPosition(*touchedPanel_->touch).x - touchStart_.x;
    lean_ = pressTime_ >= 0 ? press(pressTime_) * strength_ : 0;
    lean_ -= (way < 0 ? -1.f : 1.f) * MachineCurve("controlPanelTouchOffsetToRotationCurve").x(std::abs(way));
    return Lean(lean_);
  }
  if (touchedPanel_) {
    touchedPanel_ = nullptr;
    releaseTime_ = 0;
    // A press that has run its course is dropped, so the release begins at once. An unfinished one
    // is left for LeanBack().
    if (pressTime_ > press.Duration()) pressTime_ = -1;
  }
  // Looked for in the same frame as the release, so a finger on another control takes over without
  // a pause.
  if (!FindTouched()) LeanBack();
}

// --- The flag

void ShapePanelFlagButton::Fields(FieldVisitor& f) {
  ShapeToolGUI::Fields(f);
  f("rotationPivot", rotationPivot), f("hideRotation", hideRotation), f("showCurve", showCurve);
  f("hideCurve", hideCurve), f("actionRotationOffset", actionRotationOffset), f("actionCurve", actionCurve);
}

void ShapePanelFlagButton::Setup() {
  // The pose in the scene is the shown one, and the hidden one is derived from it, so this must be
  // read before the pivot is turned away.
  shown_ = rotationPivot->LocalRotation();
  hidden_ = shown_ * Quaternion::Euler(hideRotation);
  rotationPivot->SetLocalRotation(rotation_ = hidden_);
}

bool ShapePanelFlagButton::IsInterestedInTouch(const STTouch& wanted) const {
  // Once Hide() has been called the flag takes no more touches, even while it is still falling.
  return isShowing_ && ShapeToolGUI::IsInterestedInTouch(wanted);
}

void ShapePanelFlagButton::OnTouchStart(STTouch& finger) {
  Toolkit::AudioManager::PlayEffect(TheGame().restaurantAudioHub->shaperTool.SelectShape_1_effect, &finger);
  GetShaperTool()->CutShape();
  Hide();
}

// Repeated calls with the same wish do nothing, so they don't restart the swing. A change of mind
// halfway starts from the present rotation and doesn't jump.
void ShapePanelFlagButton::Turn(bool show) {
  if (show == isShowing_) return;
  isShowing_ = show;
  start_ = rotation_;
  time_ = 0;
  if (!show) actionTime_ = 0;
}

// It flutters as it falls.
void ShapePanelFlagButton::Tick() {
  if (time_ >= 0) {
    const Curve& curve = isShowing_ ? showCurve : hideCurve;
    time_ += Time::DeltaTime();
    // Unclamped, so a curve that goes above 1 swings the flag past its goal and back.
    rotation_ = Utils::SlerpUnclamped(start_, isShowing_ ? shown_ : hidden_, curve(time_));
    if (time_ >= curve.Duration()) time_ = -1;
  }
  if (actionTime_ >= 0) actionTime_ += Time::DeltaTime();
  float flutter = actionTime_ >= 0 ? actionCurve(actionTime_) : 0;
  // The flutter is laid over the rotation only here and isn't kept in rotation_, so it can't build
  // up or leak into the start of the next swing.
  rotationPivot->SetLocalRotation(rotation_ * Quaternion::Euler(actionRotationOffset * flutter));
}

}  // namespace Rollmira
