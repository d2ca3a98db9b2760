/*
 * Moves a creature on a hose that gives rice in one of two ways, chosen by
 * interactWithShapeMachine. At the machine a timer runs down while Press() comes in each frame,
 * and the rice goes through the shaper tool. At the roll mat SpawnRiceStart() begins a dip that
 * passes through downTime_, loopTime_ and upTime_; at most one of these is running, and -1 means
 * it is not. Tick() advances the dip, the timer, the legs and the arms, and clears the per-frame
 * requests once they are read.
 */
#include "modules/Rollmira/shaping/ShapeMachineHose.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Hubs.h"
#include "modules/Rollmira/shaping/ShapeMachine.h"
#include "modules/Rollmira/shaping/ShaperTool.h"
#include "modules/Rollmira/stations/StationManager.h"
#include "toolkit/bodies/LivingBody.h"

using namespace engine;

namespace Rollmira {

static const Curve& RollCurve(const char* name) { return (*Curves().rollTool)[name].x; }

void ShapeMachineHose::Fields(FieldVisitor& f) {
  ShapeToolGUI::Fields(f);
  f("interactWithShapeMachine", interactWithShapeMachine), f("foodToSpawnBlueprint", foodToSpawnBlueprint);
  f("hose", hose), f("hoseEnd", hoseEnd), f("bodyPivot", bodyPivot), f("legs", legs), f("arms", arms);
}

void ShapeMachineHose::Init() {
  InitSubComponent(hoseEnd);
  InitSubComponent(hose);
}

void ShapeMachineHose::Setup() {
  for (Leg& leg : legs) leg.Setup();
  for (Leg& arm : arms) arm.Setup();
  home_ = Owner().Position();
  constexpr float kSway = 0.08f;  // it hangs a little lower than it was put, and never quite still
  legsAppearY_ = hoseEnd.rigidbody ? hoseEnd.rigidbody->Owner().Position().y - kSway : 0;
}

void ShapeMachineHose::OnStationEnd() {
  if (interactWithShapeMachine) GetShaperTool()->CancelRiceSpawn();
}

// --- Fingers

bool ShapeMachineHose::IsInterestedInTouch(const STTouch& wanted) const {
  constexpr float kNear = 0.08f;  // squared
  if (!hoseEnd.rigidbody) return ShapeToolGUI::IsInterestedInTouch(wanted);
  Vector3 end = hoseEnd.rigidbody->Owner().Position();
  // The limit is a radius of about 0.28: a finger 0.2 away gives 0.04 and counts, one 0.3 away
  // gives 0.09 and does not. Depth is left out.
  return (wanted.ScreenPositionAtPosition(end) - end).XY().SqrLength() < kNear;
}

void ShapeMachineHose::OnTouchStart(STTouch& finger) {
  hoseEnd.OnTouchStart(finger);
  hose.OnTouchStart(finger);
}
void ShapeMachineHose::OnTouchUpdate(STTouch& finger) {
  hoseEnd.OnTouchUpdate(finger);
  hose.OnTouchUpdate(finger);
}
void ShapeMachineHose::OnTouchEnd(STTouch& finger) {
  hoseEnd.OnTouchEnd(finger);
  hose.OnTouchEnd(finger);
}

// --- Rice

void ShapeMachineHose::ReactToSpawnFood() {
  // Each portion draws a new wait. Timer and duration start equal, so RiceShare() begins at 0.
  spawnRiceTimer_ = spawnRiceDuration_ = Random::Range(0.5f, 0.8f);
  if (hoseEnd.rigidbody) hoseEnd.AddForce(hoseEnd.rigidbody->Owner().Up().XY() * 2);
  hoseEnd.SpawnFood();
}

void ShapeMachineHose::SpawnFoodThroughHole() {
  // While the stations change no rice is asked for, though the arms still wave.
  if (interactWithShapeMachine && !TheGame().stationManager->IsTransitioning())
    GetShaperTool()->SpawnFoodThroughHose(foodToSpawnBlueprint);
  // A wave already under way is not started over.
  if (armsTime_ < 0) armsTime_ = 0;
}

void ShapeMachineHose::SpawnRiceStart(SpawnRice onSpawn) {
  if (!IsUsedByRollingTool()) {
    downTime_ = 0;
  } else if (upTime_ >= 0) {
    // Down again from where it is.
    float from, height = RollCurve("ricePooperGoUpCurve")(upTime_);
    // On its way up it looks for the moment in the downward curve that has the same height and
    // goes on from there, so it turns round without a jump. If there is none, the request is
    // dropped and the former callback stays.
    if (!Toolkit::AnimationCurveExtensions::FindFirstTimeOfValue(RollCurve("ricePooperGoDownCurve"), height,
                                                                 from, 0.01f, 200))
      return;
    downTime_ = from;
    upTime_ = -1;
  } else {
    // Already going down or looping: the running dip keeps its own callback.
    return;
  }
  onSpawnRice_ = std::move(onSpawn);
  hasSpawned_ = false;
}

// Down, then up and down a little while the button is held, and back.
void ShapeMachineHose::Dip() {
  if (!IsUsedByRollingTool()) return;
  const Curve &down = RollCurve("ricePooperGoDownCurve"), &loop = RollCurve("ricePooperDownLoopCurve"),
              &up = RollCurve("ricePooperGoUpCurve");
  float height = 0;
  if (downTime_ >= 0) {
    downTime_ += Game::deltaTime;
    height = down(downTime_);
    hoseEnd.PressButton();
    if (downTime_ > down.Duration()) {
      downTime_ = -1;
      loopTime_ = 0;
    }
  } else if (loopTime_ >= 0) {
    loopTime_ += Game::deltaTime;
    // The loop is laid on top of the height where the way down ended, so one continues the other.
    height = down(down.Duration()) + loop(loopTime_);
    hoseEnd.PressButton();
    // The rice comes a quarter into each round, after 0.2 s of a loop of 0.8 s, and the flag keeps
    // it to once per round.
    if (!hasSpawned_ && loopTime_ > 0.25f * loop.Duration()) {
      hasSpawned_ = true;
      armsTime_ = 0;
      onSpawnRice_();
    }
    if (loopTime_ >= loop.Duration()) {
      hasSpawned_ = false;
      upTime_ = riceButtonHold_ ? -1.f : 0.f;
      // While the button is held the overshoot is carried over, 0.85 of 0.8 becoming 0.05, so the
      // rhythm does not drift. Otherwise the way up begins.
      loopTime_ = riceButtonHold_ ? std::fmod(loopTime_, loop.Duration()) : -1;
    }
  } else {
    upTime_ += Game::deltaTime;
    height = up(upTime_);
    if (upTime_ > up.Duration()) upTime_ = -1;
  }
  // The hold counts for one frame, so SpawnRiceUpdate() has to be called in each frame the button
  // is down.
  riceButtonHold_ = false;
  Owner().SetPosition(home_ + Vector3(0, 0, height));
}

// --- Legs and arms

void ShapeMachineHose::Leg::Setup() {
  startPos = transform->LocalPosition();
  turn = Toolkit::TurnOverClips(transform);
}

void ShapeMachineHose::Leg::Turn(float angle) {
  turn.Set(turn.Below() * Quaternion::AngleAxis(sign * angle, {0, 0, 1}));
}

void ShapeMachineHose::Leg::Place(const Vector3& offset, float angle) {
  transform->SetLocalPosition(startPos + Vector3(offset.x * sign, offset.y, offset.z));
  Turn(angle);
}

// They come out while the end is pulled down.
void ShapeMachineHose::MoveLegs() {
  if (!hoseEnd.rigidbody) return;
  bool isLow = hoseEnd.rigidbody->Owner().Position().y < legsAppearY_;
  // They come out only after they have gone completely, whereas going away may break off a coming
  // out. An end that drops again halfway waits until they are gone.
  if (isLow && legsDisappeared_) {
    legsDisappeared_ = false;
    legsAppearTime_ = 0;
    legsDisappearTime_ = -1;
  } else if (!isLow && !legsDisappeared_ && legsDisappearTime_ < 0) {
    legsDisappearTime_ = 0;
    legsAppearTime_ = -1;
  }
  Vector3 offset = legsOffset_;
  float angle = legsRotation_;
  if (legsAppearTime_ >= 0) {
    const Toolkit::Vector3AnimationCurve& appear = MachineCurve("ricePooperLegsAppearCurve");
    legsAppearTime_ += Game::deltaTime;
    Vector3 value = appear.Evaluate(legsAppearTime_);
    // Kept in the members, so that going away shrinks from wherever they had got to, and so that
    // they stay put when neither curve runs.
    offset = legsOffset_ = {value.x, value.y, 0};
    angle = legsRotation_ = value.z;
    if (legsAppearTime_ > appear.Duration()) legsAppearTime_ = -1;
  } else if (legsDisappearTime_ >= 0) {
    const Toolkit::Vector3AnimationCurve& disappear = MachineCurve("ricePooperLegsDisappearCurve");
    legsDisappearTime_ += Game::deltaTime;
    Vector3 share = disappear.Evaluate(legsDisappearTime_);
    // This curve gives shares, not places: x and y scale the offset, and z scales the angle, so
    // 0.5 of 40 degrees leaves 20.
    offset = Scale(legsOffset_, share);
    angle = legsRotation_ * share.z;
    if (legsDisappearTime_ > disappear.Duration()) {
      legsDisappearTime_ = -1;
      legsDisappeared_ = true;
      legsOffset_ = {};
      legsRotation_ = 0;
    }
  }
  for (Leg& leg : legs) leg.Place(offset, angle);
}

void ShapeMachineHose::WaveArms() {
  if (armsTime_ < 0) return;
  const Curve& wave = MachineCurve("ricePooperArmsSpawnFoodCurve").x;
  armsTime_ += Game::deltaTime;
  for (Leg& arm : arms) arm.Turn(wave(armsTime_));
  if (armsTime_ > wave.Duration()) armsTime_ = -1;
}

void ShapeMachineHose::Tick() {
  // Dip() sets the owner's position, so it is left out at the machine.
  if (!interactWithShapeMachine) Dip();
  float seconds = Time::DeltaTime();
  // Letting go does not reset the wait but winds it back at the same pace: of 0.6 s, 0.4 s of
  // pressing leaves 0.2, and 0.2 s of rest makes it 0.4 again. CanCreateFood() waits for it to
  // fall below zero.
  spawnRiceTimer_ =
      isPressing_ ? spawnRiceTimer_ - seconds : MoveTowards(spawnRiceTimer_, spawnRiceDuration_, seconds);
  isPressing_ = false;
  MoveLegs();
  WaveArms();
}

}  // namespace Rollmira
