#include "modules/Drivlo/creatures/Robot.h"

#include <set>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/physics3d/Physics3D.h"
#include "modules/Drivlo/editor/Editor.h"
#include "modules/Drivlo/system/GameSettings.h"

using namespace engine;

namespace Drivlo {

void QVRobot::Fields(FieldVisitor& f) {
  QVLivingObject::Fields(f);
  f("m_LeftArm", m_LeftArm), f("m_RightArm", m_RightArm), f("m_TargetSpeed", TargetSpeed),
      f("m_AttackPlayerDist", attackPlayerDist);
  f("m_AttackPlayerForce", attackPlayerForce),
      f("m_CollisionSpeedForActivation", CollisionSpeedForActivation);
}

void QVRobot::OnStart() {
  QVLivingObject::OnStart();
  if (bActive) StartRoutine(StartUp());
}
void QVRobot::doActivate(bool editMode) {
  QVLivingObject::doActivate(editMode);
  StartRoutine(StartUp());
}
void QVRobot::doDeactivate(bool editMode) {
  QVLivingObject::doDeactivate(editMode);
  MyState = RobotState::Off;
}

void QVRobot::StartRobot() {
  MyState = RobotState::Working;
  Wander();
}
void QVRobot::Wander() {
  timeToTurn = Time::Now() + Random::Range(2.5f, 6.0f);
  float angle = Random::Range(0.0f, 2 * kPi);
  GoTo(QVEditor::Inside(Owner().Position() + Vector3(std::sin(angle), 0, std::cos(angle)) * 40, 12),
       TargetSpeed);
}

void QVRobot::Think() {
  punches_ = false;
  if (MyState != RobotState::Working) return;
  Punch();
  Ref<SceneObject> car = Car();
  if (car && FlatDistance(car->Position()) < attackPlayerDist && rested_ < Time::Now())
    StartRoutine(AttackPlayer());
  else if (timeToTurn < Time::Now())
    Wander();
}

void QVRobot::Punch() {
  constexpr float kReach = 5, kStrength = 6000;
  Vector3 from = Owner().Position() + Vector3(0, 2.5f, 0);
  RaycastHit3D hits[8];
  int count =
      Physics3D::SphereCast({from, Owner().Forward()}, 1.75f, kReach, hits, {kDefaultQueryLayers, false});
  for (int i = 0; i < count && !punches_; ++i) {
    Ref<Rigidbody3D> body = hits[i].Body();
    if (!body || body->IsKinematic() || &body->Owner() == &Owner()) continue;
    punches_ = true;
    if (punchWeight < 1) return;  // its arms aren't up yet
    body->AddForce(Owner().Forward() * std::min(kStrength, 14 * body->Mass()), ForceMode3D::kImpulse);
    QVGameSettings::Play("Sounds/knock_soft", 0.5f, Random::Range(0.8f, 1.2f));
  }
}

Routine QVRobot::StartUp() {
  MyState = RobotState::StartingUp;
  QVGameSettings::Play("Sounds/robot_on", 0.4f);
  co_await Seconds(1);
  StartRobot();
}
Routine QVRobot::ShutDown() {
  MyState = RobotState::ShuttingDown;
  Stand();
  QVGameSettings::Play("Sounds/robot_off", 0.5f);
  co_await Seconds(1);
  MyState = RobotState::Off;
}
Routine QVRobot::AttackPlayer() {
  MyState = RobotState::Attacking;
  Stand();
  co_await Seconds(0.7f);  // the arms go up
  SmashGround();
  rested_ = Time::Now() + 4;
  co_await Seconds(0.5f);
  StartRobot();
}

void QVRobot::SmashGround() {
  arms_ = -30;
  QVGameSettings::Play("Sounds/smash", 0.7f);
  Ref<Collider3D> found[64];
  int count =
      Physics3D::OverlapSphere(Owner().Position(), attackPlayerDist, found, {kDefaultQueryLayers, false});
  std::set<Rigidbody3D*> bodies;
  for (int i = 0; i < count; ++i) bodies.insert(found[i]->AttachedBody());
  for (Rigidbody3D* body : bodies)
    if (body && !body->IsKinematic() && &body->Owner() != &Owner()) Knock(*body, 3, attackPlayerForce);
}

// A head-on hit counts fully, a grazing one hardly at all.
void QVRobot::OnContactBegin(const Contact3D& contact) {
  if (!bActive || !contact.otherBody || contact.otherBody != QVGameSettings::CarBody()) return;
  float impact = 0;
  for (int i = 0; i < contact.count; ++i)
    impact = std::max(impact, std::abs(Dot(contact.points[i].normal, contact.relativeVelocity)));
  if (impact < CollisionSpeedForActivation) return;
  if (MyState == RobotState::Off) StartRoutine(StartUp());
  if (MyState != RobotState::Working) return;
  StopAllRoutines();
  StartRoutine(ShutDown());
}

// Arms swing as it walks, rise before it smashes, and hang when it is off.
void QVRobot::OnFrame() {
  QVLivingObject::OnFrame();
  float seconds = Time::DeltaTime(),
        swing = MyState == RobotState::Working ? std::sin(static_cast<float>(Time::Now() * 6)) * 28 : 0;
  arms_ += ((MyState == RobotState::Attacking ? 165.0f : 0.0f) - arms_) * Clamp01(seconds * 5);
  punchWeight = MoveTowards(punchWeight, punches_ ? 1 : 0, seconds * 3);
  float box = std::sin(static_cast<float>(Time::Now() * 18)) * 34;
  m_LeftArm->SetLocalRotation(Quaternion::Euler(Lerp(-arms_ + swing, -82 + box, punchWeight), 0, 0));
  m_RightArm->SetLocalRotation(Quaternion::Euler(Lerp(-arms_ - swing, -82 - box, punchWeight), 0, 0));
}

}  // namespace Drivlo
