#include "modules/Drivlo/creatures/Dog.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "modules/Drivlo/creatures/Bird.h"
#include "modules/Drivlo/system/GameSettings.h"

using namespace engine;

namespace Drivlo {

static constexpr float kReach = 6.5f;  // of its head

void QVNewDog::Fields(FieldVisitor& f) {
  QVLivingObject::Fields(f);
  f("m_DefaultAgentSpeed", defaultAgentSpeed), f("m_IgnoreDistance", ignoreDistance), f("m_IgnoreCountdown", ignoreCountdown);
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
    if (FlatDistance(bird->Owner().Position()) <= ignoreDistance * 0.5f && bird->Owner().Position().y < 2) curTarget = &bird->Owner();
}

void QVNewDog::Think() {
  ChooseTarget();
  if (!curTarget) return Stand();
  if (MyState == DogState::Idle && FlatDistance(curTarget->Position()) <= ignoreDistance) StartRoutine(NoticeTarget());
  if (MyState == DogState::Chasing) Chase();
}

void QVNewDog::StartChase() {
  MyState = DogState::Chasing;
  chaseTime = Time::Now() + chaseUntilExhausted, ignoreTime = Time::Now() + ignoreCountdown;
}

void QVNewDog::Chase() {
  float distance = FlatDistance(curTarget->Position());
  if (distance <= ignoreDistance) ignoreTime = Time::Now() + ignoreCountdown;
  if (chaseTime <= Time::Now()) {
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
  if (Random::Value() < dodgeProbability) {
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

}  // namespace Drivlo
