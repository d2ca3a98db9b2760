#include "modules/Drivlo/creatures/Critters.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Drivlo/editor/Editor.h"
#include "modules/Drivlo/system/GameSettings.h"

using namespace engine;

namespace Drivlo {

void QVAvoider::Fields(FieldVisitor& f) {
  QVLivingObject::Fields(f);
  f("m_MinimumDistance", minimumDistance), f("m_IgnoreDistance", ignoreDistance),
      f("m_DefaultAgentSpeed", defaultAgentSpeed);
}

void QVAvoider::Think() {
  Ref<SceneObject> car = Car();
  float distance = car ? FlatDistance(car->Position()) : ignoreDistance;
  bool flees = distance < ignoreDistance;
  if (flees && !std::exchange(scared_, flees))
    QVGameSettings::Play("Sounds/cluck", 0.5f, Random::Range(0.9f, 1.2f));
  scared_ = flees;
  if (!flees) return Stand();
  Vector3 away = (Owner().Position() - car->Position()).Normalized();
  GoTo(QVEditor::Inside(Owner().Position() + Vector3(away.x, 0, away.z) * 12, 4),
       defaultAgentSpeed * Clamp01((ignoreDistance - distance) / (ignoreDistance - minimumDistance)));
}

void QVStalker::Fields(FieldVisitor& f) {
  QVLivingObject::Fields(f);
  f("m_SlowdownDistance", slowdownDistance), f("m_MinimumDistance", minimumDistance),
      f("m_IgnoreDistance", ignoreDistance);
  f("m_DefaultAgentSpeed", defaultAgentSpeed);
}
void QVStalker::OnStart() {
  QVLivingObject::OnStart();
  homePosition = Owner().Position();
}
void QVStalker::doActivate(bool editMode) {
  QVLivingObject::doActivate(editMode);
  homePosition = Owner().Position();
}

void QVStalker::Think() {
  Ref<SceneObject> car = Car();
  bool comes = car && FlatDistance(car->Position()) < ignoreDistance;
  Vector3 to = comes ? car->Position() : homePosition;
  float near = comes ? minimumDistance : 2, left = FlatDistance(to);
  if (left <= near) return Stand();
  if (comes && agentSpeed == 0) QVGameSettings::Play("Sounds/quack", 0.4f, Random::Range(0.9f, 1.2f));
  GoTo(to, std::max(3.0f, defaultAgentSpeed * Clamp01((left - near) / (slowdownDistance - near))));
}

void QVLookAtScript::OnFrame() {
  const Ref<SceneObject>& car = QVGameSettings::ActiveCar();
  if (!car || !car->IsActive()) return;
  Vector3 way = car->Position() - Owner().Position();
  float yaw = std::atan2(way.x, way.z) * kRadToDeg;
  Owner().SetRotation(
      Quaternion::Euler(0, LerpAngle(Owner().EulerAngles().y, yaw, 6 * Time::DeltaTime()), 0));
}

}  // namespace Drivlo
