/*
 * Simulates a cloud as a weightless core circle with a ring of small bone circles, each hinged to
 * the core. BuildBlob makes the bodies and a first set of points; OnStep then slows them, fetches
 * strayed bones back and works out points_ and Center anew from where they stand. DestroyBlob
 * empties the lists that BuildBlob appends to, so it has to run between two builds.
 */
#include "modules/Periodo/blob/B2DGasBlob.h"

#include "modules/Periodo/Toy.h"
#include "modules/Periodo/cameras/LabCamera.h"

using namespace engine;
using namespace Toolkit;

namespace Periodo {

void B2DGasBlob::BuildBlob(const BlobDescription& element, const Vector3& at) {
  const float radius = radius_ = std::min(element.Width, element.Height),
              count = static_cast<float>(element.Edges);
  BodyDef def(BodyType::DYNAMIC_BODY);
  def.position = Center = at.XY();
  def.fixedRotation = true;
  def.gravityScale = 0;
  def.userData = CollisionTag::Blob;
  centerBody_ = B2D::CreateBody(World(), def);
  ShapeDef core(1);
  core.restitution = Restitution;
  core.friction = Friction;
  // Box2D keeps shapes of the same negative group from colliding, so core and bones pass through
  // each other.
  core.groupIndex = -2;
  core.catogoryBits = BodyLayer::BlobCore;
  core.maskBits = BodyLayer::Room | BodyLayer::Toy;
  B2D::AddCircleShape(centerBody_, radius, core);
  tempBody_ = B2D::CreateBody(World(), BodyDef());
  def.fixedRotation = false;
  ShapeDef bone(0.001f);
  bone.restitution = Restitution;
  bone.groupIndex = -2;
  bone.catogoryBits = BodyLayer::BlobBone;
  bone.maskBits = BodyLayer::Room;
  for (int i = 0; i < element.Edges; ++i) {
    const float angle = 2 * kPi / count * static_cast<float>(i);
    const Vector2 way = Vector2(std::cos(angle), std::sin(angle)) * radius;
    def.position = at.XY() + way;
    boneBodys_.push_back(B2D::CreateBody(World(), def));
    // Neighbours overlap and leave no gap: with radius 1 and 12 edges they stand 0.52 apart, and
    // each has a radius of 3.14 / 12 * 1.4 = 0.37.
    B2D::AddCircleShape(boneBodys_.back(), radius * kPi / count * 1.4f, bone);
    // The hinge lies half a radius beyond the middle, opposite the bone. On that arm of 1.5 radii
    // the limit of 0.2 rad lets the bone swing about 0.3 radii either way.
    CreateJoint(centerBody_, boneBodys_.back(), at.XY() - way * 0.5f);
    points_.push_back(at.XY() + way * 0.5f);
  }
  if (LabCamera::Instance())
    AddShield(centerBody_, 1.2f * radius, BodyLayer::ToyShield, BodyLayer::FlyingToy);
}

void B2DGasBlob::CreateJoint(BodyHandle center, BodyHandle bone, Vector2 anchor) const {
  RevoluteJointDef def;
  def.Initialize(bone, center, anchor);
  def.enableLimit = true;
  def.lowerAngle = -0.2f;
  def.upperAngle = 0.2f;
  B2D::CreateRevoluteJoint(def);
}

MouseJointDef B2DGasBlob::MouseJoint() const {
  MouseJointDef def(tempBody_, centerBody_);
  def.maxForce = 1500;
  def.frequencyHz = B2D::GetMass(centerBody_) * 100;
  def.dampingRatio = 600;
  return def;
}

// A puff that began inside of a wall, or was pushed behind it.
void B2DGasBlob::PutBack(size_t bone, Vector2 middle) {
  if (Distance(B2D::GetPosition(boneBodys_[bone]), middle) <= 2 * radius_) return;
  const float angle = 2 * kPi * static_cast<float>(bone) / static_cast<float>(boneBodys_.size());
  // The angle is the one BuildBlob gave this bone, so the ring keeps its order.
  B2D::SetTransform(boneBodys_[bone], middle + Vector2(std::cos(angle), std::sin(angle)) * radius_, 0);
  B2D::SetLinearVelocity(boneBodys_[bone], {});
}

void B2DGasBlob::OnStep() {
  if (!centerBody_) return;
  // Still the Center of the step before; it is cleared and summed anew below.
  Measure(Center);
  FollowFinger();
  const Vector2 middle = B2D::GetPosition(centerBody_);
  if (!mouseJoint_) B2D::SetLinearVelocity(centerBody_, B2D::GetLinearVelocity(centerBody_) * 0.99f);
  Center = {};
  for (size_t i = 0; i < boneBodys_.size(); ++i) {
    PutBack(i, middle);
    points_[i] = Lerp(middle, B2D::GetPosition(boneBodys_[i]), 0.5f);
    Center += points_[i] / static_cast<float>(points_.size());
    B2D::SetLinearVelocity(boneBodys_[i], B2D::GetLinearVelocity(boneBodys_[i]) * 0.9f);
  }
}

Vector3 B2DGasBlob::DestroyBlob() {
  // Comes first, while both bodies that the mouse joint ties together still exist.
  StopDrag();
  for (BodyHandle bone : boneBodys_) B2D::DestroyBody(bone);
  boneBodys_.clear();
  points_.clear();
  B2D::DestroyBody(tempBody_);
  tempBody_ = {};
  return Remove(centerBody_);
}

}  // namespace Periodo
