// What an animal of the ground does next. Its food is in TerrestrialFood.cpp, its looks in
// TerrestrialClips.cpp.
#include "modules/Wildmere/animals/TerrestrialBehaviour.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "modules/Wildmere/animals/AnimalController.h"
#include "modules/Wildmere/animals/Bones.h"
#include "modules/Wildmere/animals/TerrestrialEatingBehaviour.h"
#include "modules/Wildmere/animals/TerrestrialSteps.h"
#include "modules/Wildmere/cameras/CameraController.h"
#include "modules/Wildmere/effects/Effects.h"
#include "modules/Wildmere/land/NatureController.h"
#include "modules/Wildmere/sounds/AudioHub.h"

using namespace engine;

namespace Wildmere {

// The visitor gets the base class's fields first, then this class's own. Each string names the
// member it is paired with, odd spellings included, so a renamed member needs its string looked at
// too.
void TerrestrialBehaviour::Fields(FieldVisitor& f) {
  AnimalBehaviour::Fields(f);
  f("IdleSwimingAnimation", IdleSwimingAnimation), f("SwimAnimation", SwimAnimation),
      f("RunAnimationSpeed", RunAnimationSpeed);
  f("EatHappyAnimation", EatHappyAnimation), f("EatHappyChewRange", EatHappyChewRange),
      f("EatVeryHappyAnimation", EatVeryHappyAnimation), f("EatVeryHappyChewRange", EatVeryHappyChewRange);
  f("EatSadAnimation", EatSadAnimation), f("EatSadReactionTime", EatSadReactionTime),
      f("EatPeriodRange", EatPeriodRange);
  f("PlayPeriodRange", PlayPeriodRange), f("PlayDurationRange", PlayDurationRange),
      f("PlayProbability", PlayProbability);
  f("ChaseDurationRange", ChaseDurationRange), f("ChasePeriodRange", ChasePeriodRange),
      f("MovementDurationRange", MovementDurationRange), f("MovementPeriodRange", MovementPeriodRange);
}

void TerrestrialBehaviour::OnStart() {
  AnimalBehaviour::OnStart();
  SetAnimationSpeed(runAnimationName, RunAnimationSpeed);
  SwitchTerrestrialState(TerrestrialState::IDLE);
  eatTime = 0;
  // A young one waits half as long between meals: a draw of 6 seconds becomes 3. The end of a meal
  // resets eatTime but doesn't draw this period again.
  eatPeriod_ = Draw(EatPeriodRange) * (Animal().IsAdult() ? 1 : 0.5f);
}

// The food must not go on naming this animal as its Eater, because others follow that reference in
// CheckForFood to compare distances.
void TerrestrialBehaviour::OnDestroy() {
  if (lastPopup_) lastPopup_->Hide();
  if (foodTarget) foodTarget->Eater = nullptr;
  foodTarget = nullptr;
}

// Runs after the base's own set-up, so that the ground versions of looking around and moving are
// the ones that stay. The inner step ends up as a plain BehaviourBase and not as null, since
// OnFrame and WantsToThink use it without a check.
void TerrestrialBehaviour::SetBehaviours() {
  AnimalBehaviour::SetBehaviours();
  lookAroundBehaviour = std::make_unique<TerrestrialLookAroundBehaviour>(*this);
  moveBehaviour = std::make_unique<TerrestrialMoveBehaviour>(*this);
  runBehaviour_ = std::make_unique<TerrestrialRunBehaviour>(*this);
  walkBehaviour_ = std::make_unique<TerrestrialWalkBehaviour>(*this);
  terrestrialIdleBehaviour_ = std::make_unique<TerrestrialIdleBehaviour>(*this);
  eatingBehaviour_ = std::make_unique<TerrestrialEatingBehaviour>(*this);
  terrestrialNoneBehaviour_ = std::make_unique<BehaviourBase>(*this);
  terrestrialBehaviour = terrestrialNoneBehaviour_.get();
}

// Changes the inner step and brings the outer animation state into line: WALK and RUN need MOVE,
// IDLE and EAT need NONE, and an inner NONE leaves the outer state as it was. Before SetBehaviours
// has run there is no step to end, so the call does nothing.
void TerrestrialBehaviour::SwitchTerrestrialState(TerrestrialState newState) {
  using Inner = TerrestrialState;
  if (!terrestrialBehaviour) return;
  const bool moves = newState == Inner::WALK || newState == Inner::RUN,
             stands = State() == AnimationState::IDLE || State() == AnimationState::LOOK,
             sleeps = State() == AnimationState::SLEEP;
  // Asking for the present state again is ignored, so a step isn't restarted each frame. Two cases
  // pass: a move asked for while the outer state is IDLE or LOOK, and anything but NONE while
  // asleep. So WALK on top of WALK is dropped in MOVE but goes through in LOOK.
  if (newState == terrestrialState_ && !(stands && moves) && !(sleeps && newState != Inner::NONE)) return;
  // Read before the old step ends and the outer state changes, as either could alter the answer.
  const bool wakes = WaitsForWakeUp();
  // A step that returns false isn't finished yet, such as a meal broken off during its surprise,
  // and is kept in the list of those still ending.
  if (!terrestrialBehaviour->End()) endingBehaviours.push_back(terrestrialBehaviour);
  terrestrialState_ = newState;
  if (newState == Inner::NONE) {
    terrestrialBehaviour = terrestrialNoneBehaviour_.get();
  } else if (moves) {
    terrestrialBehaviour = (newState == Inner::WALK ? walkBehaviour_ : runBehaviour_).get();
    SwitchState(AnimationState::MOVE);
  } else {
    terrestrialBehaviour = (newState == Inner::EAT ? eatingBehaviour_ : terrestrialIdleBehaviour_).get();
    if (newState == Inner::EAT && wakes) terrestrialBehaviour->WaitForWakeUp();
    SwitchState(AnimationState::NONE);
  }
  terrestrialBehaviour->Start();
  // A step can be started again while it is still ending, for example a second meal during the
  // first one's surprise clip. It must not be running and ending at once.
  std::erase(endingBehaviours, terrestrialBehaviour);
}

void TerrestrialBehaviour::OnFrame() {
  AnimalBehaviour::OnFrame();
  // In MOVE the inner step is updated by TerrestrialMoveBehaviour instead, so it doesn't run here
  // as well.
  if (State() == AnimationState::NONE) terrestrialBehaviour->Update();
  UpdateThought();
  if (State() == AnimationState::MOVE && terrestrialState_ == TerrestrialState::NONE)
    SwitchTerrestrialState(TerrestrialState::IDLE);
  Drip();
}
void TerrestrialBehaviour::OnLateFrame() {
  AnimalBehaviour::OnLateFrame();
  WatchWater();
}

// --- Why it does something else

void TerrestrialBehaviour::BehaviourChangerUpdate() {
  using Inner = TerrestrialState;
  // Food comes before everything else. The order after it is flight, hunt, sleep, then joining the
  // flock, and one frame takes one branch at most.
  if (UpdateFoodTarget()) return;
  const AnimationState base = State();
  if (base == AnimationState::IDLE || base == AnimationState::DIE || base == AnimationState::EMIGRATE ||
      HasPendingMovement())
    return void(PendingMovement());
  const Movement& mover = Mover();
  if (!mover.fleeNeighbours.empty()) {
    if (base != AnimationState::MOVE || terrestrialState_ != Inner::RUN) SwitchTerrestrialState(Inner::RUN);
  } else if (!mover.chaseNeighbours.empty()) {
    // The sleep timer in the next condition runs only in frames without anyone to flee from or to
    // hunt. In water it goes on falling below zero, so the check is already due when the animal is
    // back on land.
    OnQuarry();
  } else if ((sleepCheckTimer -= Time::DeltaTime()) < 0 && !mover.IsSwiming()) {
    CheckSleep();
  } else if (!mover.flockNeighbours.empty() && !mover.leader && !mover.isLeader &&
             base != AnimationState::MOVE) {
    SwitchTerrestrialState(Inner::WALK);
  }
}

void TerrestrialBehaviour::OnQuarry() {
  // The cast relies on SetBehaviours having put a TerrestrialMoveBehaviour here.
  auto& chase = static_cast<TerrestrialMoveBehaviour&>(*moveBehaviour);
  // WantsToChase also advances the chase clock, so it stands first in the condition and is asked
  // once a frame, in water too.
  if (chase.WantsToChase() && !Mover().IsSwiming()) Mover().quarry = Mover().chaseNeighbours.front();
  if (Mover().quarry && State() != AnimationState::MOVE) SwitchTerrestrialState(TerrestrialState::RUN);
}
void TerrestrialBehaviour::OnProsecutor() {
  if (State() != AnimationState::MOVE || terrestrialState_ != TerrestrialState::RUN)
    SwitchTerrestrialState(TerrestrialState::RUN);
}
void TerrestrialBehaviour::OnLeader() {
  if (State() != AnimationState::MOVE) SwitchTerrestrialState(TerrestrialState::WALK);
}

void TerrestrialBehaviour::CheckSleep() {
  sleepCheckTimer = sleepCheckPeriod;
  if (!IsSleepingTime() || State() == AnimationState::SLEEP || sleepAnimationName.empty()) return;
  SwitchState(AnimationState::SLEEP);
  // An inner NONE doesn't touch the outer state, so SLEEP stays in force while the waking step is
  // ended.
  SwitchTerrestrialState(TerrestrialState::NONE);
}

void TerrestrialBehaviour::EmigrateTo(Vector2 pos, float emigrationRadius) {
  SwitchTerrestrialState(TerrestrialState::NONE);
  AnimalBehaviour::EmigrateTo(pos, emigrationRadius);
  // Taken after the base has set up the journey: an animal already in water gets this speed back
  // when it reaches land, not the one from before the journey.
  previousSpeed = Mover().MaxSpeed;
}

void TerrestrialBehaviour::OnFleeFrom(const Vector3& position, float radius) {
  Mover().DoFleeFrom(position);
  const Vector3 here = Mover().position;
  // A second RUN would be ignored by SwitchTerrestrialState, so a running animal gets a new target
  // directly. The offset isn't normalised: with the threat at x = 0, the animal at x = 2 and a
  // radius of 3, the target is x = 8.
  if (State() == AnimationState::MOVE && terrestrialState_ == TerrestrialState::RUN)
    Mover().UpdateTarget(here + (here - position) * radius);
  else
    SwitchTerrestrialState(TerrestrialState::RUN);
}

Vector3 TerrestrialBehaviour::GetPositionInRange(float range, float minDist, bool fromBiosphere) {
  // With a food target, range and distance don't count: each step that asks for somewhere to go is
  // sent to the food.
  return foodTarget ? foodTarget->Owner().Position()
                    : AnimalBehaviour::GetPositionInRange(range, minDist, fromBiosphere);
}

// Also once it has arrived: then it goes on.
void TerrestrialBehaviour::CheckStuck() {
  // The flag is cleared only without a food target. During a meal it stays up, because Approach
  // reads it to decide when to give up.
  if (foodTarget || !std::exchange(stuck, false)) return;
  Movement& mover = Mover();
  if (mover.inFrontOfWall) {
    const Vector3 back = (mover.position - mover.target).Normalized();
    // The switch comes first, as the start of a run picks its own target and would overwrite the
    // one set below. An animal that runs already isn't restarted, hence the speed set by hand.
    // Standing at x = 5 with a target at x = 8, it turns back to x = 3.
    SwitchTerrestrialState(TerrestrialState::RUN);
    mover.MaxSpeed = mover.runSpeed;
    mover.UpdateTarget(mover.position + Vector3(back.x, 0, back.z) * 2);
  } else if (Random::Value() < 0.3f) {
    SwitchTerrestrialState(TerrestrialState::RUN);
    mover.UpdateTarget(GetPositionInRange(5, 10, true));
  } else {
    SwitchTerrestrialState(TerrestrialState::WALK);
    mover.UpdateTarget(GetPositionInRange(2, 3, true));
  }
}

// --- Water

void TerrestrialBehaviour::WatchWater() {
  Movement& mover = Mover();
  // The exchange yields last frame's value, so entering and leaving the water are each handled
  // once. Being exactly at the water level counts as swimming.
  const bool was = std::exchange(swiming_, mover.depth <= mover.waterLevel);
  if (swiming_ && !was) OnStartSwiming();
  if (!swiming_ && was) {
    mover.MaxSpeed = previousSpeed;
    TimeSwiming = 0;
  }
  if (!swiming_) return;
  LastSwimTime = Time::Now();
  TimeSwiming += Time::DeltaTime();
  SwimUpdate();
}

void TerrestrialBehaviour::OnStartSwiming() {
  TimeSwiming = 0;
  AudioHub::Play("AnimalSplash", Mover().position);
  // If the swimming speed is already set, it must not be saved as the land speed, or the animal
  // would keep it ashore.
  if (Mover().MaxSpeed == Mover().SwimSpeed) return;
  previousSpeed = Mover().MaxSpeed;
  Mover().MaxSpeed = Mover().SwimSpeed;
}

void TerrestrialBehaviour::SwimUpdate() {
  // An animal that idles or looks around in water is sent walking, even if only its inner step is
  // idle.
  if (State() == AnimationState::IDLE || State() == AnimationState::LOOK ||
      terrestrialState_ == TerrestrialState::IDLE) {
    Mover().WalkTo(GetPositionInRange(5, 2, true));
    SwitchTerrestrialState(TerrestrialState::WALK);
  }
  if (Animal().AnimateFx)
    Effects::Fire("WaterBackTrail", Mover().position - Mover().forward * Animal().Radius);
}

// For a while after it has left the water.
void TerrestrialBehaviour::Drip() const {
  // Drips from one to five seconds after the last frame in water. LastSwimTime starts at -9999, so
  // one that hasn't swum yet stays dry.
  const double since = Time::Now() - LastSwimTime;
  if (Animal().AnimateFx && since > 1 && since < 5 && Animal().ActiveBones)
    if (const Ref<SceneObject> bone = Animal().ActiveBones->GetRandomDrippleTransform())
      Effects::Fire("WaterDripleBubbles", bone->Position());
}

// --- Dreams of food: young ones only

bool TerrestrialBehaviour::WantsToThink(double now) const {
  const SceneObject& eye = CameraController::Instance()->MainCamera().Owner();
  const Vector3 way = eye.Position() - Mover().position;
  // The vector runs from the animal to the camera, so a negative product means the animal is in
  // front of it: seen from the origin along +z, an animal at z = 4 gives -4.
  return Hungry && terrestrialBehaviour->CanThink && !swiming_ && now - lastThinkTime_ > 10 &&
         now - LastSwimTime > 5 && way.Length() < 15 && Dot(eye.Forward(), way) < 0;
}

void TerrestrialBehaviour::UpdateThought() {
  const AnimalController& shared = *AnimalController::Instance();
  if (Animal().IsAdult() || !Animal().AnimalInstance) return;
  const double now = Time::Now();
  // The time of the last favourite belongs to the population, so one gift stills the hunger of all
  // its young. With a HungerTime of 60 and a favourite at 100, they are hungry after 160. It is
  // worked out before the view is checked, so it stays current in other views.
  Hungry = shared.HungerTime < now - Animal().AnimalInstance->PopulationInstance->LastFavTime;
  if (NatureController::Instance()->ViewMode != NatureViewMode::ZoomView || !Animal().Bones) return;
  const Ref<SceneObject>& bubble = Animal().Bones->ThinkBubbleBone;
  // The popup may by now follow something else. Then it is only forgotten, not hidden, as it no
  // longer belongs to this animal.
  if (lastPopup_ && lastPopup_->Follow() != bubble) {
    lastPopup_ = nullptr;
    lastThinkTime_ = now;
  }
  // A step that has just begun to allow thoughts starts the ten-second wait anew.
  if (terrestrialBehaviour->CanThink && !lastBehaviourCanThink_) lastThinkTime_ = now;
  lastBehaviourCanThink_ = terrestrialBehaviour->CanThink;
  PopupPool& popups = *PopupPool::Instance();
  if (!WantsToThink(now)) {
    if (!lastPopup_) return;
    lastPopup_->Hide();
    lastPopup_ = nullptr;
    lastThinkTime_ = now;
  } else if (!lastPopup_ && !LovedFood.empty()) {
    // The smallest category is taken, so the picture doesn't depend on the order of the list.
    // While another popup shows the same picture, this animal waits.
    const Ref<Texture> picture = shared.FoodTexture(*std::ranges::min_element(LovedFood));
    if (!picture || popups.AnyShowsTexture(picture)) return;
    const bool removed = popups.RemoveAll(bubble);
    lastPopup_ = popups.Show(bubble, {0, 0.25f, 0}, picture, removed ? 0.2f : 0, 1, 1, shared.ThoughtModel);
  }
}

}  // namespace Wildmere
