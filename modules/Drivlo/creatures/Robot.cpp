/*
 * Runs a robot as a state machine: from Off through StartingUp to Working, from there into turns,
 * attacks and edge avoidance, and through ShuttingDown back to Off. RobotThink steers and
 * ShouldAttack picks fights on repeating timers, while routines play a clip, wait for its length
 * and then set the next state. StartRobot is the common way back to work and sets the timers anew.
 * A routine that is still waiting would change the state later, so whatever interrupts it has to
 * stop it first.
 */
#include "modules/Drivlo/creatures/Robot.h"

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/physics3d/Physics3D.h"
#include "modules/Drivlo/creatures/Explosion.h"
#include "modules/Drivlo/editor/Editor.h"
#include "modules/Drivlo/game/GameSettings.h"
#include "modules/Drivlo/game/SystemSettings.h"

using namespace engine;

namespace Drivlo {

static bool ByChance() { return Random::Value() < 0.5f; }
static float Within(const Vector2& range) { return Random::Range(range.x, range.y); }

void QVRobot::Fields(FieldVisitor& f) {
  f("m_EdgeOffset", EdgeOffset), f("m_TargetSpeed", TargetSpeed),
      f("m_RandomTinyRotation", RandomTinyRotation), f("m_BigTurnSpeed", BigTurnSpeed),
      f("m_BigTurnTimeRange", BigTurnTimeRange), f("m_BigTurnProbabilityRange", BigTurnProbabilityRange);
  f("m_CollisionSpeedForActivation", CollisionSpeedForActivation),
      f("m_MinimumSpeedForStuckDetection", MinimumSpeedForStuckDetection),
      f("m_AttackPlayerDist", attackPlayerDist), f("m_AttackPlayerForce", attackPlayerForce);
  f("m_WorkSounds", workSounds), f("m_AttackSounds", attackSounds), f("m_PunchSound", punchSound),
      f("m_StartupSound1", startupSound1), f("m_StartupSound2", startupSound2),
      f("m_ShutdownSound1", shutdownSound1), f("m_ShutdownSound2", shutdownSound2);
}

void QVRobotAnimEvents::Fields(FieldVisitor& f) {
  f.Operation("SmashGround", this, &QVRobotAnimEvents::SmashGround);
}
// The clips call the figure's component, and the robot that acts on it sits above it.
void QVRobotAnimEvents::SmashGround() { GetAbove<QVRobot>()->SmashGround(); }

// One that comes off the shelf is light before it starts.
void QVRobot::OnCreate() {
  QVLivingObject::OnCreate();
  // The settings are pushes for each unit of mass. In OnStart the mass could already be the 10
  // that the editor gives a dragged thing. A second run would count the mass twice.
  for (float* push : {&TargetSpeed, &RandomTinyRotation, &BigTurnSpeed}) *push *= m_Body->Mass();
}

void QVRobot::OnStart() {
  m_Body->SetCenterOfMass({0, -5, 0});  // it never tips over
  edges_.Find(EdgeOffset);
  // The punching loop has to be known before the search below, which takes the last other source
  // with a clip for the engine.
  PunchAudio = LoopOf(punchSound);
  for (const Ref<AudioSource>& source : GetAllBelow<AudioSource>())
    if (source->Clip() && source != PunchAudio) EngineAudio = source;
  EngineAudio->SetVolume(0);
  // On a higher layer these clips cover the walking beneath them.
  for (const char* clip : {"smashground", "turnon1", "turnon2", "turnoff1", "turnoff2"})
    State(clip).layer = 1;
  // The last pose holds after the clip has ended, so a robot that is off stays slumped.
  for (const char* clip : {"turnoff1", "turnoff2"}) State(clip).wrap = ClipWrap::kClampForever;
  State("punchloop").layer = 2;
  // It runs all the time at weight 0, and OnFrame blends it in by the punch weight.
  State("punchloop").enabled = true;
  State("punchloop").weight = 0;
  Show("turnoff1", true);
  // Random first delays of up to a second keep several robots out of step. After that it thinks
  // every 0.05 seconds and looks for a fight every 0.6.
  CallAfter(Random::Value(), {this, &QVRobot::RobotThink}, "RobotThink", 0.05f);
  CallAfter(Random::Value(), {this, &QVRobot::ShouldAttack}, "ShouldAttack", 0.6f);
  if (bActive) StartRoutine(StartUp(), "StartUp");
}

// Switched off it keeps the pose in which it went to sleep.
void QVRobot::Show(const std::string& clip, bool atItsEnd) {
  Moves().Play(clip);
  if (atItsEnd) State(clip).SetNormalizedTime(1);
}

void QVRobot::doActivate(bool editMode) {
  Log::Info("activate robot", this);
  QVLivingObject::doActivate(editMode);
  Show("turnoff1", true);
  StartRoutine(StartUp(), "StartUp");
}
void QVRobot::doDeactivate(bool editMode) {
  Log::Info("deactivate robot", this);
  // A routine left waiting would call StartRobot in the middle of building and set the robot going
  // again.
  StopAllRoutines();
  punchWeight_ = punchWeightChange_ = 0;
  // These lie on a layer above walking and would hide the pose shown next.
  for (const char* clip : {"smashground", "turnon1", "turnon2", "turnoff1", "turnoff2"}) Moves().Stop(clip);
  Show("walking");
  MyState = RobotState::Off;
  QVLivingObject::doDeactivate(editMode);
}

// --- At work

void QVRobot::StartRobot() {
  CrossFade("walking");
  Log::Info("working", this);
  MyState = RobotState::Working;
  m_Force->relativeForce = {0, 0, TargetSpeed};
  m_Force->relativeTorque = {};
  // It starts from rest, so for 1.5 seconds being slow doesn't count as being stuck.
  timeToCheckIfStuck_ = Time::Now() + 1.5;
  timeToTurn_ = Time::Now() + Within(BigTurnProbabilityRange);
}

bool QVRobot::IsStuck() const {
  return Time::Now() > timeToCheckIfStuck_ && m_Body->Velocity().Length() < MinimumSpeedForStuckDetection;
}

void QVRobot::RobotThink() {
  if (!bActive) return;
  float inward = 0;
  bool isOutside = edges_.AvoidEdges(Owner(), inward);
  if (MyState == RobotState::Working) {
    // Beyond an edge but already facing inwards it simply walks on. At more than 90 degrees it is
    // still heading out and has to turn on the spot.
    if (isOutside && std::abs(inward) > 90)
      MyState = RobotState::AvoidingEdge;
    else
      Work();
  }
  if (MyState != RobotState::AvoidingEdge) return;
  m_Force->relativeForce = {};
  m_Force->relativeTorque = {0, inward < 0 ? -BigTurnSpeed : BigTurnSpeed, 0};
  // Back inside, the angle is 0, so the turn also ends if the robot slides in before it faces
  // inwards.
  if (std::abs(inward) <= 5) StartRobot();
}

void QVRobot::Work() {
  const bool isStuck = IsStuck();
  if (isStuck || Time::Now() > timeToTurn_) {
    Log::Info(isStuck ? "i feel stuck" : "maybe i should turn", this);
    // The torque of a big turn is set by the routine, so this must leave before the small random
    // one is applied.
    return void(StartRoutine(TurnThenBackToWork(), "TurnThenBackToWork"));
  }
  // The random value becomes a torque between minus and plus the full setting, drawn anew at each
  // thought, which makes it sway a little.
  m_Force->relativeTorque = {0, (0.5f - Random::Value()) * 2 * RandomTinyRotation, 0};
  // Blows land once the arms are fully blended in, half a second after something came into reach.
  if (punchWeight_ >= 1) Punch();
}

// Whatever can be pushed and stands before it.
Ref<Rigidbody3D> QVRobot::InFront() const {
  constexpr float kReach = 10;
  RaycastHit3D hits[8];
  int count = Physics3D::SphereCast({Owner().Position() + Vector3(0, 4, 0), Owner().Forward()}, 1.75f, kReach,
                                    hits, {kDefaultQueryLayers, false});
  for (int i = 0; i < count; ++i)
    if (!hits[i].collider->Owner().IsBelow(Owner())) return hits[i].Body();
  return {};
}

void QVRobot::Punch() {
  constexpr float kFastest = 14;  // small things stay in sight
  const float punch = QVSystemSettings::DeviceLevel == Device_Performance::High ? 2250 : 1500;
  Ref<Rigidbody3D> body = InFront();
  if (body && !body->IsKinematic())
    body->AddForceAtPosition(Owner().Forward() * std::min(punch, kFastest * body->Mass()), Owner().Position(),
                             ForceMode3D::kImpulse);
}

void QVRobot::ShouldAttack() {
  // Turning may be broken off for an attack. Starting, stopping, attacking and avoiding an edge
  // may not.
  if (!bActive || (MyState != RobotState::Working && MyState != RobotState::Turning)) return;
  Ref<SceneObject> car = Car();
  if (car && Distance(car->Position(), Owner().Position()) <= attackPlayerDist) {
    // Near the car half of the checks pass without an attack, and the boxing then goes on as it
    // was.
    if (ByChance()) StartRoutine(AttackPlayer(), "AttackPlayer");
  } else {
    punchWeightChange_ = InFront() ? 2 : -2;
  }
}

void QVRobot::OnFrame() {
  EngineAudio->SetMute(MyState == RobotState::Off);
  bool isOff = MyState == RobotState::Off || QVEditor::isEditing;
  // An idle robot still hums at a quarter of its volume. Pitch is left alone at 0, where nothing
  // is heard anyway.
  float pace = isOff ? 0 : Clamp(Pace(), 0.25f, 1.0f);
  EngineAudio->SetVolume(pace);
  if (pace > 0) EngineAudio->SetPitch(pace);
  punchWeight_ = isOff ? 0 : Clamp01(punchWeight_ + punchWeightChange_ * Time::DeltaTime());
  if (PunchAudio) PunchAudio->SetVolume(punchWeight_);
  State("punchloop").weight = punchWeight_;
}

// Everything around it, however high it stands.
void QVRobot::SmashGround() {
  RaycastHit3D hits[64];
  // The sphere starts 50 above the robot and sweeps 100 down, so it covers a column as wide as the
  // attack distance.
  Vector3 above = m_Body->WorldCenterOfMass() + Vector3(0, 50, 0);
  int count =
      Physics3D::SphereCast({above, {0, -1, 0}}, attackPlayerDist, 100, hits, {kDefaultQueryLayers, false});
  // As a change of velocity the blow throws heavy and light things equally far. The 5.5 upwards
  // makes them jump rather than slide.
  Explosion smash{attackPlayerForce, Owner().Position(), attackPlayerDist, 5.5f,
                  ForceMode3D::kVelocityChange};
  for (int i = 0; i < count; ++i)
    if (Ref<Rigidbody3D> body = hits[i].Body(); body && body != m_Body && !body->IsKinematic())
      smash.Throw(*body);
}

// --- On, off, and what interrupts its work

Routine QVRobot::StartUp() {
  Log::Info("starting", this);
  MyState = RobotState::StartingUp;
  bool second = ByChance();
  Voice(second ? startupSound2 : startupSound1);
  // CrossFade returns the clip's true length, so work begins just after it has got up.
  co_await Seconds(CrossFade(second ? "turnon2" : "turnon1") + 0.15f);
  StartRobot();
}

Routine QVRobot::ShutDown() {
  // Each of these ends in StartRobot, which would wake the robot after it was shut down.
  for (const char* routine : {"TurnThenBackToWork", "StartUp", "AttackPlayer"}) StopRoutine(routine);
  Log::Info("shutting down", this);
  // At 5 per second the arms are down within 0.2 seconds.
  punchWeightChange_ = -5;
  MyState = RobotState::ShuttingDown;
  m_Force->Stop();
  bool second = ByChance();
  Voice(second ? shutdownSound2 : shutdownSound1);
  co_await Seconds(CrossFade(second ? "turnoff2" : "turnoff1"));
  MyState = RobotState::Off;
}

Routine QVRobot::AttackPlayer() {
  punchWeightChange_ = -5;
  // The turn would otherwise end during the blow and set the robot walking.
  StopRoutine("TurnThenBackToWork");
  MyState = RobotState::Attacking;
  m_Force->Stop();
  float seconds = CrossFade("smashground");
  Voice(attackSounds);
  co_await Seconds(seconds + 0.2f);
  StartRobot();
}

Routine QVRobot::TurnThenBackToWork() {
  Log::Info("turning", this);
  Voice(workSounds);
  MyState = RobotState::Turning;
  m_Force->relativeForce = {};
  m_Force->relativeTorque = {0, ByChance() ? -BigTurnSpeed : BigTurnSpeed, 0};
  // Both forces stay as set while it waits; StartRobot replaces them.
  co_await Seconds(Within(BigTurnTimeRange));
  Voice(workSounds);
  StartRobot();
}

// A head-on hit counts fully, a grazing one hardly at all. It is switched off only by who means it.
void QVRobot::OnContactBegin(const Contact3D& contact) {
  if (!bActive || !contact.otherBody || contact.otherBody != QVGameSettings::CarBody()) return;
  // Its clips for getting up and going down run to their end, so one crash that touches several
  // times doesn't switch it twice.
  if (MyState == RobotState::StartingUp || MyState == RobotState::ShuttingDown) return;
  float straight = 0;
  for (int i = 0; i < contact.count; ++i)
    straight =
        std::max(straight, std::abs(Dot(contact.points[i].normal, contact.relativeVelocity.Normalized())));
  float impact = straight * contact.relativeVelocity.SqrLength();
  // With a setting of 15 the limit is 225. Head-on at 20 gives 400 and counts; at 60 degrees from
  // the normal the same speed gives 200 and doesn't.
  if (impact <= CollisionSpeedForActivation * CollisionSpeedForActivation) return;
  if (MyState == RobotState::Off) {
    StartRoutine(StartUp(), "StartUp");
  } else if (MyState != RobotState::Attacking && Input::MouseHeld(0)) {
    Log::Info("the car's squared speed: " + std::to_string(contact.otherBody->Velocity().SqrLength()), this);
    StartRoutine(ShutDown(), "ShutDown");
  }
}

}  // namespace Drivlo
