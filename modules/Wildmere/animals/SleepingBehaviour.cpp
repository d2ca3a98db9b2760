/*
 * Takes an animal to a tree, puts it to sleep there and gets it up again. The state carries it
 * along: walking to the spot, lying down, sleeping, waking, then IDLE. In deep water it wanders
 * instead, and after five seconds out of it starts over. Ending this while it is asleep plays the
 * waking first, so End can answer false and EndUpdate tells when the animation is over.
 */
#include "modules/Wildmere/animals/SleepingBehaviour.h"

#include "engine/core/Time.h"
#include "modules/Wildmere/animals/AnimalBehaviour.h"
#include "modules/Wildmere/animals/Bones.h"
#include "modules/Wildmere/effects/Effects.h"
#include "modules/Wildmere/plants/TreeController.h"

using namespace engine;

namespace Wildmere {

void SleepingBehaviour::AwakenStart() {
  GoToSleepSpot();
  // Drawn once for the whole sleep: about four in ten show the effect.
  showsSleep_ = Random::Value() < 0.4f;
}

void SleepingBehaviour::GoToSleepSpot() {
  context.SetIdleAnimation({});
  const Vector3 here = Mover().position;
  const TreeObjectInstance* tree = TreeController::Instance()->NearestTree(OnMap(here));
  // Without a tree it lies down where it is, but not while swimming.
  if (!tree) {
    if (Mover().IsSwiming()) return context.SwitchState(AnimationState::IDLE);
    return FallAsleep();
  }
  // Both radii together put it beside the trunk instead of in it.
  const Vector2 beside = Heading(Random::Range(0.0f, 360.0f)) * (Animal().Radius + tree->CollisionRadius);
  sleepSpot_ = tree->Positions + InWorld(beside);
  state_ = State::WALKING_TO_SLEEP_SPOT;
  MapDistance(here, sleepSpot_) > 10 ? Mover().RunTo(sleepSpot_) : Mover().MoveTo(sleepSpot_);
}

void SleepingBehaviour::FallAsleep() {
  context.SetIdleAnimation({});
  CanThink = false;
  context.PlayAnimation(context.goToSleepAnimationName, 0.2f, true);
  Mover().Stand();
  state_ = State::GOING_TO_SLEEP;
  wakeCheckTimer_ = context.sleepCheckPeriod;
  // The sleeping pose waits until the lying down has blended in, and by then it may have been
  // woken, hence the test.
  context.CallAfter(
      0.2f,
      [this] {
        if (IsAsleep()) context.SetIdleAnimation(context.sleepAnimationName);
      },
      "Lie");
}

void SleepingBehaviour::WakeUp(float fadeLength) {
  state_ = State::WAKING_UP;
  context.PlayAnimation(context.wakeUpAnimationName, fadeLength, true);
  context.CallAfter(
      fadeLength, [this] { context.SetIdleAnimation({}); }, "Rise");
}

void SleepingBehaviour::AwakenUpdate() {
  context.BehaviourChangerUpdate();
  // The call above may have switched the state, and then this step must not steer any more.
  if (context.State() != AnimationState::SLEEP) return;
  Movement& mover = Mover();
  mover.fatigueCoeficient = Lerp(mover.fatigueCoeficient, 1, Time::DeltaTime());
  if (mover.swimingBlend >= 1) {
    state_ = State::WALKING;
    context.SetIdleAnimation({});
    mover.Wander = true;
    mover.UpdateTarget(mover.position + mover.forward);
    timeOutsideWater_ = 0;
  } else if (state_ == State::WALKING_TO_SLEEP_SPOT) {
    mover.UpdateTarget(sleepSpot_);
    // For a radius of 0.6 the second test holds within 3 units of the spot.
    if (mover.finished || MapDistance(mover.position, sleepSpot_) < 5 * Animal().Radius) FallAsleep();
  } else if (state_ == State::WALKING) {
    mover.UpdateTarget(mover.position + mover.forward);
    if ((timeOutsideWater_ += Time::DeltaTime()) <= 5) return;
    mover.Wander = false;
    Start();
  } else {
    mover.Stand();
    Lie();
  }
}

// Until it is its time no more.
void SleepingBehaviour::Lie() {
  if (state_ == State::WAKING_UP) {
    if (context.IsActive(context.wakeUpAnimationName)) return;
    state_ = State::WALKING;
    if (!context.PendingMovement()) context.SwitchState(AnimationState::IDLE);
  } else if (state_ == State::SLEEPING) {
    context.SetIdleAnimation(context.sleepAnimationName);
    // Later checks come one to three periods apart; between them it sleeps on even when its time
    // is over.
    if ((wakeCheckTimer_ -= Time::DeltaTime()) >= 0) return;
    if (!context.IsSleepingTime()) WakeUp(0.5f);
    wakeCheckTimer_ = context.sleepCheckPeriod * Random::Range(1.0f, 3.0f);
  } else if (!context.IsActive(context.goToSleepAnimationName)) {
    state_ = State::SLEEPING;
  }
}

bool SleepingBehaviour::End() {
  Mover().Wander = false;
  if (IsAsleep()) {
    context.SetIdleAnimation(context.sleepAnimationName);
    WakeUp(0.2f * context.LengthOf(context.wakeUpAnimationName));
  }
  showsSleep_ = false;
  // WakeUp above has set WAKING_UP, so a sleeper is not done at once.
  return state_ != State::WAKING_UP;
}
bool SleepingBehaviour::EndUpdate() {
  Mover().Stand();
  return !context.IsActive(context.wakeUpAnimationName);
}

void SleepingBehaviour::Breathe() {
  const Ref<Bones>& bones = Animal().ActiveBones;
  if (state_ == State::SLEEPING && Animal().AnimateFx && showsSleep_ && bones && bones->NoseBone)
    Effects::Fire("SleepEffect", bones->NoseBone->Position());
}

}  // namespace Wildmere
