/*
 * Flies a bird from point to point, brings it down to its perch and lets it peck there until its
 * idle time is over. Near a target the move step chooses the next one; on the way in it aims first
 * behind the perch, then at it. Landing sets PECKING before it switches to IDLE, because the idle
 * step's Update returns at once in other flying states.
 */
#include "modules/Wildmere/animals/FlyerSteps.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "modules/Wildmere/animals/FlyerBehaviour.h"
#include "modules/Wildmere/land/NatureController.h"

using namespace engine;

namespace Wildmere {

static constexpr float kTurn = 200;  // degrees a second

FlyerMoveBehaviour::FlyerMoveBehaviour(FlyerBehaviour& bird) : AnimalMoveBehaviour(bird), flyer_(bird) {}

void FlyerMoveBehaviour::Start() { timeToGlide_ = Draw(flyer_.GlideInterval); }

void FlyerMoveBehaviour::Update() {
  flyer_.StandAsHighAsPerch();
  if (flyer_.flyingState == FlyingState::FLYING_IN)
    FlyIn();
  else if (flyer_.flyingState == FlyingState::FLYING)
    Fly();
}

void FlyerMoveBehaviour::Fly() {
  towardsTree_ = false;
  if (timeToGlide_ > 0) {
    if ((timeToGlide_ -= Time::DeltaTime()) <= 0) context.PlayAnimation(flyer_.GlideAnimation, 0.5f, true);
  } else if (!context.HasActiveAnimation()) {
    timeToGlide_ = Draw(flyer_.GlideInterval);
  }
  if (MapDistance(Mover().position, Mover().target) >= 5) return;
  if (flyer_.TargetTree())
    flyer_.StopInTree(*flyer_.TargetTree());
  else if (Random::Value() < flyer_.FlyToTreeProbability)
    flyer_.FlyToNearestTree();
  else
    flyer_.FlyAround();
}

// Straight to the perch; who is too high goes round until it is low enough, and comes in from behind.
void FlyerMoveBehaviour::FlyIn() {
  if (!flyer_.TargetTree()) return flyer_.FlyAround();
  Movement& mover = Mover();
  const Vector3 perch = flyer_.Perch(), behind = flyer_.originalTarget;
  // Comes down by circling: 5 above and 10 away from the point behind the perch, it aims 3 to 4
  // ahead of that point and so flies past it. Once towardsTree_ is set this is skipped, or a
  // change in height could break off the approach.
  if (!towardsTree_ && mover.position.y - behind.y > 3 && MapDistance(mover.position, behind) > 3)
    return mover.UpdateTarget(behind + mover.forward * Random::Range(3.0f, 4.0f));
  if (IsHeadingForPerch()) return Land();
  towardsTree_ = true;
  // Taken before UpdateTarget, which overwrites both the target and finished.
  const bool wasNear = Distance(mover.position, mover.target) < 5;
  mover.UpdateTarget(behind);
  if (wasNear || mover.finished) mover.UpdateTarget(perch);
}

// Perches at the edge of the map may lie beyond it.
bool FlyerMoveBehaviour::IsHeadingForPerch() const {
  // UpdateTarget shifts its target into the map with the same call, so the raw perch might never
  // match.
  const Vector3 perch = NatureController::Instance()->PosSafe(flyer_.Perch(), Mover().Radius());
  return flyer_.flyingState == FlyingState::FLYING_IN && MapDistance(Mover().target, perch) < 0.01f;
}

void FlyerMoveBehaviour::Land() {
  if (!Mover().finished) return;
  Mover().Stand();
  flyer_.flyingState = FlyingState::PECKING;
  Log::Info("[Wildmere] a bird sits down");
  towardsTree_ = false;
  context.SwitchState(AnimationState::IDLE);
}

void FlyerMoveBehaviour::LateUpdate() {
  if (flyer_.TargetTree() && IsHeadingForPerch())
    Mover().RotateTowards(flyer_.PerchRotation(), kTurn * Time::DeltaTime());
}

// --- Perched

FlyerIdleBehaviour::FlyerIdleBehaviour(FlyerBehaviour& bird)
    : AnimalIdleBehaviour(bird), flyer_(bird), timeToPeck_(Draw(bird.PeckInterval)) {}

void FlyerIdleBehaviour::Start() {
  if (!flyer_.TargetTree() || Distance(Mover().position, flyer_.Perch()) > 3) flyer_.FlyToNearestTree();
  // The next Update or so counts this down to zero, so it pecks soon after landing.
  timeToPeck_ = Time::DeltaTime();
}

void FlyerIdleBehaviour::Update() {
  if (flyer_.flyingState != FlyingState::PECKING || !flyer_.TargetTree()) return;
  flyer_.StandAsHighAsPerch();
  Mover().RotateTowards(flyer_.PerchRotation(), kTurn * Time::DeltaTime());
  if (timeToPeck_ > 0) {
    if ((timeToPeck_ -= Time::DeltaTime()) <= 0)
      context.PlayAnimation(Any(flyer_.PeckAnimations), 0.5f, true);
  } else if (!context.HasActiveAnimation()) {
    // Asked only between two pecks, so none is cut short by this.
    if (context.timeInState > context.maxIdleTime) return flyer_.FlyAround();
    timeToPeck_ = Draw(flyer_.PeckInterval);
  }
}

void FlyerIdleBehaviour::LateUpdate() {
  // Closes the gap left by landing, where Place takes up to 0.5 from the target as there: at 2 a
  // second that needs a quarter of a second.
  if (flyer_.TargetTree()) Mover().MoveTowards(flyer_.Perch(), 2 * Time::DeltaTime());
}

}  // namespace Wildmere
