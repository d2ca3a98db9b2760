#include "modules/Drivlo/creatures/LivingObject.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Drivlo/system/GameSettings.h"

using namespace engine;

namespace Drivlo {

void QVLivingObject::OnStart() {
  CallAfter(Random::Value(), {this, &QVLivingObject::DoThink}, "Think", 0.2f);
}
void QVLivingObject::DoThink() {
  if (bActive) Think();
}

void QVLivingObject::doActivate(bool) { bActive = true; }
void QVLivingObject::doDeactivate(bool) {
  StopAllRoutines();
  bActive = false;
  Stand();
}

Ref<SceneObject> QVLivingObject::Car() {
  const Ref<SceneObject>& car = QVGameSettings::ActiveCar();
  return car && car->IsActive() ? car : Ref<SceneObject>();
}
float QVLivingObject::FlatDistance(const Vector3& place) const {
  Vector3 here = Owner().Position();
  return std::hypot(place.x - here.x, place.z - here.z);
}
void QVLivingObject::Knock(Rigidbody3D& body, float speed, float up) const {
  Vector3 away = body.Position() - Owner().Position();
  away.y = 0;
  body.AddForce(away.Normalized() * speed + Vector3(0, up, 0), ForceMode3D::kVelocityChange);
}

// It turns toward where it wants to be, and walks along its nose.
void QVLivingObject::OnStep() {
  Ref<Rigidbody3D> body = Get<Rigidbody3D>();
  if (!bActive || !Walks() || body->IsKinematic() || Owner().Position().y > 1) return;
  Vector3 way = agentDestination - Owner().Position(), velocity = body->Velocity();
  float turn = DeltaAngle(Owner().EulerAngles().y, std::atan2(way.x, way.z) * kRadToDeg);
  bool moves = agentSpeed > 0 && FlatDistance(agentDestination) > 1.5f;
  body->SetAngularVelocity({0, agentSpeed > 0 ? Clamp(turn * 0.1f, -5.0f, 5.0f) : 0, 0});
  Vector3 wanted = moves ? Owner().Forward() * agentSpeed * Clamp01(1.3f - std::abs(turn) / 90) : Vector3();
  body->SetVelocity(Lerp(velocity, {wanted.x, velocity.y, wanted.z}, Time::DeltaTime() * 5));
}

void QVLivingObject::OnFrame() {
  if (!m_Model) return;
  Vector3 velocity = Get<Rigidbody3D>()->Velocity();
  float speed = bActive ? std::hypot(velocity.x, velocity.z) : 0, strength = Clamp01(speed / 6);
  hop_ = Repeat(hop_ + Time::DeltaTime() * (6 + speed * 0.5f), kPi);
  m_Model->SetLocalPosition({0, std::sin(hop_) * 0.7f * strength, 0});
  m_Model->SetLocalRotation(Quaternion::Euler(std::cos(hop_) * -12 * strength, 0, 0));
}

}  // namespace Drivlo
