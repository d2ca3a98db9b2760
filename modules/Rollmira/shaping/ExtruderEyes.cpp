/*
 * Picks the look of the eyes, points them, and sets the blend shapes that show it. A new state
 * comes in through SetState, which hands it to SetEyeState or holds it back until the waking eyes
 * have opened. Tick then runs the timers, moves the pupils and writes the weights last, so
 * ShowLook works with the state and pupil size of the same frame. OnStationUpdate times the
 * glances at the buttons, which MovePupils turns into a direction. A timer below zero is at rest.
 */
#include "modules/Rollmira/shaping/ExtruderEyes.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "modules/Rollmira/cameras/CameraManager.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/shaping/Extruder.h"
#include "modules/Rollmira/shaping/ShapeMachine.h"
#include "modules/Rollmira/shaping/ShaperTool.h"
#include "modules/Rollmira/stations/StationManager.h"
#include "toolkit/bodies/LivingBody.h"

using namespace engine;

namespace Rollmira::MachineParts {

void PointOfInterest::Fields(FieldVisitor& f) {
  f("pointOfInterestType", pointOfInterestType), f("lookAtOffset", lookAtOffset);
  f("promptIntervals", promptIntervals), f("promptDurations", promptDurations);
}

void Eyes::Fields(FieldVisitor& f) { f("figure", figure), f("pointsOfInterest", pointsOfInterest); }

void Eyes::Setup() {
  skin_ = figure->Get<SkinnedMeshRenderer>();
  weights_.assign(skin_->SharedMesh()->blendShapes.size(), 0);
  // One entry must exist before buttons_ is set, because buttons_ points into the vector: adding
  // entries later could leave it dangling. Without a PressButton entry the first one serves; with
  // several, the last.
  if (pointsOfInterest.empty()) pointsOfInterest.emplace_back();
  buttons_ = &pointsOfInterest.front();
  for (PointOfInterest& point : pointsOfInterest)
    if (point.pointOfInterestType == PointOfInterestType::PressButton) buttons_ = &point;
}

// --- Looks

// Who wakes up waits for the lights.
void Eyes::SetState(State before, State state) {
  // Zero only arms the timer. Open doesn't count until OpenEyes has set Blink, so until then the
  // sleeping look stays and newer states just replace pendingState_.
  bool opens = before == State::Sleeping && state != State::NoFood;
  if (opens) openEyesTimer_ = 0;
  if (openEyesTimer_ >= 0 && state != State::Sleeping) {
    pendingState_ = state;
    return;
  }
  openEyesTimer_ = -1;
  SetEyeState(state, before != State::NoFood && !(before == State::Sleeping && state == State::NoFood));
}

// Who wasn't asleep, but had no food, looks on as before.
void Eyes::OpenEyes() {
  if (openEyesTimer_ < 0) pendingState_ = blinkTimer_ >= 0 ? pendingStateAfterBlink_ : state_;
  openEyesTimer_ = 0;
  SetEyeState(State::Blink, false);
}

void Eyes::SetEyeState(State state, bool blink) {
  constexpr float kShut = 0.1f;
  // The new state waits behind a blink of 0.1 s. Another one during the blink takes its place
  // without making the blink longer. Blink itself takes the other branch and has no timer, so the
  // eyes stay shut until another state is set.
  if (blink && state != State::Blink) {
    pendingStateAfterBlink_ = state;
    if (blinkTimer_ >= 0) return;
    blinkTimer_ = kShut;
    state = State::Blink;
  } else {
    blinkTimer_ = -1;
  }
  state_ = state;
}

void Eyes::ShowLook() {
  // Indexed by the state's number, so the order must follow ShapeMachineState.
  static constexpr std::string_view kLooks[] = {"",         "",       "Sleeping", "Happy", "Extruding",
                                                "Extruded", "NoFood", "Shut",     "Wink"};
  constexpr float kQuickly = 30;
  const std::vector<BlendShape>& shapes = skin_->SharedMesh()->blendShapes;
  for (size_t i = 0; i < shapes.size(); ++i) {
    const std::string& name = shapes[i].name;
    float target = name == kLooks[static_cast<size_t>(state_)] ? 100.f : 0.f;
    // The pupils show as two opposite shapes: a scale of 0.5 gives full Narrow, 1 gives neither,
    // 1.1 gives half of Wide and 1.2 all of it.
    if (name == "Narrow")
      target = 100 * Clamp01((1 - pupilScale_) / 0.5f);
    else if (name == "Wide")
      target = 100 * Clamp01((pupilScale_ - 1) / 0.2f);
    else if (std::find(std::begin(kLooks), std::end(kLooks), name) == std::end(kLooks))
      continue;  // it lives by itself
    weights_[i] = Lerp(weights_[i], target, kQuickly * Time::DeltaTime());
    skin_->SetBlendShapeWeight(static_cast<int>(i), weights_[i]);
  }
}

void Eyes::Open() {
  constexpr float kShut = 0.1f;
  if (openEyesTimer_ < 0 || state_ != State::Blink) return;
  openEyesTimer_ += Time::DeltaTime();
  if (openEyesTimer_ <= kShut) return;
  openEyesTimer_ = -1;
  Extruder().noFoodIndication->Show();
  SetEyeState(pendingState_, false);
}

// --- Pupils

bool Eyes::Watched::Tick(float value, float pace) {
  constexpr float kDelay = 0.2f, kWatches = 1;
  // A change starts a delay of 0.2 s, then a second of watching. Changes during the delay don't
  // prolong it; changes during the watch renew the full second.
  if (std::abs(value - before) > 1e-4f) {
    before = value;
    if (left >= 0)
      left = kWatches;
    else if (delay < 0)
      delay = kDelay;
  }
  if (left < 0 && delay >= 0) {
    delay -= Game::deltaTime;
    if (delay < 0) left = kWatches;
  }
  if (left < 0) return false;
  left -= Time::DeltaTime();
  lerped = Lerp(lerped, value, Game::deltaTime * pace);
  if (left >= 0) return true;
  Stop();
  lerped = 0.8f;
  return false;
}

// They grow with the girth, and go round with the twist.
void Eyes::MovePupils() {
  constexpr float kAcross = 0.03f;
  bool isIdle = state_ == State::Idle;
  if (!isIdle) {
    girth_.Stop();
    twist_.Stop();
  }
  bool grows = isIdle && girth_.Tick(Setting(true), 20), turns = isIdle && twist_.Tick(Setting(false), 5);
  float scale = grows ? 0.5f + 0.7f * Clamp01(girth_.lerped) : 1;
  pupilScale_ = Lerp(pupilScale_, scale, Game::deltaTime * (grows ? 20 : 10));
  Vector3 target;
  if (turns) {
    // Twist 0 looks along +x, 0.5 straight down and 1 along -x. More girth shortens the way from
    // the middle, from 1 to 0.2.
    float angle = (90 + 180 * Clamp01(twist_.lerped)) * kDegToRad;
    target = Vector3(std::sin(angle), std::cos(angle), 0) * (1 - 0.8f * Clamp01(Setting(true)));
  } else if (IsDoingPrompt()) {
    target = Vector3(buttons_->lookAtOffset) / kAcross;
  }
  pupils_ = Lerp(pupils_, target, Game::deltaTime * (turns ? 20 : 10));
  Vector3 ahead = TheGame().cameraManager->mainCamera->Owner().Position();
  // The offset grows with the distance to the camera, so a glance turns the eyes about as far from
  // near as from afar.
  figure->LookAt(ahead + pupils_ * Distance(ahead, figure->Owner().Position()) * 0.6f);
}

void Eyes::Tick() {
  if (!TheGame().stationManager->IsAt(StationType::FoodShaping)) return;
  Open();
  if (blinkTimer_ >= 0) {
    blinkTimer_ -= Time::DeltaTime();
    if (blinkTimer_ < 0) SetEyeState(pendingStateAfterBlink_, false);
  }
  MovePupils();
  ShowLook();
}

// --- Invitations

void Eyes::OnStationStart() {
  for (PointOfInterest& point : pointsOfInterest) point.promptCount = 0;
}

void Eyes::OnStationUpdate() {
  constexpr float kFirst = 3;
  float lastPlay = Shaper().shapeMachine->GetLastInteractionTime();
  if (Extruder().GetState() == State::Sleeping) {
    // Moved ahead in every sleeping frame, so after waking the first prompt takes 3 s more than
    // its interval.
    lastPromptTime_ = Game::time + kFirst;
  } else if (lastPlay == Game::time) {
    buttons_->promptCount = 0;
    promptTimer_ = -1;
  } else if (promptTimer_ >= 0) {
    promptTimer_ -= Time::DeltaTime();
    if (promptTimer_ < 0) Blink();
  } else if (buttons_->GetInterval() < Game::time - std::max(lastPlay, lastPromptTime_)) {
    Blink();
    promptTimer_ = buttons_->GetPromptDuration();
    // This is the end of the prompt, not its start: with an interval of 6 s and a duration of 1 s,
    // prompts begin about 7 s apart.
    lastPromptTime_ = Game::time + promptTimer_;
    buttons_->IncreasePrompt();
  }
}

}  // namespace Rollmira::MachineParts
