/*
 * Plays the list of steps: each frame Tick works on one step, which waits, then looks and walks,
 * then reacts. Walk tells Tick whether the step goes on, and NextAction moves to the next step or
 * gives the plant to the next controller.
 */
#include "modules/Greenvat/character/CutSceneLocomotion.h"

#include "engine/core/Time.h"
#include "modules/Greenvat/character/CharacterPlant.h"

using namespace engine;

namespace Greenvat {

static constexpr float kEnd = 0.999f;

void CutSceneLocomotion::Tick() {
  CutsceneSubSet& step = actions_[curActionIndex_];
  if (step.delay > 0) {
    // The countdown runs in the stored step, and ordering the plant's own position keeps it in
    // place meanwhile.
    step.delay -= Time::DeltaTime();
    locomotionOrder_.position = plant->Movement().position;
    return;
  }
  if (step.lookAt)
    plant->Reactor().LookAtThenReact(step.lookAt->Position() + step.lookAtOffset, ReactionEnum::None, 0, 200,
                                     step.lookAtWeight);
  if (Walk(step)) return;
  if (step.reaction != ReactionEnum::None) plant->Reactor().React(step.reaction, 0, step.reactionTime);
  NextAction();
}

// False when it has arrived.
bool CutSceneLocomotion::Walk(const CutsceneSubSet& step) {
  if (!step.spline) return false;
  if (curTimer_ < step.walkingTime) {
    curTimer_ += Time::DeltaTime();
    const float t = Clamp01(curTimer_ / step.walkingTime),
                share = step.timeToSplineCurve.Empty() ? SmoothStep(0, 1, t) : step.timeToSplineCurve(t);
    if (!step.splineToScaleCurve.Empty()) plant->growth = std::max(0.01f, step.splineToScaleCurve(share));
    locomotionOrder_.position = step.spline->GetPoint(share * kEnd);
    return true;
  }
  // With reachEndBeforeNext the step goes on until the plant is within about 0.32 of the end, the
  // root of 0.1; height doesn't count.
  const Vector3 away = step.spline->GetPoint(kEnd) - plant->Movement().position;
  return step.reachEndBeforeNext && away.x * away.x + away.z * away.z >= 0.1f;
}

// The next controller takes this one's place, so nothing of it may be used afterwards.
void CutSceneLocomotion::NextAction() {
  curTimer_ = 0;
  if (++curActionIndex_ < actions_.size()) return;
  // A local copy, so the call below doesn't read a member after the hand-over.
  const Action complete = OnComplete;
  const std::unique_ptr<CharacterLocomotionController> self =
      plant->Movement().TakeOver(std::move(nextLocomotion_));
  complete();
}

void CutSceneLocomotion::UpdateShouldStartFlying(FlyingState& flyingState) {
  if (!canFly) return;
  const Vector3 place = plant->Movement().position;
  // More than 0.5 above the floor it should fly even when its order doesn't ask for it.
  const bool isHigh = place.y - plant->Room().GetFloorInfoBelowPosition(place).point.y > 0.5f;
  UpdateFlyingState(flyingState, ShouldFlyBasedOnOrder() || isHigh);
}

}  // namespace Greenvat
