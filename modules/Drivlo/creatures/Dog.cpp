/*
 * Runs a dog as a state machine on two timers. UpdateAgent picks the target, lets React change
 * state, sets the speed and may begin an attack or a retreat; the faster UpdateRBForces turns
 * state and destination into the force and torque held in m_Force. Barking, attacking, dodging and
 * ignoring are routines that set their state at the start and hand over to the next one after
 * their waits. One that is cut short must therefore be stopped, or its end would overwrite the
 * newer state. The two kinds differ in how they move and from where they measure.
 */
#include "modules/Drivlo/creatures/Dog.h"

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/physics3d/Physics3D.h"
#include "engine/physics3d/PhysicsSettings3D.h"
#include "engine/render/Camera.h"
#include "engine/scene/World.h"
#include "modules/Drivlo/creatures/Bird.h"
#include "modules/Drivlo/creatures/Explosion.h"
#include "modules/Drivlo/editor/Editor.h"
#include "modules/Drivlo/game/GameSettings.h"

using namespace engine;

namespace Drivlo {

static float Sqr(float value) { return value * value; }
static Vector2 AnyDirection() { return Random::InsideCircle().Normalized(); }

void QVAnyDog::Fields(FieldVisitor& f) {
  f("m_AgentSpeed", agentSpeed), f("m_AgentStoppingDistance", agentStoppingDistance),
      f("m_MinAgentSpeed", minAgentSpeed), f("m_SlowdownDistance", slowdownDistance),
      f("m_IgnoreDistance", ignoreDistance), f("m_IgnoreCountdown", ignoreCountdown),
      f("m_ChaseUntilExhausted", chaseUntilExhausted), f("m_ForceMultiplier", RBForceMultiplier),
      f("m_TorqueMultiplier", RBTorqueMultiplier), f("m_DodgeProbabilityIncrease", dodgeProbabilityIncrease);
  f("m_AttackAudio", attackAudio), f("m_BarkAudio", barkAudio), f("m_DogExcited", dogExcited),
      f("m_TestIfInView", TestIfInView);
}

void QVAnyDog::OnStart() {
  // Kept as the top speed, since SetSpeed may write over agentSpeed at every think.
  defaultAgentSpeed = agentSpeed;
  agentDestination = Owner().Position();
  curTarget = Car();
  RollAudio = LoopOf();
  State("dogchase").enabled = true;
  State("dogchase").weight = 0;
  for (const char* attack : {"dogattack1", "dogattack2", "dogattack3"}) State(attack).layer = 1;
  // The random first delay keeps dogs that start together from thinking in the same frame.
  CallAfter(Random::Value(), {this, &QVAnyDog::UpdateAgent}, "UpdateAgent", 0.3f);
  CallAfter(Random::Value(), {this, &QVAnyDog::UpdateRBForces}, "UpdateRBForces", 0.05f);
}

void QVAnyDog::doDeactivate(bool editMode) {
  Log::Info("deactivate dog", this);
  // Stopped before the state is reset, because a routine still waiting would set MyState later. A
  // stopped ChaseBark can no longer clear its flag, so that is done here.
  StopAllRoutines();
  bChaseBarking_ = false;
  MyState = DogState::Idle;
  agentDestination = Owner().Position();
  QVLivingObject::doDeactivate(editMode);
}

// The faster it is, the more it runs, and the more its feet are heard.
void QVAnyDog::OnFrame() {
  float pace = QVEditor::isEditing ? 0 : Pace();
  State("dogidle").weight = 1 - pace;
  State("dogchase").weight = pace;
  if (!RollAudio) return;
  RollAudio->SetVolume(pace);
  RollAudio->SetPitch(std::max(pace, 0.1f));
}

// --- What it sees

Vector3 QVAnyDog::Target() const { return curTarget ? curTarget->Position() : Owner().Position(); }

// The factor scales the square, not the distance: with a stopping distance of 3, a factor of 4
// means 36 squared, or 6 units.
bool QVAnyDog::IsCloseTo(const Vector3& place, float stoppingDistances) const {
  return (Owner().Position() - place).SqrLength() <= stoppingDistances * Sqr(agentStoppingDistance);
}

// A bird in range takes precedence over the car; among several, the last one found wins, not the
// nearest.
void QVAnyDog::ChooseTarget() {
  curTarget = Car();
  for (const Ref<QVBird>& bird : World::FindAll<QVBird>())
    if (Distance(bird->Owner().Position(), Place()) <= ignoreDistance) curTarget = &bird->Owner();
}

// On the screen, and nothing stands between.
bool QVAnyDog::TestVision() const {
  Ref<Camera> camera = Camera::Main();
  // Without a camera the dog counts as being in the middle of the screen.
  Vector3 seen = camera ? camera->WorldToViewport(Owner().Position()) : Vector3(0.5f, 0.5f, 1);
  if (TestIfInView && (seen.x < 0 || seen.x > 1 || seen.y < 0 || seen.y > 1)) return false;
  Vector3 eyes = Place() + Vector3(0, 2, 0), way = Target() + Vector3(0, 2, 0) - eyes;
  RaycastHit3D hits[8];
  // Looks a quarter beyond ignoreDistance, 37.5 units for 30. The dog's own colliders are passed
  // over, and the first other one decides.
  int count = Physics3D::Raycast({eyes, way.Normalized()}, ignoreDistance * 1.25f, hits,
                                 {kDefaultQueryLayers, false});
  for (int i = 0; i < count; ++i)
    if (!hits[i].collider->Owner().IsBelow(Owner())) return hits[i].collider->Owner().IsBelow(*curTarget);
  return false;
}

bool QVAnyDog::ChasesSlowCar() const {
  // Squared, so this means slower than 10.
  return curTarget && curTarget == Car() && QVGameSettings::CarBody()->Velocity().SqrLength() < 100;
}

void QVAnyDog::OnContactBegin(const Contact3D& contact) {
  // A push from another body wakes an idle dog even if it has not seen the car.
  if (bActive && MyState == DogState::Idle && contact.otherBody) StartRoutine(NoticeTarget());
}

// --- What it thinks

void QVAnyDog::UpdateAgent() {
  if (!bActive) return;
  ChooseTarget();
  if (!curTarget) return;
  float distanceSqr = (Place() - Target()).SqrLength(), leftSqr = (Place() - agentDestination).SqrLength();
  React(distanceSqr <= Sqr(ignoreDistance));
  ChooseSpeed(distanceSqr, leftSqr);
  // Barks only while some way off, beyond the root of 5 * 9, about 6.7 units, with the default 3.
  // The flag keeps two chase barks from overlapping.
  if (MyState == DogState::Chasing && !bChaseBarking_ && distanceSqr > 5 * Sqr(agentStoppingDistance) &&
      Random::Value() < 0.5f)
    StartRoutine(ChaseBark(std::min(Random::Value(), 0.25f)));
  LoseInterestOrAttack(distanceSqr);
}

void QVAnyDog::React(bool isNear) {
  // Renewed at each think while the target is near, so a chase is dropped only after
  // ignoreCountdown seconds out of range.
  if (isNear) ignoreTime_ = Time::Now() + ignoreCountdown;
  switch (MyState) {
    case DogState::Idle:
      // Birds are noticed by distance alone; the car must also be seen.
      if (isNear && (curTarget != Car() || TestVision())) StartRoutine(NoticeTarget());
      break;
    case DogState::Chasing:
      // Ten thinks of chasing undo one increase from an attack. The value may fall below zero,
      // where no dodge is ever drawn.
      dodgeProbability_ -= 0.1f * dodgeProbabilityIncrease;
      agentDestination = Target();
      if (chaseTime_ <= Time::Now()) {
        StartRoutine(Ignore(30), "Ignore");
      } else if (!isNear && Time::Now() >= ignoreTime_) {
        agentDestination = Place();
        MyState = DogState::Idle;
      }
      break;
    case DogState::Dodging:
      if (kind_.runsItself) agentDestination = Target() + dodgeOffset;
      if (isNear) break;
      // Otherwise its end would call StartChase once more, whatever the dog is doing by then.
      StopRoutine("SetDodging");
      StartChase();
      break;
    default:
      break;
  }
}

void QVAnyDog::ChooseSpeed(float distanceSqr, float leftSqr) {
  float least = Sqr(agentStoppingDistance), slow = Sqr(slowdownDistance);
  switch (MyState) {
    case DogState::Barking:
      return SetSpeed(kind_.barkingSpeed);
    case DogState::Ignoring:
      return SetSpeed(10);
    case DogState::Attacking:
      return SetSpeed(0);
    default:
      break;
  }
  // A dog that runs itself slows down toward its destination, the other kind by its distance to
  // the target.
  float left = kind_.runsItself ? leftSqr : distanceSqr;
  // With the defaults, 8 units left give (64 - 9) / (144 - 9) * 35, about 14; 5 units left would
  // give 4, so the minimum of 6 holds.
  SetSpeed(left <= slow ? std::max(minAgentSpeed, (left - least) / (slow - least) * defaultAgentSpeed)
                        : defaultAgentSpeed);
}

void QVAnyDog::LoseInterestOrAttack(float distanceSqr) {
  bool isOnRoof = QVGameSettings::CheckUpsideDown(), isBusy = MyState == DogState::Chasing ||
                                                              MyState == DogState::Attacking ||
                                                              MyState == DogState::Dodging;
  // Drawn anew at each think, so the dog leaves an overturned car after a varying delay.
  if (isBusy && isOnRoof && Random::Value() < 0.33f) {
    StopRoutine("Attack");
    StopRoutine("SetDodging");
    StartRoutine(Ignore(30), "Ignore");
    return;
  }
  // For a stopping distance of 3, a reach of 4 means 6 units and a reach of 5 about 6.7.
  if (MyState != DogState::Chasing || isOnRoof ||
      distanceSqr > kind_.attackReach * Sqr(agentStoppingDistance))
    return;
  float wait = ChasesSlowCar() ? Random::Range(0.0f, 0.3f) : 0;
  if (wait > 0 && Random::Value() < 0.4f) wait = Voice(dogExcited);
  StartRoutine(Attack(wait), "Attack");
}

void QVAnyDog::StartChase() {
  MyState = DogState::Chasing;
  // Each return to the chase, also after an attack or a dodge, starts the exhaustion time afresh.
  chaseTime_ = Time::Now() + chaseUntilExhausted;
  agentDestination = Target();
}

// --- What it does

float QVAnyDog::DoAttackAnimation() { return CrossFade("dogattack" + std::to_string(Random::Range(1, 4))); }

Routine QVAnyDog::NoticeTarget() {
  MyState = DogState::Barking;
  agentDestination = Target();
  float seconds = DoAttackAnimation();
  Voice(barkAudio);
  co_await Seconds(seconds + 0.35f);
  // Measured again, as the target may have got away during the bark.
  if (Distance(Place(), Target()) <= ignoreDistance)
    StartChase();
  else
    MyState = DogState::Idle;
}

Routine QVAnyDog::ChaseBark(float extraWaitTime) {
  bChaseBarking_ = true;
  co_await Seconds(Voice(barkAudio) + extraWaitTime);
  bChaseBarking_ = false;
}

Routine QVAnyDog::Attack(float waitTime) {
  MyState = DogState::Attacking;
  co_await Seconds(waitTime);
  float seconds = DoAttackAnimation();
  StartRoutine(AttackBark());
  Knock();
  co_await Seconds(seconds * 1.25f + Random::Value() * 0.33f);
  // The first attack on a slow car is not followed by a dodge, as the probability starts at zero.
  // Each attack without one adds dodgeProbabilityIncrease, and a dodge resets it.
  if (ChasesSlowCar() && Random::Value() < dodgeProbability_) {
    dodgeProbability_ = 0;
    StartRoutine(SetDodging(7.5f), "SetDodging");
  } else {
    dodgeProbability_ += dodgeProbabilityIncrease;
    StartChase();
  }
}

void QVAnyDog::Knock() {
  // A bird is never thrown. The car may have moved off during the wait, so it must still be within
  // the root of 7 * 9, about 7.9 units by default.
  if (!curTarget || curTarget != Car() || !IsCloseTo(Target(), 7)) return;
  Explosion{17500, Owner().Position() + Owner().Forward() * 2.75f, 50, 0.15f}.Throw(
      *QVGameSettings::CarBody());
}

// One bark always, each further one less likely.
Routine QVAnyDog::AttackBark() {
  for (float chance = 1; Random::Value() <= chance; chance -= Random::Value())
    co_await Seconds(Voice(attackAudio) + std::min(Random::Value(), 0.33f));
}

Routine QVAnyDog::SetDodging(float distance) {
  MyState = DogState::Dodging;
  Vector2 way = AnyDirection() * distance;
  dodgeOffset = {way.x, 0, way.y};
  agentDestination = Target() + dodgeOffset;
  co_await Seconds(Random::Value() * 1.5f + 0.75f);
  StartChase();
}

// It rests for a moment, trots away, and has forgotten everything.
Routine QVAnyDog::Ignore(float distance) {
  MyState = DogState::Ignoring;
  agentDestination = Place();
  co_await Seconds(0.5f);
  // Far enough off that it walks until the time is up, not until it arrives. React does nothing in
  // this state, so the target cannot call it back.
  agentDestination = Place() + (Place() - Target()).Normalized() * distance;
  co_await Seconds(Random::Range(kind_.shortestWalk, 2.5f));
  agentDestination = Place();
  MyState = DogState::Idle;
}

// --- On its own legs

void QVNewDog::OnStart() {
  // UpdateAgent and UpdateRBForces return at once until DelayedSetActive sets this.
  bActive = false;
  if (!QVEditor::isEditing) StartRoutine(DelayedSetActive());
  QVAnyDog::OnStart();
}
void QVNewDog::doActivate(bool editMode) {
  QVLivingObject::doActivate(editMode);
  bActive = false;
  StartRoutine(DelayedSetActive());
}

Routine QVNewDog::DelayedSetActive() {
  co_await Seconds(1);
  bActive = true;
}

float QVNewDog::Push() const {
  // A dodging dog keeps pushing even at its destination, which moves along with the target.
  bool arrived = MyState != DogState::Dodging && IsCloseTo(agentDestination, 1);
  return MyState == DogState::Idle || MyState == DogState::Attacking || arrived
             ? 0
             : agentSpeed * RBForceMultiplier;
}

// How eagerly it turns.
float QVNewDog::Turn() const {
  if (MyState == DogState::Idle) return 0;
  if (MyState == DogState::Barking || MyState == DogState::Attacking) return 0.75f;
  if (MyState == DogState::Ignoring) return 0.4f;
  return IsCloseTo(Target(), 10) ? 0.75f : 1;
}

// Two thirds of the push go to where it is heading, one third goes along its nose.
void QVNewDog::UpdateRBForces() {
  Ref<SceneObject> car = Car();
  // The car is needed even when a bird is chased, because its position bends the way below.
  if (!bActive || !curTarget || !car) return;
  Vector3 here = Owner().Position(), way = (agentDestination - here).Normalized(), lookAt = agentDestination;
  bool isBird = curTarget != car;
  // Chasing a bird within about 17.7 units of the car, the root of 0.35 * 900, it swerves away
  // from the car.
  if (isBird && (here - car->Position()).SqrLength() < 0.35f * Sqr(ignoreDistance))
    way = way + (here - car->Position()).Normalized();
  if (MyState == DogState::Dodging) {
    // Leaning away from the target leads it around and not through; it looks halfway between the
    // two.
    way = way + (here - Target()).Normalized() * 0.8f;
    lookAt = (agentDestination + Target()) / 2;
  } else if (MyState == DogState::Barking) {
    lookAt = Target();
  }
  // The added directions change the length, which must not change the strength of the push.
  way = way.Normalized();
  m_Force->relativeForce = {0, 0, Push() / 3};
  m_Force->force = Vector3(way.x, 0, way.z) * (Push() * 2 / 3) + PhysicsSettings3D::Current().gravity * 500;
  m_Force->relativeTorque = {0, Turn() * TurnTo(lookAt) * RBTorqueMultiplier, 0};
}

// --- On a lead

void QVDog::Fields(FieldVisitor& f) {
  QVAnyDog::Fields(f);
  f("m_MaxDistToWarpToRB", maxDistToWarpToRB);
}

void QVDog::OnStart() {
  walker_.speed = agentSpeed;
  walker_.stoppingDistance = agentStoppingDistance;
  // Place() is the walker's position, so the walker must stand at the dog before anything is
  // measured from it.
  StandHere();
  QVAnyDog::OnStart();
}

// Its lead has stayed where it was before somebody moved it.
void QVDog::doActivate(bool editMode) {
  StandHere();
  QVAnyDog::doActivate(editMode);
}
void QVDog::StandHere() {
  agentDestination = Owner().Position();
  walker_.yaw = Owner().EulerAngles().y;
  walker_.Warp(agentDestination);
}

void QVDog::OnStep() {
  // While the body is kinematic no force can pull it along, so the walker is held to it.
  if (m_Body->IsKinematic()) return walker_.Warp(Owner().Position());
  walker_.destination = agentDestination;
  if (bActive) walker_.Walk(Time::DeltaTime());
}

// One that has lost its dog comes back for it.
void QVDog::SetSpeed(float speed) {
  // In the other states the walker is left where it is. A think that brings it back leaves its
  // speed unchanged.
  bool isFree = MyState == DogState::Idle || MyState == DogState::Chasing || MyState == DogState::Dodging;
  if (isFree && Distance(walker_.position, Owner().Position()) > maxDistToWarpToRB)
    walker_.Warp(Owner().Position());
  else
    walker_.speed = speed;
}

void QVDog::UpdateRBForces() {
  if (!bActive) return;
  // Works like a spring: twice the gap pulls twice as hard, and no gap does not pull at all.
  m_Force->force = (walker_.position - Owner().Position()) * RBForceMultiplier;
  bool faces = MyState == DogState::Barking || MyState == DogState::Attacking ||
               (MyState != DogState::Ignoring && MyState != DogState::Idle && IsCloseTo(Target(), 10));
  float turn = faces ? 0.5f * TurnTo(Target()) : DeltaAngle(Owner().EulerAngles().y, walker_.yaw);
  // The walker takes over the dog's heading, so that the dog does not swing back to an old one
  // when it stops facing the target.
  if (faces) walker_.yaw = Owner().EulerAngles().y;
  m_Force->torque = {0, turn * RBTorqueMultiplier, 0};
}

}  // namespace Drivlo
