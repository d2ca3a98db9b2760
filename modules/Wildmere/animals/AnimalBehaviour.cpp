// What an animal does now. How it looks is in AnimalClips.cpp.
#include "modules/Wildmere/animals/AnimalBehaviour.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "modules/Wildmere/animals/AnimalSteps.h"
#include "modules/Wildmere/animals/SleepingBehaviour.h"
#include "modules/Wildmere/land/NatureController.h"
#include "toolkit/values/Vec.h"

using namespace engine;
using Toolkit::Vec3;

namespace Wildmere {

// Some keys differ from their members, as runAnimation does from runAnimationName, so changing one
// does not mean changing the other.
void AnimalBehaviour::Fields(FieldVisitor& f) {
  f("AnimationComponent", AnimationComponent), f("LODAnimationComponent", LODAnimationComponent),
      f("runAnimation", runAnimationName), f("walkAnimation", walkAnimationName),
      f("idleAnimation", idleAnimation), f("lookAroundAnimations", lookAroundAnimations);
  f("sleepAnimation", sleepAnimationName), f("goToSleepAnimation", goToSleepAnimationName),
      f("wakeUpAnimation", wakeUpAnimationName), f("SleepTimes", SleepTimes);
  f("MaxTimeOutHome", MaxTimeOutHome), f("MaxOutHomeDistance", MaxOutHomeDistance),
      f("OutsideHomeProbability", OutsideHomeProbability);
  f("FleeFromAnimalCategories", FleeFromAnimalCategories), f("ChaseAnimalCategories", ChaseAnimalCategories),
      f("FlockAnimalCategories", FlockAnimalCategories);
  f("DislikedFood", DislikedFood), f("LovedFood", LovedFood);
}

void AnimalBehaviour::OnStart() {
  maxIdleTime = Random::Range(3.0f, 5.0f);
  maxTimeInState = Random::Range(10.0f, 20.0f);
  movement = Get<Movement>();
  animalGameObject = Get<AnimalGameObject>();
  originalIdleAnimationName = idleAnimationName = idleAnimation;
  // The steps must exist before the switch below, as SwitchState does nothing without them. The
  // components and the idle name are fetched earlier still, because the switch starts a step that
  // works on this animal.
  SetBehaviours();
  SwitchState(AnimationState::IDLE);
  sleepCheckTimer = sleepCheckPeriod;
  // Differs for each animal, so a herd does not fall asleep all at once; see IsSleepingTime.
  sleepOffset = Random::Range(0.0f, 0.8f);
}

// Each step is made once and started again whenever its state returns. animalBehaviour and
// endingBehaviours point into these without owning them, so making the steps anew while they are
// in use would leave those pointers dangling.
void AnimalBehaviour::SetBehaviours() {
  emptyBehaviour = std::make_unique<BehaviourBase>(*this);
  idleBehaviour = std::make_unique<AnimalIdleBehaviour>(*this);
  lookAroundBehaviour = std::make_unique<AnimalLookAroundBehaviour>(*this);
  moveBehaviour = std::make_unique<AnimalMoveBehaviour>(*this);
  dieBehaviour = std::make_unique<AnimalDieBehaviour>(*this);
  emigrateBehaviour = std::make_unique<AnimalEmigrateBehaviour>(*this);
  sleepingBehaviour = std::make_unique<SleepingBehaviour>(*this);
}

BehaviourBase* AnimalBehaviour::StepOf(AnimationState next) {
  switch (next) {
    case AnimationState::NONE:
      return emptyBehaviour.get();
    case AnimationState::MOVE:
      return moveBehaviour.get();
    case AnimationState::IDLE:
      return idleBehaviour.get();
    case AnimationState::LOOK:
      return lookAroundBehaviour.get();
    case AnimationState::DIE:
      return dieBehaviour.get();
    case AnimationState::EMIGRATE:
      return emigrateBehaviour.get();
    case AnimationState::SLEEP:
      return sleepingBehaviour.get();
    default:
      // A state without a step of its own keeps the present one.
      return animalBehaviour;
  }
}

void AnimalBehaviour::SwitchState(AnimationState next) {
  // Asking for the present state changes nothing, except for SLEEP, which may be started afresh.
  if (!emptyBehaviour || (next == state && state != AnimationState::SLEEP)) return;
  timeInState = movementInInterval = movementTimer = 0;
  // Asked while state is still the old one, as the answer depends on it.
  const bool sleeps = WaitsForWakeUp();
  // A step whose End gives false is not finished yet; OnFrame goes on calling its EndUpdate beside
  // the new step.
  if (animalBehaviour && !animalBehaviour->End()) endingBehaviours.push_back(animalBehaviour);
  animalBehaviour = StepOf(next);
  // An animal that has to leave or die out of its sleep is told to wait for waking before its step
  // starts.
  if ((next == AnimationState::DIE || next == AnimationState::EMIGRATE) && sleeps)
    animalBehaviour->WaitForWakeUp();
  // A new home calls off the death, so PendingMovement does not find the old diePoint later.
  if (next == AnimationState::EMIGRATE && state == AnimationState::DIE) diePoint = {};
  // Set before Start, so the step already sees the new state.
  state = next;
  animalBehaviour->Start();
  // A step that is started again must not go on ending as well. From IDLE to MOVE and quickly
  // back, the idle step may still be in the list.
  std::erase(endingBehaviours, animalBehaviour);
}

void AnimalBehaviour::OnFrame() {
  timeInState += Time::DeltaTime();
  // Comes before the step's Update, so the step works with this frame's distance and time away
  // from home.
  WatchHome();
  animalBehaviour->Update();
  // Goes through a copy, because finished steps are erased from the list on the way. A step that
  // ended in the Update above gets its first EndUpdate in this same frame.
  for (BehaviourBase* ending : std::vector(endingBehaviours))
    if (ending->EndUpdate()) std::erase(endingBehaviours, ending);
  AnimationUpdate();
}
void AnimalBehaviour::OnLateFrame() {
  WatchMovement();
  animalBehaviour->LateUpdate();
}

// Adds up the way made over a whole MovementPeriod, so one slow frame does not make the animal
// stuck. The answer stays until the next period is full, and SwitchState starts the sum again.
void AnimalBehaviour::WatchMovement() {
  movementInInterval += movement->movement;
  if ((movementTimer += Time::DeltaTime()) <= MovementPeriod) return;
  stuck = movementInInterval < StuckMovement;
  movementInInterval = movementTimer = 0;
}

// --- Home

void AnimalBehaviour::WatchHome() {
  const AnimalObjectInstance* inst = animalGameObject->AnimalInstance;
  const BioSphere* home = inst ? inst->BioSphere : nullptr;
  // Without a home there is nothing to be away from, so the time starts over.
  if (!home) return void(timeOutsideHome = 0);
  distanceToBiosphere = Distance(OnMap(movement->position), home->Position);
  // Between 0.6 of the radius and the radius itself the time stands still. With a radius of 10 it
  // grows beyond 10 and shrinks within 6, so an animal at the border does not flip between the
  // two. It may fall below 0, so a long stay at home allows a longer trip.
  if (distanceToBiosphere > home->Radius)
    timeOutsideHome += Time::DeltaTime();
  else if (distanceToBiosphere < 0.6f * home->Radius)
    timeOutsideHome -= Time::DeltaTime();
}

// Picks a random place around the home or around the animal itself. The home is chosen when it has
// been away too long, or else by chance.
Vector3 AnimalBehaviour::GetPositionInRange(float range, float, bool fromBiosphere) {
  Vector3 middle = movement->position;
  // How far an animal without a home may look.
  float radius = 30;
  const AnimalObjectInstance* inst = animalGameObject->AnimalInstance;
  if (const BioSphere* home = inst ? inst->BioSphere : nullptr) {
    const bool goesHome =
        fromBiosphere && (timeOutsideHome > MaxTimeOutHome || Random::Value() > OutsideHomeProbability);
    if (goesHome) middle = InWorld(home->Position);
    // Around itself it has what is left of its leash: with a limit of 2, a home radius of 10 and 5
    // already gone, that is 15.
    radius = goesHome ? home->Radius : MaxOutHomeDistance * home->Radius - distanceToBiosphere;
  }
  const Vector2 way = Heading(Random::Range(0.0f, 360.0f));
  // Min and max put the bounds in order whichever is larger. A radius of 15 and a range of 4 give
  // 4 to 11; a radius of 6 gives 2 to 4.
  const float away = Random::Range(std::min(radius - range, range), std::max(radius - range, range));
  return NatureController::Instance()->PosSafe(middle + InWorld(way * away),
                                               5 * animalGameObject->CollisionRadius);
}

// The new home's place, until it is there.
void AnimalBehaviour::EmigrateTo(Vector2 pos, float emigrationRadius) {
  // Point and radius are stored before the switch, as the step starts inside it. If the animal is
  // emigrating already, just these two change.
  emigrationPoint = InWorld(pos);
  emigrationRadius_ = emigrationRadius;
  SwitchState(AnimationState::EMIGRATE);
}

// Takes up a move or death that is still due and tells whether there was one. A zero vector stands
// for no point.
bool AnimalBehaviour::PendingMovement() {
  const AnimalObjectInstance* inst = animalGameObject->AnimalInstance;
  // Goes by where the home is now, not by the stored point. If the home is gone in the meantime,
  // the animal dies instead.
  if (!(emigrationPoint == Vector3()) && inst && inst->BioSphere)
    EmigrateTo(inst->BioSphere->Position, inst->BioSphere->Radius * 0.5f);
  else if (!(emigrationPoint == Vector3()) || !(diePoint == Vector3()))
    SwitchState(AnimationState::DIE);
  else
    return false;
  return true;
}

// --- What happens to it

// Makes room for somebody who stands there.
void AnimalBehaviour::OnCollision(CollisionRefObject& col) {
  const auto* other = dynamic_cast<AnimalObjectInstance*>(&col);
  // It gives way only to an animal that stands quite still, and not while it is after food. The
  // new place is sought around itself, never around the home.
  if (other && other->animalGameObject && other->animalGameObject->Mover().RealVelocityMagnitude == 0 &&
      !foodTarget)
    movement->WalkTo(GetPositionInRange(1.5f, 0.5f, false));
}
void AnimalBehaviour::OnFleeFrom(const Vector3& position, float) { movement->DoFleeFrom(position); }
void AnimalBehaviour::OnForcedFleeFrom(const Vector3& position, float) { movement->DoFleeFrom(position); }

bool AnimalBehaviour::IgnoreNeighbours() const {
  return state == AnimationState::DIE || state == AnimationState::EMIGRATE || state == AnimationState::SLEEP;
}

// --- Sleep

static const SleepingBehaviour& Sleeper(const AnimalBehaviour::Step& step) {
  // The cast holds because SetBehaviours puts nothing but a SleepingBehaviour there; it has to
  // have run before.
  return static_cast<const SleepingBehaviour&>(*step);
}
bool AnimalBehaviour::IsSleeping() const {
  // The state alone is not enough, since the step decides when the animal is really asleep.
  return state == AnimationState::SLEEP && Sleeper(sleepingBehaviour).IsAsleep();
}
bool AnimalBehaviour::WaitsForWakeUp() const {
  // Still true after SLEEP is left, as long as the waking animation is active.
  return state == AnimationState::SLEEP || IsActive(wakeUpAnimationName);
}
bool AnimalBehaviour::IsSleepingTime() const {
  const Ref<LightController>& light = LightController::Instance();
  // Without a light controller it is never time to sleep. With an offset of 0.3 the animal waits
  // until NormalizedTime has passed 0.3.
  return light && IsAmong(SleepTimes, light->GetTimeOfCurrentLightSet()) &&
         light->NormalizedTime > sleepOffset;
}
void AnimalBehaviour::OnBreathIn() { static_cast<SleepingBehaviour&>(*sleepingBehaviour).Breathe(); }
void AnimalBehaviour::OnBreathOut() { static_cast<SleepingBehaviour&>(*sleepingBehaviour).Breathe(); }

}  // namespace Wildmere
