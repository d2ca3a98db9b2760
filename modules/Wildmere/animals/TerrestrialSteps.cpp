/*
 * Runs the ground animal's inner steps (idling, walking, running) and two outer ones, looking
 * around and moving. The inner steps choose somewhere to go, then let BehaviourChangerUpdate find
 * a reason for something else each frame. While the animal moves, TerrestrialMoveBehaviour drives
 * them: it looks after hunter, quarry and herd, works out fatigue, then updates the current inner
 * step. Its chase clock is advanced from outside, through WantsToChase.
 */
#include "modules/Wildmere/animals/TerrestrialSteps.h"

#include "engine/core/Time.h"
#include "modules/Wildmere/animals/TerrestrialBehaviour.h"
#include "modules/Wildmere/motion/Ease.h"

using namespace engine;

namespace Wildmere {

TerrestrialBaseBehaviour::TerrestrialBaseBehaviour(TerrestrialBehaviour& animal)
    : BehaviourBase(animal), terrestrial(animal) {}

void TerrestrialIdleBehaviour::Update() {
  CanThink = true;
  if (context.timeInState <= context.maxIdleTime) return context.BehaviourChangerUpdate();
  // Past the idle time, three in ten look around and the rest move a little.
  if (Random::Value() < 0.3f) return context.SwitchState(AnimationState::LOOK);
  Mover().MoveTo(context.GetPositionInRange(5, 2, true));
  // It goes on with this while it moves, and thinks again after a while.
  context.SwitchState(AnimationState::MOVE);
  context.timeInState = 0;
}

void TerrestrialWalkBehaviour::Start() {
  CanThink = true;
  Mover().WalkTo(context.GetPositionInRange(5, 2, true));
}
void TerrestrialWalkBehaviour::Update() {
  context.BehaviourChangerUpdate();
  // The call before may already have replaced this step. That does no harm, as CheckStuck works on
  // the animal and not on the step.
  terrestrial.CheckStuck();
}
void TerrestrialRunBehaviour::Start() {
  CanThink = true;
  Mover().RunTo(context.GetPositionInRange(5, 2, true));
}
void TerrestrialRunBehaviour::Update() {
  context.BehaviourChangerUpdate();
  terrestrial.CheckStuck();
}

// --- Looking around

TerrestrialLookAroundBehaviour::TerrestrialLookAroundBehaviour(TerrestrialBehaviour& animal)
    : AnimalLookAroundBehaviour(animal), terrestrial_(animal) {}

void TerrestrialLookAroundBehaviour::Update() {
  // A clip that is still playing holds the animal here, but not beyond maxTimeInState.
  if (context.HasActiveAnimation() && context.timeInState <= context.maxTimeInState) return;
  // With a WalkProbability of 0.8, one in five runs off; one that has a leader always walks.
  if (Random::Value() > Mover().WalkProbability && !Mover().leader) {
    // Switched first, because the start of a run sets a nearer target, which the next line
    // replaces.
    terrestrial_.SwitchTerrestrialState(TerrestrialState::RUN);
    Mover().RunTo(context.GetPositionInRange(30, 20, true));
  } else {
    terrestrial_.SwitchTerrestrialState(TerrestrialState::WALK);
    Mover().WalkTo(context.GetPositionInRange(5, 2, true));
  }
}
bool TerrestrialLookAroundBehaviour::End() {
  context.StopAnimation();
  return true;
}

// --- Moving

TerrestrialMoveBehaviour::TerrestrialMoveBehaviour(TerrestrialBehaviour& animal)
    : AnimalMoveBehaviour(animal), terrestrial_(animal) {}

void TerrestrialMoveBehaviour::ComputePlayTimes() {
  playTime_ = 0;
  playPeriodRange_ = Draw(terrestrial_.PlayPeriodRange);
  // A moment on the play clock, not a length: a period of 10 and a draw of 4 make the game end at
  // 14.
  playDuration_ = playPeriodRange_ + Draw(terrestrial_.PlayDurationRange);
}
// Young ones run about longer and rest for less.
void TerrestrialMoveBehaviour::ComputeMovingTimes(bool kid) {
  movementDuration_ = Draw(terrestrial_.MovementDurationRange) * (kid ? 2 : 1);
  movementPeriod_ = Draw(terrestrial_.MovementPeriodRange) * (kid ? 0.5f : 1);
  // A random start keeps animals that set off together from tiring together.
  movingTime_ = Random::Range(0.0f, movementDuration_);
}
void TerrestrialMoveBehaviour::ComputeChaseTimes(bool kid) {
  chaseTime_ = 0;
  chaseDuration_ = Draw(terrestrial_.ChaseDurationRange) * (kid ? 2 : 1);
  chasePeriod_ = Draw(terrestrial_.ChasePeriodRange) * (kid ? 0.5f : 1);
}
void TerrestrialMoveBehaviour::Start() {
  const bool kid = !Animal().IsAdult();
  ComputePlayTimes();
  ComputeMovingTimes(kid);
  ComputeChaseTimes(kid);
}

// Not a mere question: each call adds the frame's time to the chase clock.
bool TerrestrialMoveBehaviour::WantsToChase() {
  chaseTime_ += Time::DeltaTime();
  return chaseTime_ > chasePeriod_;
}

void TerrestrialMoveBehaviour::Update() {
  // Food on its mind makes it ignore the others. This goes before Tire, which must see whether the
  // quarry was given up, and before the inner step, which may have been switched.
  if (!context.foodTarget) WatchOthers();
  Tire();
  terrestrial_.InnerStep().Update();
}

void TerrestrialMoveBehaviour::WatchOthers() {
  constexpr float kFarAway = 20;
  Movement& mover = Mover();
  // Only the first relation that holds is looked after: being hunted outranks hunting, and hunting
  // outranks the herd.
  if (mover.prosecutor) {
    if (Distance(mover.prosecutor->position, mover.position) > kFarAway) mover.prosecutor = nullptr;
  } else if (mover.quarry) {
    ChaseUpdate();
  } else if (mover.leader) {
    FollowUpdate();
  } else if (mover.isLeader) {
    LeaderUpdate();
  }
}

void TerrestrialMoveBehaviour::ChaseUpdate() {
  Movement& mover = Mover();
  if (Distance(mover.quarry->position, mover.position) <= mover.NeighbourRadius && !mover.IsSwiming()) return;
  mover.quarry = nullptr;
  mover.Stand();
  // A chase broken off early keeps its time, so the next one may follow at once. With a period of
  // 4 and a duration of 6, stopping at 5 leaves the animal ready to hunt.
  if (chaseTime_ > chaseDuration_) chaseTime_ = 0;
}

void TerrestrialMoveBehaviour::FollowUpdate() {
  Movement& mover = Mover();
  if (Distance(mover.leader->position, mover.position) <= mover.NeighbourRadius)
    return mover.IgnoreFollowLeader();
  mover.DoFollowLeader();
  if (terrestrial_.Inner() == TerrestrialState::RUN) return;
  terrestrial_.SwitchTerrestrialState(TerrestrialState::RUN);
  mover.WalkTo(context.GetPositionInRange(5, 2, true));
}

void TerrestrialMoveBehaviour::LeaderUpdate() {
  if (terrestrial_.PlayProbability <= 0) return;
  const float before = playTime_;
  playTime_ += Time::DeltaTime();
  // Comparing the clock before and after the step catches the crossing in one frame, so the chance
  // of a game is drawn once per period. If it fails, new times are drawn.
  if (before <= playPeriodRange_ && playTime_ > playPeriodRange_) {
    if (Random::Value() < terrestrial_.PlayProbability)
      Mover().groupalPlay = true;
    else
      ComputePlayTimes();
  } else if (before <= playDuration_ && playTime_ > playDuration_) {
    Mover().groupalPlay = false;
    ComputePlayTimes();
  }
}

// A long chase makes it slow down, and rest before the next one.
void TerrestrialMoveBehaviour::Tire() {
  Movement& mover = Mover();
  const float seconds = Time::DeltaTime();
  // In water and for two seconds after, fatigue moves by 1 a second: towards worn out if it hunts
  // on land, otherwise towards rested.
  if (mover.IsSwiming() || Time::Now() - terrestrial_.LastSwimTime <= 2) {
    mover.fatigueCoeficient =
        MoveTowards(mover.fatigueCoeficient, mover.quarry && !mover.IsSwiming() ? 0 : 1, seconds);
    return;
  }
  const bool moves =
      terrestrial_.Inner() == TerrestrialState::WALK || terrestrial_.Inner() == TerrestrialState::RUN;
  const bool chases = moves && mover.quarry;
  const float limit = chases ? chaseDuration_ : movementDuration_;
  if (!chases)
    movingTime_ = MoveTowards(movingTime_, 0, seconds);
  else if ((movingTime_ += seconds) > chaseDuration_ + movementPeriod_)
    movingTime_ = 0;
  // The ease-in keeps the loss small at first and steep near the limit. The clamp holds it at 0
  // beyond that.
  mover.fatigueCoeficient = 1 - Ease::QuintEaseIn(Clamp(movingTime_, 0.0f, limit), 0, 1, limit);
}

}  // namespace Wildmere
