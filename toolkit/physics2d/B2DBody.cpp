/*
 * Makes a flat body from where the object lies and from the component's fields, then lets the
 * object follow it. OnStart() does the first once, OnStep() copies place and angle back, and
 * OnDestroy() gives the body up. Both directions share RotationFactor(), so that an inverted turn
 * comes back unchanged.
 */
#include "toolkit/physics2d/B2DBody.h"

#include "toolkit/physics2d/B2DWorld.h"

namespace Toolkit {

using namespace engine;

void B2DBody::Fields(FieldVisitor& f) {
  f("type", type);
  f("LinearVelocity", LinearVelocity);
  f("AngularVelocity", AngularVelocity);
  f("LinearDamping", LinearDamping);
  f("AngularDamping", AngularDamping);
  f("AllowSleep", AllowSleep);
  f("awake", awake);
  f("FixedRotation", FixedRotation);
  f("Bullet", Bullet);
  f("UserData", UserData);
  f("GravityScale", GravityScale);
  f("ZeroZ", ZeroZ);
  f("ApplyRotation", ApplyRotation);
  f("InvertRotation", InvertRotation);
  f("CopyRotation", CopyRotation);
}

void B2DBody::OnStart() {
  // A body put here beforehand is kept, and the fields below do not reach it.
  if (std::exchange(started, true) || body) return;
  BodyDef def(type);
  def.position = Owner().Position().XY();
  float turn = Owner().EulerAngles().z;
  if (CopyRotation)
    def.angle = turn / RotationFactor();
  else
    orgZRot = turn;
  def.linearVelocity = LinearVelocity;
  def.angularVelocity = AngularVelocity;
  def.linearDamping = LinearDamping;
  def.angularDamping = AngularDamping;
  def.allowSleep = AllowSleep;
  def.awake = awake;
  def.fixedRotation = FixedRotation;
  def.bullet = Bullet;
  def.userData = UserData;
  def.gravityScale = GravityScale;
  body = B2D::CreateBody(Module().Instance->World(), def);
}

void B2DBody::OnStep() {
  if (!body) return;
  Vector2 position = B2D::GetPosition(body);
  Owner().SetPosition({position.x, position.y, ZeroZ ? 0 : Owner().Position().z});
  if (!ApplyRotation) return;
  Vector3 turn = Owner().EulerAngles();
  // An object at 90 degrees has given orgZRot 0 and a body at 90, or, without CopyRotation,
  // orgZRot 90 and a body at 0: both begin at 90.
  Owner().SetEulerAngles({turn.x, turn.y, orgZRot + B2D::GetAngle(body) * RotationFactor()});
}

void B2DBody::OnDestroy() { B2D::DestroyBody(body); }

}  // namespace Toolkit
