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
  _pulled = false;
  _pullLerp = 0;
  _panState.Release();
}

// --- The finger

bool CrossBreedLever::ShouldReceiveTouch(const Toolkit::STTouch& touch) {
  return !_panState &&
         Toolkit::DistanceToRay(Owner().TransformPoint({0, kHandle, 0}), touch.ToRay()) < kReach;
}

void CrossBreedLever::ReceiveTouch(Toolkit::STTouch& touch) {
  _touched = true;
  _interactionHintTime = -1;
  Sounds().PlayEffect("breedLeverGrab", Owner().Position());
  _panState.Take(touch, [this](const Toolkit::STTouch& t) {
    return t.ScreenPositionAtDepthOnPlane(Owner().Position().z);
  });
}

void CrossBreedLever::PullComplete() {
  _pulled = true;
  _finalLerp = 0;
  Sounds().PlayEffect("breedAnimation", Owner().Position());
  CrossBreedController::Station().CrossBreedLeverPulled();
}

void CrossBreedLever::DoInteractionHint() {
  if (_interactionHintTime >= 0 || _panState || _pulled) return;
  _interactionHintTime = 0;
  ++_interactionHintCount;
  Sounds().PlayEffect("breedLeverGrab", Owner().Position(), 0.15f, 1.1f);
}

// --- Each frame

void CrossBreedLever::TurnTo(float angle, float share) {
  _prevEuler += (angle - _prevEuler) * Clamp01(share);
  Owner().SetLocalEulerAngles({0, 0, _prevEuler});
}
void CrossBreedLever::ScaleTo(float scale, float share) {
  scale_ += (scale - scale_) * Clamp01(share);
  Owner().SetLocalScale(scale_);
}

void CrossBreedLever::Drag(float seconds) {
  if (_panState->IsEnded()) {
    _panState.Release();
    _pullLerp = resistanceOverLength(_pullLerp);
    return;
  }
  _pullLerp = Clamp(_pullLerp + _panState->GetTranslation().x / dragLength, -0.2f, 1.0f);
  TurnTo(AngleOf(Clamp01(resistanceOverLength(_pullLerp))), seconds * 25);
  ScaleTo(holdScale * (1 + 0.04f * Random::Value() * vibrationOverLength(_pullLerp)), seconds * 20);
  if (_pullLerp >= 1) PullComplete();
}

void CrossBreedLever::Tick() {
  const float seconds = Time::DeltaTime();
  if (_interactionHintTime >= 0) {
    _interactionHintTime += seconds;
    TurnTo(DRAG_ROTATION_CLAMP - interactionHintCurve(_interactionHintTime), 1);
    if (_interactionHintTime <= interactionHintCurve.Duration()) return;
    _interactionHintTime = -42;
    sinceHint_ = 0;
    return;
  }
  sinceHint_ += seconds;
  if (!_touched && sinceHint_ > (_interactionHintCount == 1 ? PAUSE_AFTER_FIRST_HINT : TIME_TO_DO_LEVER_HINT))
    DoInteractionHint();
  if (_pulled) {
    _finalLerp += seconds * 3;
    TurnTo(AngleOf(finalSnapCurve(_finalLerp)), seconds * 30);
    ScaleTo(finalSnapSizeCurve(_finalLerp), seconds * 50);
  } else if (_panState) {
    Drag(seconds);
  } else {
    _pullLerp *= 1 - Clamp01(seconds * 4);
    TurnTo(AngleOf(Clamp01(_pullLerp)), seconds * 20);
    ScaleTo(1, seconds * 10);
  }
}

}  // namespace Greenvat
