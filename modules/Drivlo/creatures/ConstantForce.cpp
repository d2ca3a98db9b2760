/*
 * Sums a world-fixed and a body-fixed push and turn anew in each step; the values last until
 * overwritten or cleared by Stop, and kinematic bodies get nothing.
 */
#include "modules/Drivlo/creatures/ConstantForce.h"

#include "engine/physics3d/Rigidbody3D.h"

using namespace engine;

namespace Drivlo {

void ConstantForce::OnStep() {
  Ref<Rigidbody3D> body = Get<Rigidbody3D>();
  if (!body || body->IsKinematic()) return;
  Vector3 push = force + Owner().Rotation() * relativeForce,
          turn = torque + Owner().Rotation() * relativeTorque;
  if (push.SqrLength() > 0) body->AddForce(push);
  if (turn.SqrLength() > 0) body->AddTorque(turn);
}

void ConstantForce::Stop() { force = torque = relativeForce = relativeTorque = {}; }

}  // namespace Drivlo
