#include "modules/Greenvat/stations/cloning/CloningMachineSeedlingPatch.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Greenvat/character/CutSceneLocomotion.h"
#include "modules/Greenvat/shell/SceneController.h"

using namespace engine;

namespace Greenvat {

void CloningMachineSeedlingPatch::Fields(FieldVisitor& f) {
  f("legGrowingTransform", legGrowingTransform), f("legAnimation", _legAnimation), f("exitPath", exitPath);
  f("hiddenY", hiddenY), f("outY", outY), f("seedlingSize", seedlingSize);
  f("scaleStepByStepAppearCurve", scaleStepByStepAppearCurve),
      f("translationStepByStepAppearCurve", translationStepByStepAppearCurve),
      f("wateredScaleLoopCurve", wateredScaleLoopCurve);
  f("scaleOverallAppearCurve", scaleOverallAppearCurve),
      f("translationOverallAppearCurve", translationOverallAppearCurve);
}

void CloningMachineSeedlingPatch::SetPlant(Ref<CharacterPlant> plant, int lookAtSign, float startTimeOffset) {
  _plant = std::move(plant);
  _plant->size = seedlingSize;
  _plant->Movement().ignoreMovementAndCollision = true;
  _lookAtSign = lookAtSign;
  _startTimeOffset = startTimeOffset;
  _lookAtWeightRand = Random::Range(0.5f, 1.0f);
  _lookAtPosRand = Random::Range(0.8f, 1.2f);
  height_ = hiddenY;
  _growDuration =
      std::max(scaleStepByStepAppearCurve.Duration(), translationStepByStepAppearCurve.Duration());
  legGrowingTransform->SetActive(false);
}

// --- Growing

void CloningMachineSeedlingPatch::Water(float strength) {
  if (_hasPopped) return;
  _watered = true;
  _wateredLevel += Time::DeltaTime() * strength;
  if (_wateredLevel <= 1) return;
  _wateredLevel = 0;
  Grow();
}

void CloningMachineSeedlingPatch::Grow() {
  if (_growLevel >= kGrowLevels) return;
  if (_growLevel == 0) Sounds().PlayEffect("cloningSeedlingAppear", Owner().Position());
  const float from = static_cast<float>(_growLevel) / kGrowLevels, to = from + 1.0f / kGrowLevels;
  _growTime = 0;
  _growBaseOffset = Lerp(hiddenY, outY, Clamp01(translationOverallAppearCurve(from)));
  _growTargetOffset = Lerp(hiddenY, outY, Clamp01(translationOverallAppearCurve(to)));
  _growBaseScale = Clamp01(scaleOverallAppearCurve(from));
  _growTargetScale = Clamp01(scaleOverallAppearCurve(to));
  ++_growLevel;
  _lastInteractionTime = now_;
  legGrowingTransform->SetActive(true);
  if (_growLevel == 1) _legAnimation->Play("seedlings_legs_appear");
  if (_growLevel > 1 && _growLevel < kGrowLevels) {
    _legAnimation->Rewind("seedlings_legs_grow");
    _legAnimation->CrossFade("seedlings_legs_grow", 0.1f, PlayMode::kStopAll);
  }
  if (_growLevel == kGrowLevels) PopOutSeedling();
}

void CloningMachineSeedlingPatch::PopOutSeedling() {
  _legAnimation->CrossFade("seedlings_legs_disappear", 0.1f, PlayMode::kStopAll);
  Sounds().PlayEffect("cloningSeedlingFinish", Owner().Position());
  onPop();
  _plant->Reactor().React(ReactionEnum::Jump);
  _poppedOutTime = 0;
}

void CloningMachineSeedlingPatch::StepGrowth(float seconds) {
  if (_growTime < 0) return;
  _growTime += seconds;
  height_ = Lerp(_growBaseOffset, _growTargetOffset, translationStepByStepAppearCurve(_growTime));
  const Vector2 share = scaleStepByStepAppearCurve.Evaluate(_growTime);
  scale_ = {Lerp(_growBaseScale, _growTargetScale, share.x), Lerp(_growBaseScale, _growTargetScale, share.y)};
  if (_growTime <= _growDuration) return;
  _growTime = -1;
  _hasPopped = _growLevel == kGrowLevels;
}

// Under water it quivers, and goes on for the rest of a round.
void CloningMachineSeedlingPatch::Wobble(float seconds) {
  const float duration = wateredScaleLoopCurve.Duration();
  _wateredTime =
      _watered ? Repeat(_wateredTime + seconds, duration) : std::min(duration, _wateredTime + 2 * seconds);
  const Vector2 wobble =
      _wateredTime < duration
          ? wateredScaleLoopCurve.Evaluate(Repeat(_wateredTime + duration * _startTimeOffset, duration))
          : Vector2(1, 1);
  _plant->Stretch({scale_.x * wobble.x, scale_.y * wobble.y});
}

// --- Its legs: roots that carry it as long as it grows, and are ticklish

void CloningMachineSeedlingPatch::MoveLegs(float seconds) {
  _legBlendWeight += ((_watered ? 1.0f : 0.0f) - _legBlendWeight) * Clamp01((_watered ? 8 : 2) * seconds);
  if (_growLevel == 0 || _growLevel == kGrowLevels) return;
  if (_legBlendWeight > 0 && _legBlendWeight < 0.1f) {
    _legBlendWeight = 0;
    _legAnimation->CrossFade("seedlings_legs_idle", 0.2f, PlayMode::kStopAll);
  } else if (_legBlendWeight > 0) {
    _plant->Reactor().React(ReactionEnum::JumpBuildup);
    if (_watered) _legAnimation->Blend("seedlings_legs_tickle", _legBlendWeight, 0);
  }
}

void CloningMachineSeedlingPatch::ShowLegs() {
  legGrowingTransform->SetLocalScale({1, std::max(0.01f, height_ - hiddenY), 1});
  if (_hasPopped && !_legAnimation->IsPlaying()) legGrowingTransform->SetActive(false);
}

// --- Each frame

void CloningMachineSeedlingPatch::Tick() {
  if (!_plant) return;
  const float seconds = Time::DeltaTime();
  now_ += seconds;
  if (legGrowingTransform->IsActive()) ShowLegs();
  if (_exitingTime >= 0) return Exit(seconds);
  if (_hasPopped) {
    Greet(seconds);
  } else {
    StepGrowth(seconds);
    Wobble(seconds);
    MoveLegs(seconds);
    _watered = false;
  }
  _plant->isHidden = _growLevel == 0;
  _plant->Movement().position = Owner().Position() + Vector3(0, height_, 0);
}

void CloningMachineSeedlingPatch::Greet(float seconds) {
  const float before = std::exchange(_poppedOutTime, _poppedOutTime + seconds);
  if (before < 1 && _poppedOutTime >= 1) _plant->Reactor().React(ReactionEnum::Hello, 0.5f);
  if (before < 2 && _poppedOutTime >= 2) _plant->Reactor().React(ReactionEnum::Idle, 0.5f);
}

void CloningMachineSeedlingPatch::Exit(float seconds) {
  const float before = std::exchange(_exitingTime, _exitingTime + seconds);
  if (before >= _exitingStartLookingToTheSideDelay || _exitingTime < _exitingStartLookingToTheSideDelay)
    return;
  _plant->Reactor().LookAtThenReact(_plant->Movement().position + Vector3(5, 0, -5), ReactionEnum::Tap, 0, 5,
                                    Random::Range(0.6f, 1.0f));
}

// --- What it does with the others

void CloningMachineSeedlingPatch::LookAt(const Vector3& position, float lastInteractedTime,
                                         float interactionStartTime) {
  const bool isInterested = lastInteractedTime < 0 ||
                            (now_ - lastInteractedTime < 3 * _startTimeOffset + 2 &&
                             (interactionStartTime < 0 || now_ - interactionStartTime > _startTimeOffset));
  if (isInterested)
    return _plant->Reactor().LookAtThenReact(position + Vector3(_lookAtPosRand, 0, 0), ReactionEnum::None, 0,
                                             5, _lookAtWeightRand);
  const Vector3 aside = Owner().Position() + Vector3(-5 * static_cast<float>(_lookAtSign), 0, -5);
  _plant->Reactor().LookAtThenReact(aside, ReactionEnum::Hello, 0.5f * _startTimeOffset,
                                    2 * _startTimeOffset + 0.5f, 1);
}

void CloningMachineSeedlingPatch::ExitScene(float lookToTheSideDelay, float delay, float duration) {
  _exitingStartLookingToTheSideDelay = lookToTheSideDelay;
  CutsceneSubSet step;
  step.delay = delay;
  step.walkingTime = duration;
  step.spline = exitPath;
  auto exit = std::make_unique<CutSceneLocomotion>(std::make_unique<LocomotionIdle>(), std::vector{step});
  exit->shouldCollide = false;
  CharacterMovement& movement = _plant->Movement();
  movement.SetLocomotion(std::move(exit));
  movement.ignoreMovementAndCollision = false;
  movement.speedBoostModifier = 3;
  _exitingTime = 0;
}

void CloningMachineSeedlingPatch::TurnAway(float delay) {
  const float side = Random::Value() < 0.25f ? -1.0f : 1.0f;
  _plant->Reactor().LookAtThenReact(Owner().Position() + Vector3(side, 0, -5), ReactionEnum::StationDislike,
                                    delay, 20, 1);
}

}  // namespace Greenvat
