/*
 * Builds a soft blob from a core and a ring of bones, and keeps it in shape. Each bone hangs on
 * the core by a spring and on the bone before it by a hinge; OnStep retunes the springs and takes
 * the middle of the ring as Center. A contact reported to OnStickyHit becomes a joint one step
 * later, and FollowBone tests in each step whether it still holds. The core has to exist before
 * the bones, which take their direction and anchors from it.
 */
#include "modules/Periodo/blob/B2DBlob.h"

#include <algorithm>

#include "engine/animation/Easing.h"
#include "engine/core/Time.h"
#include "modules/Periodo/Toy.h"

using namespace engine;
using namespace Toolkit;

namespace Periodo {

// --- Bones that stick

void B2BlobBone::RemoveStickyJoint() {
  B2D::DestroyJoint(StickyJoint);
  StickyJoint = {};
  StickyOtherBody = {};
}

void B2BlobBone::UpdateSticky(float strength, float lifeTime) {
  if (!StickyJoint) return;
  const Vector2 force = B2D::JointGetReactionForce(StickyJoint, Time::FixedDeltaTime());
  if (force.Length() > 0.01f) {
    // Only steps under load count, so a bone at rest doesn't age. A lifeTime of 0 means that it
    // never lets go through age.
    StickyTime += Time::FixedDeltaTime();
    if (lifeTime != 0 && StickyTime >= lifeTime) return RemoveStickyJoint();
  }
  // It comes off sideways more easily than straight away.
  const Vector2 way = force.Normalized();
  float factor = 1;
  if (StickyType != ManifoldType::e_circles && way.SqrLength() > 1e-10f)
    factor = 0.2f + 0.8f * EaseOut(Easing::kExponential, Dot(way, StickyNormal));
  // With a strength of 2 it lets go at a force of 0.08 when the factor is 1, but already at 0.016
  // when it is 0.2.
  if (force.Length() >= strength * 0.04f * factor) RemoveStickyJoint();
}

// --- Building

void B2DBlob::CreateCircleBody(B2BlobBone& bone, Vector2 at, float radius, float density, bool isCore) {
  BodyDef def(BodyType::DYNAMIC_BODY);
  def.position = at;
  // Box2D checks the whole path of a bullet, so a fast core doesn't slip through thin things.
  def.bullet = isCore;
  def.userData = CollisionTag::Blob;
  ShapeDef shape(density);
  shape.restitution = Restitution;
  shape.friction = Friction;
  // Group -1 keeps the bones from colliding with each other. The core's group of 0 leaves the
  // decision to the masks, and those keep core and bones apart too.
  shape.groupIndex = isCore ? 0 : -1;
  shape.catogoryBits = isCore ? BodyLayer::BlobCore : BodyLayer::BlobBone;
  shape.maskBits = isCore ? BodyLayer::Room : BodyLayer::Room | BodyLayer::Toy;
  bone.Radius = radius;
  bone.Body = B2D::CreateBody(World(), def);
  bone.Fixture = B2D::AddCircleShape(bone.Body, radius, shape);
  bone.SpawnPos = bone.LastPos = at;
  // Reads the core's place, so core_ must be filled before the first bone; for the core itself
  // this is zero.
  bone.SpawnDir = core_.SpawnPos - at;
}

JointHandle B2DBlob::CreateJoint(BodyHandle core, BodyHandle bone, Vector2 anchor) const {
  DistanceJointDef def(core, bone);
  def.localAnchorA = anchor;
  // The spring rests at the length it is built with, but never at zero. The anchor is added
  // unrotated, which fits only while the core hasn't turned.
  def.length = std::max(0.001f, Distance(B2D::GetPosition(core) + anchor, B2D::GetPosition(bone)));
  def.frequencyHz = BlobStrength;
  def.dampingRatio = BlobDamping;
  def.collideConnected = true;
  return B2D::CreateDistanceJoint(def);
}

void B2DBlob::CreatePairJoint(const B2BlobBone& bone, const B2BlobBone& other) const {
  static constexpr float kBend = 0.2f;
  RevoluteJointDef def;
  // The hinge sits in the middle of the first bone, and the limits let it bend 0.2 radians either
  // way.
  def.Initialize(bone.Body, other.Body, bone.SpawnPos);
  def.enableLimit = true;
  def.lowerAngle = -kBend;
  def.upperAngle = kBend;
  B2D::CreateRevoluteJoint(def);
}

void B2DBlob::BuildBlob(const BlobDescription& element, const std::vector<Vector2>& shapePath,
                        const Vector3& at) {
  const size_t count = shapePath.size();
  const Vector2 middle = at.XY();
  const float small = std::min(element.Width, element.Height);
  core_ = {};
  CreateCircleBody(core_, middle, small * element.Core, element.Core * MaxDensity, true);
  core_.SpawnPos = Center = middle;
  AddShield(core_.Body, 1.5f * small, BodyLayer::ToyShield, BodyLayer::FlyingToy);
  // Toys stay outside, however hard they press on the skin.
  AddShield(core_.Body, small, BodyLayer::BlobCore, BodyLayer::Toy);
  blobBones_.assign(count, {});
  reach_ = 0;
  for (size_t i = 0; i < count; ++i) {
    const Vector2 point = shapePath[i];
    // The remainder closes the ring; adding count first keeps index 0 from going below zero.
    const float around =
        Distance(point, shapePath[(i + count - 1) % count]) + Distance(point, shapePath[(i + 1) % count]);
    // Wider gaps get bigger but lighter circles. With both neighbours at a distance of 1, the
    // radius is 0.4 and the density 0.6 of MaxDensity.
    const float radius = std::max(0.2f * around, 0.2f);
    CreateCircleBody(blobBones_[i], middle + point, radius, std::max(0.05f, 1 - radius) * MaxDensity, false);
    // The spring starts partway out from the middle: with a Core of 0.5, a point at (2, 0) is
    // anchored at (1, 0) and rests at length 1.
    blobBones_[i].CenterJoint = CreateJoint(core_.Body, blobBones_[i].Body, point * element.Core);
    reach_ = std::max(reach_, point.Length());
  }
  // A loop of its own, because each hinge needs both bodies; bone 0 is joined to the last one.
  for (size_t i = 0; i < count; ++i) CreatePairJoint(blobBones_[i], blobBones_[(i + count - 1) % count]);
}

MouseJointDef B2DBlob::MouseJoint() const {
  // The first bone only serves as the joint's other body, the core is what gets pulled. The ring
  // must not be empty.
  MouseJointDef def(blobBones_.front().Body, core_.Body);
  def.maxForce = 1000;
  def.frequencyHz = B2D::GetMass(core_.Body) * 100 * static_cast<float>(blobBones_.size());
  def.dampingRatio = 600;
  return def;
}

// --- Each step

void B2DBlob::FollowBone(B2BlobBone& bone, Vector2 core) {
  const Vector2 at = B2D::GetPosition(bone.Body);
  // The faster it moves, the stiffer it hangs.
  const float moved = std::max(Distance(bone.LastPos, at) - 0.1f, 0.0f);
  // The first 0.1 of movement is free. A bone that moved 0.35 in this step gets 10 more frequency
  // and 2.5 more damping.
  B2D::DistanceJointSetFrequency(bone.CenterJoint, moved * 40 + BlobStrength);
  B2D::DistanceJointSetDampingRatio(bone.CenterJoint, moved * 10 + BlobDamping);
  bone.LastPos = at;
  const Vector2 way = core - at;
  // DeltaAngle takes the short way round, so crossing 180 degrees makes no jump.
  bone.Angle = DeltaAngle(std::atan2(way.y, way.x) * kRadToDeg,
                          std::atan2(bone.SpawnDir.y, bone.SpawnDir.x) * kRadToDeg);
  // Written in every step, so that changed fields also reach a blob that is already built.
  B2D::SetRestitution(bone.Fixture, Restitution);
  B2D::SetFriction(bone.Fixture, Friction);
  bone.UpdateSticky(StickyStrength, StickyLifeTime);
  // One that is turned farther folds the skin over, and stays so.
  static constexpr float kMostTurned = 1;
  const float turned = B2D::GetAngle(bone.Body);
  if (std::abs(turned) <= kMostTurned) return;
  B2D::SetTransform(bone.Body, at, std::copysign(kMostTurned, turned));
  // Without this the bone would keep its spin and turn past the limit again.
  B2D::SetAngularVelocity(bone.Body, 0);
}

void B2DBlob::OnStep() {
  if (!core_.Body) return;
  const Vector2 core = B2D::GetPosition(core_.Body);
  Measure(core);
  core_.LastPos = core;
  B2D::SetRestitution(core_.Fixture, 0);
  B2D::SetFriction(core_.Fixture, 0);
  // Turns the core back towards angle 0, harder the farther it has turned.
  B2D::ApplyAngularImpulse(core_.Body, -10 * B2D::GetAngle(core_.Body));
  Center = {};
  for (B2BlobBone& bone : blobBones_) {
    FollowBone(bone, core);
    // Uses the place that FollowBone has just stored, so the order of these two lines matters.
    Center += bone.LastPos / static_cast<float>(blobBones_.size());
  }
  FollowFinger();
}

void B2DBlob::Hop(Vector2 velocity) {
  AB2DBlob::Hop(velocity);
  // The base moves only the core; the bones get the same velocity, or the springs would have to
  // drag them along.
  for (const B2BlobBone& bone : blobBones_)
    B2D::SetLinearVelocity(bone.Body, B2D::GetLinearVelocity(bone.Body) + velocity);
}

bool B2DBlob::IsWhole() const {
  return std::all_of(blobBones_.begin(), blobBones_.end(), [&](const B2BlobBone& bone) {
    // Compares the places stored in the last step. With the farthest bone built at 2, the limit is
    // 5.
    return Distance(bone.LastPos, core_.LastPos) < 2.5f * reach_;
  });
}

// --- Sticking

void B2DBlob::OnStickyHit(const B2DCollisionData& contact) {
  // Contacts with nothing, with itself or without a point give no place to hold on to.
  if (!contact.otherBody || contact.otherBody == contact.thisBody || contact.ManifoldPoints.empty()) return;
  for (size_t i = 0; i < blobBones_.size(); ++i)
    if (blobBones_[i].Body == contact.thisBody && !blobBones_[i].StickyJoint)
      StartRoutine(CreateStickyJoint(i, contact.otherBody, contact.WorldManifold.pointA,
                                     contact.WorldManifold.normal, contact.Manifold.type));
}

Routine B2DBlob::CreateStickyJoint(size_t index, BodyHandle other, Vector2 at, Vector2 normal,
                                   ManifoldType type) {
  // Box2D allows no new joints while it reports contacts, so this waits for the next step.
  co_await NextStep();
  // Meanwhile the ring may have been cleared, or another contact of the same bone may have come
  // first. That is why an index is passed and not a reference.
  if (index >= blobBones_.size() || blobBones_[index].StickyJoint) co_return;
  B2BlobBone& bone = blobBones_[index];
  DistanceJointDef def(bone.Body, other);
  // The same world point is anchored in both bodies, and the tiny length holds them together
  // there.
  def.localAnchorA = B2D::GetLocalPoint(bone.Body, at);
  def.localAnchorB = B2D::GetLocalPoint(other, at);
  def.length = 0.001f;
  def.frequencyHz = StickyStrength * 10;
  def.dampingRatio = 2;
  def.collideConnected = true;
  bone.StickyJoint = B2D::CreateDistanceJoint(def);
  bone.StickyOtherBody = other;
  bone.StickyNormal = normal;
  bone.StickyType = type;
  bone.StickyTime = 0;
}

Routine B2DBlob::ReleaseInNextStep() {
  co_await NextStep();
  for (B2BlobBone& bone : blobBones_) bone.RemoveStickyJoint();
}

// Works from both ends: a bone's own body frees that bone, another body frees the bones that hold
// on to it.
void B2DBlob::RemoveStickConnectedTo(BodyHandle body) {
  for (B2BlobBone& bone : blobBones_)
    if (bone.StickyOtherBody == body || bone.Body == body) bone.RemoveStickyJoint();
}

Vector3 B2DBlob::DestroyBlob() {
  // The mouse joint hangs on the first bone and the core, so it goes before them. A second call
  // finds an empty ring and returns the origin.
  StopDrag();
  for (const B2BlobBone& bone : blobBones_) B2D::DestroyBody(bone.Body);
  blobBones_.clear();
  return Remove(core_.Body);
}

}  // namespace Periodo
