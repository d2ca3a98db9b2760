/*
 * Steers creatures by the car. A quarter-second timer hands the car's position to Think, which
 * picks a destination and a speed for the agent and tells Move whether to show flight or rest.
 * Without a car, or while editing, the speed is zero. The two lookers have no agent and turn their
 * object in each frame instead.
 */
#include "modules/Drivlo/creatures/Critters.h"

#include "engine/animation/Animation.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Random.h"
#include "engine/physics3d/Rigidbody3D.h"
#include "modules/Drivlo/editor/Editor.h"
#include "modules/Drivlo/editor/Homing.h"
#include "modules/Drivlo/game/GameSettings.h"

using namespace engine;

namespace Drivlo {

// The place at its own height to which something looks at the car.
static void LookAtCar(SceneObject& object, const Vector3& car) {
  Vector3 here = object.Position();
  // Right above or below the car there is no level direction to face, so the rotation stays.
  if (std::hypot(car.x - here.x, car.z - here.z) > 0.01f) object.LookAt({car.x, here.y, car.z});
}

void QVCritter::Fields(FieldVisitor& f) {
  f("m_MinimumDistance", minimumDistance), f("m_IgnoreDistance", ignoreDistance), f("m_Cry", m_Cry);
}

void QVCritter::OnStart() {
  m_Agent = Get<Agent>();
  birds_ = GetAllBelow<Animation>();
  // Read before the zero below overwrites it; Think scales this value.
  defaultAgentSpeed = m_Agent->speed;
  m_Agent->speed = 0;
  CallAfter(0, {this, &QVCritter::Update}, "Update", 0.25f);
}

void QVCritter::Update() {
  const Ref<SceneObject>& car = QVGameSettings::ActiveCar();
  if (car && !QVEditor::isEditing) return Think(car->Position());
  m_Agent->speed = 0;
  Move(false);
}

void QVCritter::Move(bool moves) {
  // Goes on only when the state changes, so fade and cry start once and not at every tick.
  if (std::exchange(moves_, moves) == moves) return;
  for (const Ref<Animation>& bird : birds_) bird->CrossFade(moves ? "birdfly" : "birdidle", 0.3f);
  if (moves) QVGameSettings::Play(m_Cry, 0.5f, Random::Range(0.9f, 1.2f));
}

void QVAvoider::Think(const Vector3& target) {
  Vector3 here = Owner().Position(), away = here - target;
  float distance = away.Length();
  away.y = 0;
  m_Agent->destination = QVEditor::Inside(here + away.Normalized() * 12, 4);
  // With the defaults 10 and 100, a car 55 away gives half speed, one at 10 full speed, one at 100
  // none.
  m_Agent->speed =
      defaultAgentSpeed * Clamp01((ignoreDistance - distance) / (ignoreDistance - minimumDistance));
  Move(distance < ignoreDistance);
}

void QVStalker::Fields(FieldVisitor& f) {
  QVCritter::Fields(f);
  f("m_SlowdownDistance", slowdownDistance);
}
void QVStalker::OnStart() {
  QVCritter::OnStart();
  homePosition = Owner().Position();
}

void QVStalker::Think(const Vector3& target) {
  Vector3 here = Owner().Position();
  if (Ref<QVHoming> home = Get<QVHoming>()) homePosition = home->homePosition;  // it lives where it was put
  m_Agent->destination = Distance(here, target) >= ignoreDistance ? homePosition : target;
  float left = Distance(here, m_Agent->destination);
  // Zero within minimumDistance of car or home. With the defaults it follows a car 28 away at (28
  // - 10) / 90, a fifth of its speed.
  m_Agent->speed =
      defaultAgentSpeed * Clamp01((left - minimumDistance) / (slowdownDistance - minimumDistance));
  Move(m_Agent->speed > 0);
}

void Feet::Fields(FieldVisitor& f) {
  f("m_Sound", m_Sound);
  for (const char* call : {"LeftStep", "RightStep", "LeftPaw", "RightPaw", "Landed"})
    f.Operation(call, this, &Feet::Step);
}
void Feet::Step() {
  QVGameSettings::PlayAt(m_Sound, Owner(), Owner().Position(), 0.12f, Random::Range(0.85f, 1.2f));
}

void QVLookAtScript::OnFrame() {
  if (const Ref<SceneObject>& car = QVGameSettings::ActiveCar()) LookAtCar(Owner(), car->Position());
}

void QVLookAtRamp::OnFrame() {
  const Ref<SceneObject>& car = QVGameSettings::ActiveCar();
  if (!car || QVEditor::isEditing) return;
  float distance = Distance(Owner().Position(), car->Position());
  // Near the car it takes the car's heading turned round, in between it faces the car, and beyond
  // MaxDistance it stays as it is.
  if (distance <= MinDistance)
    Owner().SetRotation(Quaternion::Euler(0, car->EulerAngles().y + 180, 0));
  else if (distance < MaxDistance)
    LookAtCar(Owner(), car->Position());
}

}  // namespace Drivlo
