#include "modules/Drivlo/creatures/Dog.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/physics3d/Physics3D.h"
#include "engine/render/Camera.h"
#include "engine/scene/World.h"
#include "modules/Drivlo/creatures/Bird.h"
#include "modules/Drivlo/system/GameSettings.h"

using namespace engine;

namespace Drivlo {

static constexpr float kReach = 6.5f;  // of its head

void QVNewDog::Fields(FieldVisitor& f) {
  QVLivingObject::Fields(f);
  f("m_DefaultAgentSpeed", defaultAgentSpeed), f("m_IgnoreDistance", ignoreDistance),
      f("m_IgnoreCountdown", ignoreCountdown);
  f("m_ChaseUntilExhausted", chaseUntilExhausted), f("m_DodgeProbabilityIncrease", dodgeProbabilityIncrease);
}
void QVNewDog::doDeactivate(bool editMode) {
  QVLivingObject::doDeactivate(editMode);
  MyState = DogState::Idle;
}

void QVNewDog::Bark() { QVGameSettings::Play("Sounds/bark", 0.45f, Random::Range(0.9f, 1.25f)); }

void QVNewDog::ChooseTarget() {
  curTarget = Car();
  for (const Ref<QVBird>& bird : World::FindAll<QVBird>())
    if (FlatDistance(bird->Owner().Position()) <= ignoreDistance * 0.5f && bird->Owner().Position().y < 2)
      curTarget = &bird->Owner();
}

// On the screen, and nothing stands between.
bool QVNewDog::TestVision() const {
  Ref<Camera> camera = Camera::Main();
  Vector3 seen = camera ? camera->WorldToViewport(Owner().Position()) : Vector3(0.5f, 0.5f, 1);
  if (seen.x < 0 || seen.x > 1 || seen.y < 0 || seen.y > 1) return false;
  Vector3 eyes = Owner().Position() + Vector3(0, 2, 0), way = Car()->Position() + Vector3(0, 2, 0) - eyes;
  RaycastHit3D first =
      Physics3D::Raycast({eyes, way.Normalized()}, 1.25f * ignoreDistance, {kDefaultQueryLayers, false});
  return first && first.collider->Owner().IsBelow(*Car());
}

void QVNewDog::OnContactBegin(const Contact3D& contact) {
  if (bActive && MyState == DogState::Idle && contact.otherBody && curTarget) StartRoutine(NoticeTarget());
}

static bool LiesOnItsRoof(const SceneObject& car) { return car.Up().y < 0; }

void QVNewDog::Think() {
  ChooseTarget();
  if (!curTarget) return Stand();
  bool isNear = FlatDistance(curTarget->Position()) <= ignoreDistance;
  if (MyState == DogState::Idle && isNear && (curTarget != Car() || TestVision()))
    StartRoutine(NoticeTarget());
  if (MyState == DogState::Chasing) Chase();
}

void QVNewDog::StartChase() {
  MyState = DogState::Chasing;
  chaseTime = Time::Now() + chaseUntilExhausted;
  ignoreTime = Time::Now() + ignoreCountdown;
}

void QVNewDog::Chase() {
  float distance = FlatDistance(curTarget->Position());
  if (distance <= ignoreDistance) ignoreTime = Time::Now() + ignoreCountdown;
  if (chaseTime <= Time::Now() || (curTarget == Car() && LiesOnItsRoof(*curTarget))) {
    StartRoutine(Ignore());
  } else if (ignoreTime <= Time::Now()) {
    MyState = DogState::Idle;
    Stand();
  } else if (distance <= kReach) {
    StartRoutine(Attack());
  } else {
    GoTo(curTarget->Position(), defaultAgentSpeed);
    if (Random::Value() < 0.12f) Bark();
  }
}

Routine QVNewDog::NoticeTarget() {
  MyState = DogState::Barking;
  GoTo(curTarget->Position(), 2);
  Bark();
  co_await Seconds(0.35f);
  Bark();
  co_await Seconds(0.4f);
  StartChase();
}

Routine QVNewDog::Attack() {
  MyState = DogState::Attacking;
  Stand();
  Bark();
  if (curTarget == Car() && curTarget) Knock(*QVGameSettings::CarBody(), 9, 3);
  co_await Seconds(Random::Range(0.6f, 1.0f));
  bool isSlow = curTarget == Car() && curTarget && QVGameSettings::CarBody()->Velocity().Length() < 10;
  if (isSlow && Random::Value() < dodgeProbability) {
    dodgeProbability = 0;
    co_await SetDodging();
  } else {
    dodgeProbability += dodgeProbabilityIncrease;
  }
  StartChase();
}

Routine QVNewDog::SetDodging() {
  MyState = DogState::Dodging;
  float angle = Random::Range(0.0f, 2 * kPi);
  GoTo(Owner().Position() + Vector3(std::sin(angle), 0, std::cos(angle)) * 12, defaultAgentSpeed);
  co_await Seconds(Random::Range(0.75f, 2.25f));
}

// Tired, it trots away.
Routine QVNewDog::Ignore() {
  MyState = DogState::Ignoring;
  Stand();
  co_await Seconds(0.5f);
  Vector3 away = curTarget ? Owner().Position() - curTarget->Position() : Owner().Forward();
  GoTo(Owner().Position() + Vector3(away.x, 0, away.z).Normalized() * 30, 8);
  co_await Seconds(Random::Range(1.5f, 2.5f));
  Stand();
  co_await Seconds(2);
  MyState = DogState::Idle;
}

// --- The heavy one

void QVDog::Fields(FieldVisitor& f) {
  QVNewDog::Fields(f);
  f("m_MaxDistToWarpToRB", maxDistToWarpToRB), f("m_RBForceMultiplier", RBForceMultiplier);
}

void QVDog::OnStep() {
  constexpr float kDrag = 3.2f;
  Ref<Rigidbody3D> body = Get<Rigidbody3D>();
  Vector3 here = Owner().Position();
  if (!bActive || body->IsKinematic() || here.y > 1) return void(walker_ = here);
  float seconds = Time::DeltaTime();
  walker_ = MoveTowards(walker_, {agentDestination.x, 0, agentDestination.z}, agentSpeed * seconds);
  if (FlatDistance(walker_) > maxDistToWarpToRB) walker_ = here;
  Vector3 pull = walker_ - here, velocity = body->Velocity();
  pull.y = 0;
  body->SetVelocity(velocity + pull * RBForceMultiplier * seconds -
                    Vector3(velocity.x, 0, velocity.z) * kDrag * seconds);
  float turn = DeltaAngle(Owner().EulerAngles().y, std::atan2(pull.x, pull.z) * kRadToDeg);
  body->SetAngularVelocity({0, pull.Length() > 0.5f ? Clamp(turn * 0.1f, -5.0f, 5.0f) : 0, 0});
}

}  // namespace Drivlo
