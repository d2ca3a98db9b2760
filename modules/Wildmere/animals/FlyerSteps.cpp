#include "modules/Wildmere/animals/FlyerSteps.h"

#include "engine/core/Time.h"
#include "modules/Wildmere/animals/FlyerBehaviour.h"

using namespace engine;

namespace Wildmere {

static constexpr float kTurn = 200;  // degrees a second

FlyerMoveBehaviour::FlyerMoveBehaviour(FlyerBehaviour& bird) : AnimalMoveBehaviour(bird), flyer(bird) {}

void FlyerMoveBehaviour::Start() { timeToGlide = Draw(flyer.GlideInterval); }

void FlyerMoveBehaviour::Update() {
  flyer.StandAsHighAsPerch();
  if (flyer.flyingState == FlyingState::FLYING_IN)
    FlyIn();
  else if (flyer.flyingState == FlyingState::FLYING)
    Fly();
}

void FlyerMoveBehaviour::Fly() {
  towardsTree = false;
  if (timeToGlide > 0) {
    if ((timeToGlide -= Time::DeltaTime()) <= 0) context.PlayAnimation(flyer.GlideAnimation, 0.5f, true);
  } else if (!context.HasActiveAnimation()) {
    timeToGlide = Draw(flyer.GlideInterval);
  }
  if (MapDistance(Mover().position, Mover().target) >= 5) return;
  if (flyer.TargetTree())
    flyer.StopInTree(*flyer.TargetTree());
  else if (Random::Value() < flyer.FlyToTreeProbability)
    flyer.FlyToNearestTree();
  else
    flyer.FlyAround();
}

// Round until it is low enough, then from behind onto the perch.
void FlyerMoveBehaviour::FlyIn() {
  if (!flyer.TargetTree()) return flyer.FlyAround();
  Movement& mover = Mover();
  const Vector3 perch = flyer.Perch(), behind = flyer.originalTarget;
  if (!towardsTree && mover.position.y - behind.y > 3 && MapDistance(mover.position, behind) > 3)
    return mover.UpdateTarget(behind + mover.forward * Random::Range(3.0f, 4.0f));
  if (towardsTree && MapDistance(mover.target, perch) < 0.01f) return Land();
  towardsTree = true;
  const bool wasNear = Distance(mover.position, mover.target) < 5;
  mover.UpdateTarget(behind);
  if (wasNear || mover.finished) mover.UpdateTarget(perch);
}

void FlyerMoveBehaviour::Land() {
  Mover().RotateTowards(flyer.PerchRotation(), kTurn * Time::DeltaTime());
  if (!Mover().finished) return;
  Mover().Stand();
  flyer.flyingState = FlyingState::PECKING;
  towardsTree = false;
  context.SwitchState(AnimationState::IDLE);
}

// --- Perched

FlyerIdleBehaviour::FlyerIdleBehaviour(FlyerBehaviour& bird)
    : AnimalIdleBehaviour(bird), flyer(bird), timeToPeck(Draw(bird.PeckInterval)) {}

void FlyerIdleBehaviour::Start() {
  if (!flyer.TargetTree() || Distance(Mover().position, flyer.Perch()) > 3) flyer.FlyToNearestTree();
  timeToPeck = Time::DeltaTime();
}

void FlyerIdleBehaviour::Update() {
  if (flyer.flyingState != FlyingState::PECKING || !flyer.TargetTree()) return;
  flyer.StandAsHighAsPerch();
  Mover().RotateTowards(flyer.PerchRotation(), kTurn * Time::DeltaTime());
  if (timeToPeck > 0) {
    if ((timeToPeck -= Time::DeltaTime()) <= 0) context.PlayAnimation(Any(flyer.PeckAnimations), 0.5f, true);
  } else if (!context.HasActiveAnimation()) {
    if (context.timeInState > context.maxIdleTime) return flyer.FlyAround();
    timeToPeck = Draw(flyer.PeckInterval);
  }
}

void FlyerIdleBehaviour::LateUpdate() {
  if (flyer.TargetTree()) Mover().MoveTowards(flyer.Perch(), 2 * Time::DeltaTime());
}

}  // namespace Wildmere
