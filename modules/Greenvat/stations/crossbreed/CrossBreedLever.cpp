/*
 * Turns a sideways drag into the lever's angle and tells the station when the pull is full. Each
 * Tick takes one of four ways, in this order: a running hint, the final snap, the drag, or the
 * fall back to rest. They move the lever through TurnTo and ScaleTo, which close in on a target
 * from the last value. The snap outranks a finger still held, until Reset clears pulled_.
 */
#include "modules/Greenvat/stations/crossbreed/CrossBreedLever.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Greenvat/stations/crossbreed/CrossBreedController.h"

using namespace engine;

namespace Greenvat {

static constexpr float kReach = 2.2f, kHandle = 2.4f;

void CrossBreedLever::Fields(FieldVisitor& f) {
  f("resistanceOverLength", resistanceOverLength), f("vibrationOverLength", vibrationOverLength),
      f("finalSnapCurve", finalSnapCurve), f("finalSnapSizeCurve", finalSnapSizeCurve),
      f("interactionHintCurve", interactionHintCurve), f("dragLength", dragLength), f("holdScale", holdScale);
}

void CrossBreedLever::Reset() {
  pulled_ = false;
  pullLerp_ = 0;
  panState_.Release();
}

// --- The finger

bool CrossBreedLever::ShouldReceiveTouch(const Toolkit::STTouch& touch) {
  return !panState_ &&
         Toolkit::DistanceToRay(Owner().TransformPoint({0, kHandle, 0}), touch.ToRay()) < kReach;
}

void CrossBreedLever::ReceiveTouch(Toolkit::STTouch& touch) {
  // Static, so one grab ends the idle nods for the rest of the run; the station can still ask for
  // one.
  touched_ = true;
  interactionHintTime_ = -1;
  Sounds().PlayEffect("breedLeverGrab", Owner().Position());
  panState_.Take(touch, [this](const Toolkit::STTouch& t) {
    return t.ScreenPositionAtDepthOnPlane(Owner().Position().z);
  });
}

void CrossBreedLever::PullComplete() {
  pulled_ = true;
  finalLerp_ = 0;
  Sounds().PlayEffect("breedAnimation", Owner().Position());
  CrossBreedController::Station().CrossBreedLeverPulled();
}

void CrossBreedLever::DoInteractionHint() {
  if (interactionHintTime_ >= 0 || panState_ || pulled_) return;
  interactionHintTime_ = 0;
  ++interactionHintCount_;
  Sounds().PlayEffect("breedLeverGrab", Owner().Position(), 0.15f, 1.1f);
}

// --- Each frame

void CrossBreedLever::TurnTo(float angle, float share) {
  // The share is clamped so that a long frame cannot overshoot: 0.05 seconds at a rate of 25 gives
  // 1.25, taken as 1.
  prevEuler_ += (angle - prevEuler_) * Clamp01(share);
  Owner().SetLocalEulerAngles({0, 0, prevEuler_});
}
void CrossBreedLever::ScaleTo(float scale, float share) {
  scale_ += (scale - scale_) * Clamp01(share);
  Owner().SetLocalScale(scale_);
}

void CrossBreedLever::Drag(float seconds) {
  if (panState_->IsEnded()) {
    panState_.Release();
    // The fall back in Tick leaves out the resistance curve, so it has to start from the resisted
    // value; otherwise a pull of 0.5, shown as 0.22, would jump.
    pullLerp_ = resistanceOverLength(pullLerp_);
    return;
  }
  pullLerp_ = Clamp(pullLerp_ + panState_->GetTranslation().x / dragLength, -0.2f, 1.0f);
  // By the default curves a full pull is shown as 0.6, which is 70 * (1 - 1.2) = -14 degrees, and
  // the snap starts from that same 0.6.
  TurnTo(AngleOf(Clamp01(resistanceOverLength(pullLerp_))), seconds * 25);
  ScaleTo(holdScale * (1 + 0.04f * Random::Value() * vibrationOverLength(pullLerp_)), seconds * 20);
  if (pullLerp_ >= 1) PullComplete();
}

void CrossBreedLever::Tick() {
  const float seconds = Time::DeltaTime();
  if (interactionHintTime_ >= 0) {
    interactionHintTime_ += seconds;
    TurnTo(DRAG_ROTATION_CLAMP - interactionHintCurve(interactionHintTime_), 1);
    if (interactionHintTime_ <= interactionHintCurve.Duration()) return;
    // A negative value means that no hint is running.
    interactionHintTime_ = -42;
    sinceHint_ = 0;
    return;
  }
  sinceHint_ += seconds;
  // After the first nod the wait is 15 seconds; before it and after later ones it is 3.
  if (!touched_ && sinceHint_ > (interactionHintCount_ == 1 ? PAUSE_AFTER_FIRST_HINT : TIME_TO_DO_LEVER_HINT))
    DoInteractionHint();
  if (pulled_) {
    finalLerp_ += seconds * 3;
    TurnTo(AngleOf(finalSnapCurve(finalLerp_)), seconds * 30);
    ScaleTo(finalSnapSizeCurve(finalLerp_), seconds * 50);
  } else if (panState_) {
    Drag(seconds);
  } else {
    pullLerp_ *= 1 - Clamp01(seconds * 4);
    TurnTo(AngleOf(Clamp01(pullLerp_)), seconds * 20);
    ScaleTo(1, seconds * 10);
  }
}

}  // namespace Greenvat
