/*
 * Passes the lever's level on to the fire and the gas sound, and makes the knob give way under the
 * finger. Touches only set the press and release timers, -1 when idle, which Tick plays as an
 * offset along local y. TurnOff stores the level and TurnOn brings it back, both through SetLevel.
 */
#include "modules/Rollmira/frying/FryingPanFireKnob.h"

#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/frying/FryingPan.h"
#include "modules/Rollmira/frying/FryingTool.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Tracking.h"
#include "modules/Rollmira/stations/StationManager.h"
#include "modules/Rollmira/tools/ToolManager.h"

using namespace engine;

namespace Rollmira {

void FryingPanFireKnob::Fields(FieldVisitor& f) {
  ShapePanelControlLever::Fields(f);
  f("fryingPan", fryingPan), f("offsetPivot", offsetPivot), f("pressOffsetCurve", pressOffsetCurve);
  f("releaseOffsetCurve", releaseOffsetCurve);
}

void FryingPanFireKnob::Setup() {
  level_ = 0;
  ShapePanelControlLever::Setup();
  performAction_ = false;
  home_ = offsetPivot->LocalPosition();
}

void FryingPanFireKnob::SetLevel(float level) {
  // The level still reaches the sounds if the tool isn't there.
  if (Ref<FryingTool> tool = TheGame().toolManager->Get<FryingTool>(ToolType::FryingTool))
    tool->SetFireLevel(level);
  fryingPan->audioController->SetGasLevel(level);
  if (sendTracking_ && !TheGame().stationManager->IsTransitioning()) Tracking::TrackFryingLevel(level);
}

void FryingPanFireKnob::OnTouchStart(STTouch& held) {
  pressTime_ = 0;
  releaseTime_ = -1;
  fryingPan->audioController->FirePanKnobTouch(held, true);
}

void FryingPanFireKnob::OnTouchEnd(STTouch& held) {
  ShapePanelControlLever::OnTouchEnd(held);
  pressTime_ = -1;
  releaseTime_ = 0;
  fryingPan->audioController->FirePanKnobTouch(held, false);
}

void FryingPanFireKnob::Tick() {
  ShapePanelControlLever::Tick();
  float offset = 0;
  if (pressTime_ >= 0) {
    pressTime_ += Game::deltaTime;
    // The last press offset is kept, since the release scales it down from there.
    offset = offset_ = pressOffsetCurve(pressTime_);
  } else if (releaseTime_ >= 0) {
    releaseTime_ += Game::deltaTime;
    offset = offset_ * releaseOffsetCurve(releaseTime_);
    if (releaseTime_ > releaseOffsetCurve.Duration()) releaseTime_ = -1;
  }
  offsetPivot->SetLocalPosition(home_ + Vector3(0, offset, 0));
}

void FryingPanFireKnob::AnimateSetLevel(float level) {
  level_ = level;
  sendTracking_ = false;  // it's not the child's doing
  SetLevel(level);
  sendTracking_ = true;
  // The knob plays its release without a finger, from the last offset_; if it was never pressed
  // that is 0 and it stays still.
  pressTime_ = -1;
  releaseTime_ = 0;
}

void FryingPanFireKnob::TurnOn() { AnimateSetLevel(fryingLevel_); }
void FryingPanFireKnob::TurnOff() {
  // The level must be stored before the next call sets it to 0. A TurnOn before the first TurnOff
  // uses 0.35.
  fryingLevel_ = level_;
  AnimateSetLevel(0);
}

}  // namespace Rollmira
