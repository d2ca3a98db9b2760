#include "modules/Drivlo/creatures/Bird.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "modules/Drivlo/creatures/Dog.h"
#include "modules/Drivlo/editor/Editor.h"
#include "modules/Drivlo/system/GameSettings.h"

using namespace engine;

namespace Drivlo {

void QVBird::Fields(FieldVisitor& f) {
  QVLivingObject::Fields(f);
  f("m_LeftWing", m_LeftWing), f("m_RightWing", m_RightWing), f("m_IgnoreDistance", ignoreDistance);
  f("m_IgnoreDistanceOthers", ignoreDistanceOthers), f("m_IgnoreCountdownTime", ignoreCountdownTime),
      f("m_FlightSpeed", flightSpeed);
}
void QVBird::doDeactivate(bool editMode) {
  QVLivingObject::doDeactivate(editMode);
  MyState = BirdState::Idle;
}

bool QVBird::FindThreat() {
  if (Ref<SceneObject> car = Car(); car && FlatDistance(car->Position()) < ignoreDistance)
    return threat_ = car->Position(), true;
  for (const Ref<QVNewDog>& dog : World::FindAll<QVNewDog>())
    if (FlatDistance(dog->Owner().Position()) < ignoreDistanceOthers)
      return threat_ = dog->Owner().Position(), true;
  return false;
}

void QVBird::Think() {
  if (FindThreat()) {
    if (MyState == BirdState::Idle) QVGameSettings::Play("Sounds/scared", 0.4f, Random::Range(0.9f, 1.2f));
    MyState = BirdState::Fleeing;
    ignoreTimer = Time::Now() + ignoreCountdownTime;
  } else if (MyState == BirdState::Fleeing && ignoreTimer <= Time::Now()) {
    MyState = BirdState::Landing;
  } else if (MyState == BirdState::Idle && Random::Value() < 0.03f) {
    QVGameSettings::Play("Sounds/tweet", 0.25f, Random::Range(0.9f, 1.2f));
  }
}

void QVBird::OnFrame() {
  float seconds = Time::DeltaTime();
  if (bActive && MyState != BirdState::Idle) Fly(seconds);
  Flap(seconds);
}

// Away from the threat, but back from the edges; lower and slower when it lands.
void QVBird::Fly(float seconds) {
  Vector3 here = Owner().Position(), wanted = here - threat_, inside = QVEditor::Inside(here, 14);
  wanted.y = 0;
  if (FlatDistance(inside) > 0.01f) wanted = Vector3(-here.x, 0, -here.z);
  bool lands = MyState == BirdState::Landing;
  wanted = wanted.Normalized() * (lands ? flightSpeed * Clamp01(here.y / flightHeight) : flightSpeed);
  wanted.y = lands ? -5.0f : (flightHeight - here.y) * 2;
  flight_ = Lerp(flight_, wanted, seconds * 2.2f);
  here += flight_ * seconds;
  if (lands && here.y <= 0) {
    here.y = 0;
    flight_ = {};
    MyState = BirdState::Idle;
  }
  Owner().SetPosition(here);
  float yaw = std::atan2(flight_.x, flight_.z) * kRadToDeg;
  if (flight_.SqrLength() > 1)
    Owner().SetRotation(Quaternion::Euler(0, LerpAngle(Owner().EulerAngles().y, yaw, seconds * 6), 0));
}

void QVBird::Flap(float seconds) {
  bool flies = MyState != BirdState::Idle;
  flap_ += seconds * 17;
  float up = flies ? std::sin(flap_) * 45 : -62;
  m_LeftWing->SetLocalRotation(Quaternion::Euler(0, 0, -up));
  m_RightWing->SetLocalRotation(Quaternion::Euler(0, 0, up));
}

}  // namespace Drivlo
