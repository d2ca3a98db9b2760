#include "modules/Greenvat/stations/cloning/CloningMachineSeedlingPatch.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Greenvat/character/CutSceneLocomotion.h"
#include "modules/Greenvat/shell/SceneController.h"

using namespace engine;

namespace Greenvat {

void CloningMachineSeedlingPatch::Fields(FieldVisitor& f) {
  f("legs", legs), f("exitPath", exitPath), f("hiddenY", hiddenY), f("outY", outY),
      f("seedlingSize", seedlingSize);
  f("scaleStepByStepAppearCurve", scaleStepByStepAppearCurve),
      f("translationStepByStepAppearCurve", translationStepByStepAppearCurve),
      f("wateredScaleLoopCurve", wateredScaleLoopCurve);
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
}

// --- Growing

float CloningMachineSeedlingPatch::Rise(int level) const {
  return static_cast<float>(level) / static_cast<float>(kGrowLevels);
}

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
  ++_growLevel;
  _growTime = 0;
  _lastInteractionTime = now_;
  if (_growLevel < kGrowLevels) return;
  Sounds().PlayEffect("cloningSeedlingFinish", Owner().Position());
  onPop();
  _plant->Reactor().React(ReactionEnum::Jump);
}

void CloningMachineSeedlingPatch::StepGrowth(float seconds) {
  if (_growTime < 0) return;
  _growTime += seconds;
  const float from = Rise(_growLevel - 1), to = Rise(_growLevel);
  height_ = Lerp(hiddenY, outY, from + (to - from) * translationStepByStepAppearCurve(_growTime));
  scale_ = 0.35f + 0.65f * (from + (to - from) * scaleStepByStepAppearCurve(_growTime));
  if (_growTime <= translationStepByStepAppearCurve.Duration()) return;
  _growTime = -1;
  _hasPopped = _growLevel == kGrowLevels;
}

void CloningMachineSeedlingPatch::Wobble(float seconds) {
  const float duration = wateredScaleLoopCurve.Duration();
  _wateredTime = _watered ? Repeat(_wateredTime + seconds, duration) : _wateredTime + 2 * seconds;
  const float wobbles =
      _wateredTime < duration
          ? wateredScaleLoopCurve(Repeat(_wateredTime + duration * _startTimeOffset, duration))
          : 1;
  _plant->growth = std::max(0.01f, scale_ * wobbles);
  if (_growLevel > 0 && _watered) _plant->Reactor().React(ReactionEnum::JumpBuildup);
  _watered = false;
}

// --- Each frame

void CloningMachineSeedlingPatch::Tick() {
  if (!_plant) return;
  const float seconds = Time::DeltaTime();
  now_ += seconds;
  if (_exitingTime >= 0) {
    const float before = std::exchange(_exitingTime, _exitingTime + seconds);
    if (before < _exitingStartLookingToTheSideDelay && _exitingTime >= _exitingStartLookingToTheSideDelay)
      _plant->Reactor().LookAtThenReact(_plant->Movement().position + Vector3(5, 0, -5), ReactionEnum::Tap, 0,
                                        5, Random::Range(0.6f, 1.0f));
    return ShowLegs(seconds);
  }
  if (_hasPopped) {
    Greet(seconds);
  } else {
    StepGrowth(seconds);
    ShowLegs(seconds);
    Wobble(seconds);
  }
  _plant->isHidden = _growLevel == 0;
  _plant->Movement().position = Owner().Position() + Vector3(0, height_, 0);
}

void CloningMachineSeedlingPatch::Greet(float seconds) {
  const float before = std::exchange(_poppedOutTime, _poppedOutTime + seconds);
  if (before < 1 && _poppedOutTime >= 1) _plant->Reactor().React(ReactionEnum::Hello, 0.5f);
  if (before < 2 && _poppedOutTime >= 2) _plant->Reactor().React(ReactionEnum::Idle, 0.5f);
  ShowLegs(seconds);
}

// Roots carry it as long as it grows, and tickle under water.
void CloningMachineSeedlingPatch::ShowLegs(float seconds) {
  _legBlendWeight += ((_watered ? 1.0f : 0.0f) - _legBlendWeight) * Clamp01((_watered ? 8 : 2) * seconds);
  const bool isShown = _growLevel > 0 && !_hasPopped;
  legs->SetActive(isShown);
  if (!isShown) return;
  legs->SetLocalScale({1, std::max(0.01f, height_ - hiddenY), 1});
  legs->SetLocalEulerAngles({0, 0, 7 * _legBlendWeight * std::sin(now_ * 17)});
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
  const Vector3 aside = Owner().Position() + Vector3(5 * static_cast<float>(_lookAtSign), 0, -5);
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
