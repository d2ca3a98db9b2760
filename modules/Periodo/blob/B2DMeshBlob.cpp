/*
 * Builds a rigid body from the element's mesh and, on each step, brakes its spin and refreshes its
 * surface values. Its weight depends on the hand: OnDragged makes it normal, StopDrag makes it
 * heavy.
 */
#include "modules/Periodo/blob/B2DMeshBlob.h"

#include "modules/Periodo/Toy.h"

using namespace engine;
using namespace Toolkit;

namespace Periodo {

void B2DMeshBlob::BuildMeshBlob(const BlobDescription& element, const Vector3& at, float angle) {
  rotationFriction_ = element.RotationFriction;
  SuperHeavyness = element.SuperHeavyness;
  BodyDef def(BodyType::DYNAMIC_BODY);
  def.position = at.XY();
  def.angle = angle;
  def.bullet = true;
  def.userData = CollisionTag::Blob;
  ShapeDef shape(MaxDensity);
  shape.restitution = Restitution;
  shape.friction = Friction;
  Build(*element.ShapeMesh, element.MeshScale, def, shape);
}

void B2DMeshBlob::OnStep() {
  RigidBlob::OnStep();
  if (!centerBody_) return;
  // A friction of 0.1 turns a spin of 10 into 9, then 8.1.
  if (rotationFriction_ != 0)
    B2D::SetAngularVelocity(centerBody_, B2D::GetAngularVelocity(centerBody_) * (1 - rotationFriction_));
  // Box2D keeps these values per fixture, so a later change of Restitution or Friction has to be
  // written to each.
  FixtureHandle fixture = fixtuers_.first;
  for (int i = 0; i < fixtuers_.count; ++i, fixture = B2D::IterateFixtures(fixture)) {
    B2D::SetRestitution(fixture, Restitution);
    B2D::SetFriction(fixture, Friction);
  }
}

void B2DMeshBlob::StopDrag() {
  // Asked before the base class ends the drag. A SuperHeavyness of 2 gives 9 times the gravity.
  if (mouseJoint_) B2D::SetGravityScale(centerBody_, SuperHeavyness * 4 + 1);
  AB2DBlob::StopDrag();
}

}  // namespace Periodo
