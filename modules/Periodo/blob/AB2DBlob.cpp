/*
 * Holds what the kinds of blob share, and the blob that is a single body. A drag is a mouse joint:
 * StartDrag creates it from the subclass's MouseJoint, FollowFinger moves it to MouseTarget in
 * each step, and StopDrag destroys it. The body has to be built before it can be dragged or
 * pushed.
 */
#include "modules/Periodo/blob/AB2DBlob.h"

#include "modules/Periodo/Toy.h"
#include "modules/Periodo/cameras/LabCamera.h"

using namespace engine;
using namespace Toolkit;

namespace Periodo {

WorldHandle AB2DBlob::World() {
  Ref<B2DWorld> world = B2DModule::Periodo().Instance;
  return world ? world->World() : WorldHandle();
}

void AB2DBlob::StartDrag(Vector2 at) {
  if (BuildMode || !Core()) return;
  // Only one joint is remembered; an older one would stay in the world with nothing left to
  // destroy it.
  StopDrag();
  OnDragged(at);
  B2D::SetAwake(Core(), true);
  MouseJointDef def = MouseJoint();
  def.collideConnected = true;
  def.target = MouseTarget = at;
  mouseJoint_ = B2D::CreateMouseJoint(def);
}
void AB2DBlob::StopDrag() {
  B2D::DestroyJoint(mouseJoint_);
  mouseJoint_ = {};
}
void AB2DBlob::FollowFinger() {
  if (mouseJoint_) B2D::MouseJointSetTarget(mouseJoint_, MouseTarget);
}

// An impulse, so a heavy blob gains less speed than a light one; ApplyForce and AddForce change
// the velocity whatever the mass.
void AB2DBlob::PushBlob(Vector2, Vector2 velocity, Vector2 point) {
  B2D::ApplyLinearImpulse(Core(), velocity * 0.2f, point);
}
void AB2DBlob::ApplyForce(Vector2 force) {
  B2D::SetAwake(Core(), true);
  B2D::SetLinearVelocity(Core(), force);
}
void AB2DBlob::AddForce(Vector2 force) {
  B2D::SetAwake(Core(), true);
  B2D::SetLinearVelocity(Core(), B2D::GetLinearVelocity(Core()) + force);
}

void AB2DBlob::Measure(Vector2 at) {
  LastFrameVelocity = Velocity;
  Velocity = lastPos_ - at;
  // The last place begins at the origin, so a blob built far from it would otherwise start with a
  // huge velocity.
  if (Velocity.Length() > 5) Velocity = {};  // it was put there
  lastPos_ = at;
}

void AB2DBlob::AddShield(BodyHandle body, float radius, int32_t categories, int32_t mask) const {
  ShapeDef shield(0.0001f);
  // In Box2D, shapes that share a negative group never collide with each other.
  shield.groupIndex = -2;
  shield.catogoryBits = categories;
  shield.maskBits = mask;
  B2D::AddCircleShape(body, radius, shield);
}

// The position is read before the body goes; without a body the origin is returned. The caller's
// handle is cleared, so a second call finds nothing to destroy.
Vector3 AB2DBlob::Remove(BodyHandle& core) {
  const Vector3 at = core ? Vector3(B2D::GetPosition(core)) : Vector3();
  B2D::DestroyBody(core);
  core = {};
  return at;
}

void RigidBlob::Build(const Mesh& mesh, float scale, const BodyDef& def, ShapeDef shape) {
  // Three vertices count as one edge, so 24 give 8. At least 1, because MouseJoint multiplies by
  // it.
  Edges = std::max(1, mesh.VertexCount() / 3);
  centerBody_ = B2D::CreateBody(World(), def);
  B2D::SetGravityScale(centerBody_, 1);
  shape.groupIndex = -2;
  shape.catogoryBits = BodyLayer::BlobCore;
  shape.maskBits = BodyLayer::Room | BodyLayer::Toy;
  std::vector<Vector2> corners;
  for (uint32_t index : mesh.triangles[0]) corners.push_back(mesh.positions[index].XY());
  fixtuers_ = B2D::AddTriangleFixtures(centerBody_, corners, {scale, 0, 0}, {0, scale, 0}, shape);
  Width = mesh.GetBounds().Size().x;
  // Has no shape; it is only the other end that a mouse joint needs.
  tempBody_ = B2D::CreateBody(World(), BodyDef());
  Center = def.position;
  if (LabCamera::Instance()) AddShield(centerBody_, Width * 0.5f, BodyLayer::ToyShield, BodyLayer::FlyingToy);
}

MouseJointDef RigidBlob::MouseJoint() const {
  MouseJointDef def(tempBody_, centerBody_);
  def.maxForce = 1000;
  // Grows with mass and edges: a mass of 0.5 with 8 edges gives 400.
  def.frequencyHz = B2D::GetMass(centerBody_) * 100 * static_cast<float>(Edges);
  def.dampingRatio = 600;
  return def;
}

void RigidBlob::OnStep() {
  if (!centerBody_) return;
  Center = B2D::GetPosition(centerBody_);
  Angle = B2D::GetAngle(centerBody_);
  Measure(Center);
  FollowFinger();
}

Vector3 RigidBlob::DestroyBlob() {
  // Box2D destroys a body's joints along with it, so the joint goes first, while its handle still
  // holds.
  StopDrag();
  B2D::DestroyBody(tempBody_);
  tempBody_ = {};
  return Remove(centerBody_);
}

}  // namespace Periodo
