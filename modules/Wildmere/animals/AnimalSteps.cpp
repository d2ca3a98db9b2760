/*
 * Runs the steps that animals have in common: standing, looking round, walking, leaving the map
 * and moving to a new home. A step gives the Mover a target at its start, watches in Update for
 * arrival or for too much time, and then switches the state of the shared context or removes the
 * animal. The two leaving steps fill in the Awaken methods, so BehaviourBase can hold them back
 * until a sleeping animal has woken.
 */
#include "modules/Wildmere/animals/AnimalSteps.h"

#include "engine/core/Time.h"
#include "modules/Wildmere/animals/AnimalBehaviour.h"
#include "modules/Wildmere/land/NatureController.h"

using namespace engine;

namespace Wildmere {

// Seconds that an animal may spend on leaving or emigrating before it is given up.
static constexpr float kTooLong = 20;

Movement& BehaviourBase::Mover() const { return context.Mover(); }
AnimalGameObject& BehaviourBase::Animal() const { return context.Animal(); }

void BehaviourBase::Start() {
  // With the flag set nothing starts here; SleepUpdate makes up for it once the animal is awake.
  if (!waitForWakeUp_) AwakenStart();
}
void BehaviourBase::Update() { waitForWakeUp_ ? SleepUpdate() : AwakenUpdate(); }
void BehaviourBase::SleepUpdate() {
  // The flag falls before AwakenStart runs, so the start happens once and the next Update goes to
  // AwakenUpdate.
  if (context.IsActive(context.wakeUpAnimationName)) return;
  waitForWakeUp_ = false;
  AwakenStart();
}

// --- Standing

void AnimalIdleBehaviour::Start() { Mover().WalkTo(Mover().position); }
void AnimalIdleBehaviour::Update() {
  if (context.timeInState <= context.maxIdleTime) return;
  if (Random::Value() > 0.5f) return context.SwitchState(AnimationState::LOOK);
  // The target is set before the switch, because AnimalMoveBehaviour has no start of its own and
  // just waits for the Mover to finish.
  Mover().MoveTo(context.GetPositionInRange(5, 2, true));
  context.SwitchState(AnimationState::MOVE);
}

void AnimalLookAroundBehaviour::LookAround(float fadeLength) {
  CanThink = true;
  Mover().WalkTo(Mover().position);
  context.PlayAnimation(Any(context.lookAroundAnimations), fadeLength, false);
}
void AnimalLookAroundBehaviour::Start() { LookAround(0.1f); }
void AnimalLookAroundBehaviour::Update() {
  // Ends when the clip is over or when maxTimeInState has passed, whichever comes first.
  if (context.HasActiveAnimation() && context.timeInState <= context.maxTimeInState) return;
  Mover().MoveTo(context.GetPositionInRange(5, 2, true));
  context.SwitchState(AnimationState::MOVE);
}

void AnimalMoveBehaviour::Update() {
  if (!Mover().finished) return;
  Mover().Stand();
  context.SwitchState(AnimationState::IDLE);
}

// --- Leaving

void AnimalDieBehaviour::AwakenStart() {
  context.diePoint = NatureController::Instance()->GetClosesEdge(Mover().position);
  Mover().RunTo(context.diePoint);
}
void AnimalDieBehaviour::AwakenUpdate() {
  Mover().fatigueCoeficient = MoveTowards(Mover().fatigueCoeficient, 1, Time::DeltaTime());
  context.BehaviourChangerUpdate();
  // The distance grows with the animal: a CollisionRadius of 0.5 lets it go within 3 units of the
  // edge. The time limit catches those that can't get there.
  if (context.timeInState > kTooLong ||
      MapDistance(Mover().position, context.diePoint) < 6 * Animal().CollisionRadius)
    Animal().RemoveMe();
  Mover().UpdateTarget(context.diePoint);
}

void AnimalEmigrateBehaviour::AwakenStart() { Mover().RunTo(context.emigrationPoint); }
void AnimalEmigrateBehaviour::AwakenUpdate() {
  context.BehaviourChangerUpdate();
  // The call above can change the state. Going on would then steer towards a home that no longer
  // matters and could switch the state a second time.
  if (context.State() != AnimationState::EMIGRATE) return;
  Mover().UpdateTarget(context.emigrationPoint);
  Mover().fatigueCoeficient = Lerp(Mover().fatigueCoeficient, 1, Time::DeltaTime());
  // Time is tested before distance, so a latecomer leaves the map even if it has just arrived.
  // Both ways clear the point before they switch.
  if (context.timeInState > kTooLong) {
    context.emigrationPoint = {};
    context.SwitchState(AnimationState::DIE);
  } else if (MapDistance(Mover().position, context.emigrationPoint) < context.emigrationRadius_) {
    context.emigrationPoint = {};
    Mover().Stand();
    context.SwitchState(AnimationState::IDLE);
  }
}

}  // namespace Wildmere
