/*
 * Raises one seedling from watering to its walk out. Water fills a level, a full level starts a
 * step of Grow, and Tick plays the step as height and scale until the last one pops the seedling;
 * then it greets, and after ExitScene the exit takes over. Tick does nothing until SetPlant has
 * given it a plant. A negative growTime_ means that no step is running, and watered_ holds for a
 * single Tick, so water has to come each frame.
 */
#include "modules/Greenvat/stations/cloning/CloningMachineSeedlingPatch.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Greenvat/character/CutSceneLocomotion.h"
#include "modules/Greenvat/game/SceneController.h"

using namespace engine;

namespace Greenvat {

void CloningMachineSeedlingPatch::Fields(FieldVisitor& f) {
  f("legGrowingTransform", legGrowingTransform), f("legAnimation", legAnimation), f("exitPath", exitPath);
  f("hiddenY", hiddenY), f("outY", outY), f("seedlingSize", seedlingSize);
  f("scaleStepByStepAppearCurve", scaleStepByStepAppearCurve),
      f("translationStepByStepAppearCurve", translationStepByStepAppearCurve),
      f("wateredScaleLoopCurve", wateredScaleLoopCurve);
  f("scaleOverallAppearCurve", scaleOverallAppearCurve),
      f("translationOverallAppearCurve", translationOverallAppearCurve);
}

void CloningMachineSeedlingPatch::SetPlant(Ref<CharacterPlant> plant, int lookAtSign, float startTimeOffset) {
  plant_ = std::move(plant);
  plant_->size = seedlingSize;
  plant_->Movement().ignoreMovementAndCollision = true;
  lookAtSign_ = lookAtSign;
  startTimeOffset_ = startTimeOffset;
  lookAtWeightRand_ = Random::Range(0.5f, 1.0f);
  lookAtPosRand_ = Random::Range(0.8f, 1.2f);
  height_ = hiddenY;
  growDuration_ =
      std::max(scaleStepByStepAppearCurve.Duration(), translationStepByStepAppearCurve.Duration());
  legGrowingTransform->SetActive(false);
}

// --- Growing

void CloningMachineSeedlingPatch::Water(float strength) {
  if (hasPopped_) return;
  watered_ = true;
  // The strength is a fill per second: 2 fills a level in half a second. What goes over 1 is
  // dropped, not carried into the next level.
  wateredLevel_ += Time::DeltaTime() * strength;
  if (wateredLevel_ <= 1) return;
  wateredLevel_ = 0;
  Grow();
}

void CloningMachineSeedlingPatch::Grow() {
  if (growLevel_ >= kGrowLevels) return;
  if (growLevel_ == 0) Sounds().PlayEffect("cloningSeedlingAppear", Owner().Position());
  // Taken before growLevel_ goes up: of N levels, step n runs from n/N to (n + 1)/N on the overall
  // curves, so each step begins where the last was to end.
  const float from = static_cast<float>(growLevel_) / kGrowLevels, to = from + 1.0f / kGrowLevels;
  growTime_ = 0;
  growBaseOffset_ = Lerp(hiddenY, outY, Clamp01(translationOverallAppearCurve(from)));
  growTargetOffset_ = Lerp(hiddenY, outY, Clamp01(translationOverallAppearCurve(to)));
  growBaseScale_ = Clamp01(scaleOverallAppearCurve(from));
  growTargetScale_ = Clamp01(scaleOverallAppearCurve(to));
  ++growLevel_;
  lastInteractionTime_ = now_;
  legGrowingTransform->SetActive(true);
  if (growLevel_ == 1) legAnimation->Play("seedlings_legs_appear");
  if (growLevel_ > 1 && growLevel_ < kGrowLevels) {
    legAnimation->Rewind("seedlings_legs_grow");
    legAnimation->CrossFade("seedlings_legs_grow", 0.1f, PlayMode::kStopAll);
  }
  if (growLevel_ == kGrowLevels) PopOutSeedling();
}

void CloningMachineSeedlingPatch::PopOutSeedling() {
  legAnimation->CrossFade("seedlings_legs_disappear", 0.1f, PlayMode::kStopAll);
  Sounds().PlayEffect("cloningSeedlingFinish", Owner().Position());
  onPop();
  plant_->Reactor().React(ReactionEnum::Jump);
  // hasPopped_ stays false for now: the last step still has to play, and StepGrowth sets it at its
  // end.
  poppedOutTime_ = 0;
}

void CloningMachineSeedlingPatch::StepGrowth(float seconds) {
  if (growTime_ < 0) return;
  growTime_ += seconds;
  height_ = Lerp(growBaseOffset_, growTargetOffset_, translationStepByStepAppearCurve(growTime_));
  const Vector2 share = scaleStepByStepAppearCurve.Evaluate(growTime_);
  scale_ = {Lerp(growBaseScale_, growTargetScale_, share.x), Lerp(growBaseScale_, growTargetScale_, share.y)};
  if (growTime_ <= growDuration_) return;
  growTime_ = -1;
  hasPopped_ = growLevel_ == kGrowLevels;
}

// Under water it quivers, and goes on for the rest of a round.
void CloningMachineSeedlingPatch::Wobble(float seconds) {
  const float duration = wateredScaleLoopCurve.Duration();
  // Once dry, it runs to the end of the round at double speed: with a duration of 1 s and 0.4
  // reached, that takes 0.3 s.
  wateredTime_ =
      watered_ ? Repeat(wateredTime_ + seconds, duration) : std::min(duration, wateredTime_ + 2 * seconds);
  // The offset shifts the phase, so patches with different offsets don't quiver in step: offset
  // 0.3 at 0.4 of a 1 s round reads the curve at 0.7.
  const Vector2 wobble =
      wateredTime_ < duration
          ? wateredScaleLoopCurve.Evaluate(Repeat(wateredTime_ + duration * startTimeOffset_, duration))
          : Vector2(1, 1);
  plant_->Stretch({scale_.x * wobble.x, scale_.y * wobble.y});
}

// --- Its legs: roots that carry it as long as it grows, and are ticklish

void CloningMachineSeedlingPatch::MoveLegs(float seconds) {
  // Rises fast under water and fades slower: a frame of 0.05 s covers 40% of the gap when wet and
  // 10% when dry.
  legBlendWeight_ += ((watered_ ? 1.0f : 0.0f) - legBlendWeight_) * Clamp01((watered_ ? 8 : 2) * seconds);
  if (growLevel_ == 0 || growLevel_ == kGrowLevels) return;
  // The fade alone only nears zero; cutting it off below 0.1 lets the change to idle happen once
  // instead of each dry frame.
  if (legBlendWeight_ > 0 && legBlendWeight_ < 0.1f) {
    legBlendWeight_ = 0;
    legAnimation->CrossFade("seedlings_legs_idle", 0.2f, PlayMode::kStopAll);
  } else if (legBlendWeight_ > 0) {
    plant_->Reactor().React(ReactionEnum::JumpBuildup);
    if (watered_) legAnimation->Blend("seedlings_legs_tickle", legBlendWeight_, 0);
  }
}

void CloningMachineSeedlingPatch::ShowLegs() {
  // The legs reach from hiddenY up to the seedling; 0.01 keeps their scale from zero or below.
  legGrowingTransform->SetLocalScale({1, std::max(0.01f, height_ - hiddenY), 1});
  if (hasPopped_ && !legAnimation->IsPlaying()) legGrowingTransform->SetActive(false);
}

// --- Each frame

void CloningMachineSeedlingPatch::Tick() {
  if (!plant_) return;
  const float seconds = Time::DeltaTime();
  now_ += seconds;
  if (legGrowingTransform->IsActive()) ShowLegs();
  // From here on the exit path moves the plant; going on would set its position back to the patch.
  if (exitingTime_ >= 0) return Exit(seconds);
  if (hasPopped_) {
    Greet(seconds);
  } else {
    StepGrowth(seconds);
    Wobble(seconds);
    MoveLegs(seconds);
    watered_ = false;
  }
  plant_->isHidden = growLevel_ == 0;
  plant_->Movement().position = Owner().Position() + Vector3(0, height_, 0);
}

void CloningMachineSeedlingPatch::Greet(float seconds) {
  // Compares the time before and after the frame, so each reaction comes once however long the
  // frame is: going from 0.98 to 1.01 brings Hello.
  const float before = std::exchange(poppedOutTime_, poppedOutTime_ + seconds);
  if (before < 1 && poppedOutTime_ >= 1) plant_->Reactor().React(ReactionEnum::Hello, 0.5f);
  if (before < 2 && poppedOutTime_ >= 2) plant_->Reactor().React(ReactionEnum::Idle, 0.5f);
}

void CloningMachineSeedlingPatch::Exit(float seconds) {
  const float before = std::exchange(exitingTime_, exitingTime_ + seconds);
  // Passes once, in the frame that crosses the delay. A delay of 0 or less gives no glance.
  if (before >= exitingStartLookingToTheSideDelay_ || exitingTime_ < exitingStartLookingToTheSideDelay_)
    return;
  plant_->Reactor().LookAtThenReact(plant_->Movement().position + Vector3(5, 0, -5), ReactionEnum::Tap, 0, 5,
                                    Random::Range(0.6f, 1.0f));
}

// --- What it does with the others

void CloningMachineSeedlingPatch::LookAt(const Vector3& position, float lastInteractedTime,
                                         float interactionStartTime) {
  // With an offset of 0.5, interest begins 0.5 s after the touch began and lasts 3.5 s after its
  // last moment. A negative last time always counts as interest, and a negative start skips the
  // wait.
  const bool isInterested = lastInteractedTime < 0 ||
                            (now_ - lastInteractedTime < 3 * startTimeOffset_ + 2 &&
                             (interactionStartTime < 0 || now_ - interactionStartTime > startTimeOffset_));
  if (isInterested)
    return plant_->Reactor().LookAtThenReact(position + Vector3(lookAtPosRand_, 0, 0), ReactionEnum::None, 0,
                                             5, lookAtWeightRand_);
  const Vector3 aside = Owner().Position() + Vector3(-5 * static_cast<float>(lookAtSign_), 0, -5);
  plant_->Reactor().LookAtThenReact(aside, ReactionEnum::Hello, 0.5f * startTimeOffset_,
                                    2 * startTimeOffset_ + 0.5f, 1);
}

void CloningMachineSeedlingPatch::ExitScene(float lookToTheSideDelay, float delay, float duration) {
  exitingStartLookingToTheSideDelay_ = lookToTheSideDelay;
  CutsceneSubSet step;
  step.delay = delay;
  step.walkingTime = duration;
  step.spline = exitPath;
  auto exit = std::make_unique<CutSceneLocomotion>(std::make_unique<LocomotionIdle>(), std::vector{step});
  exit->shouldCollide = false;
  CharacterMovement& movement = plant_->Movement();
  movement.SetLocomotion(std::move(exit));
  // Lifts the flag that SetPlant raised, as the plant now has to move along its path.
  movement.ignoreMovementAndCollision = false;
  movement.speedBoostModifier = 3;
  exitingTime_ = 0;
}

void CloningMachineSeedlingPatch::TurnAway(float delay) {
  // About one in four turns to the side of lower x, the others to that of higher x.
  const float side = Random::Value() < 0.25f ? -1.0f : 1.0f;
  plant_->Reactor().LookAtThenReact(Owner().Position() + Vector3(side, 0, -5), ReactionEnum::StationDislike,
                                    delay, 20, 1);
}

}  // namespace Greenvat
