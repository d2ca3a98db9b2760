/*
 * Turns a body towards its destination and pushes it along its nose, stopping within half a unit.
 */
#include "modules/Drivlo/creatures/Agent.h"

#include "engine/core/Time.h"
#include "engine/physics3d/Rigidbody3D.h"

using namespace engine;

namespace Drivlo {

void Agent::OnStep() {
  Ref<Rigidbody3D> body = Get<Rigidbody3D>();
  if (body->IsKinematic() || Owner().Position().y > 1) return;
  Vector3 way = destination - Owner().Position(), velocity = body->Velocity();
  way.y = 0;
  float turn = DeltaAngle(Owner().EulerAngles().y, std::atan2(way.x, way.z) * kRadToDeg);
  bool moves = speed > 0 && way.Length() > 0.5f;
  body->SetAngularVelocity({0, moves ? Clamp(turn * 0.1f, -5.0f, 5.0f) : 0, 0});
  // Up to 27 degrees off it keeps full speed, at 90 it has 0.3 of it, and from 117 it turns on the
  // spot.
  Vector3 wanted = moves ? Owner().Forward() * speed * Clamp01(1.3f - std::abs(turn) / 90) : Vector3();
  body->SetVelocity(Lerp(velocity, {wanted.x, velocity.y, wanted.z}, Time::DeltaTime() * 5));
}

}  // namespace Drivlo
