#include "modules/Periodo/blob/B2DBlob.h"

#include <algorithm>
#include <cmath>

using namespace engine;
using namespace Toolkit;

namespace Periodo {

static constexpr int kBones = 14;
static constexpr float kCore = 0.42f;       // the core's share of the blob
static constexpr float kFastest = 32;       // units a second
static constexpr int kWalls = 1, kBlob = 2;  // categories: the parts of a blob don't touch each other

BodyHandle BuildWalls(WorldHandle world, const Rect& room) {
  static constexpr float kThick = 10;
  BodyHandle walls = B2D::CreateBody(world, BodyDef());
  ShapeDef def;
  def.friction = 0.5f;
  const Vector2 middle = room.Center(), half = room.Size() / 2;
  for (float side : {-1.0f, 1.0f}) {
    B2D::AddBoxShape(walls, kThick, half.y + 2 * kThick, middle + Vector2(side * (half.x + kThick), 0), 0, def);
    B2D::AddBoxShape(walls, half.x + 2 * kThick, kThick, middle + Vector2(0, side * (half.y + kThick)), 0, def);
  }
  return walls;
}

B2DBlob::B2DBlob(WorldHandle world, const BlobDescription& description, Vector2 at, const Rect& room)
    : world_(world), description_(description), room_(room) {
  BuildBlob(at);
}

B2DBlob::B2BlobBone B2DBlob::CreateCircleBody(Vector2 at, float radius, float density) const {
  BodyDef def(BodyType::DYNAMIC_BODY);
  def.position = at;
  def.fixedRotation = true;  // it slides and stops, and the face stays upright
  def.bullet = true;
  def.linearDamping = 0.15f;
  ShapeDef shape(density);
  shape.restitution = description_.Restitution, shape.friction = description_.Friction;
  shape.catogoryBits = kBlob, shape.maskBits = kWalls;
  B2BlobBone bone;
  bone.Body = B2D::CreateBody(world_, def);
  bone.Radius = radius;
  B2D::AddCircleShape(bone.Body, radius, shape);
  return bone;
}

void B2DBlob::Hang(B2BlobBone& bone) const {
  DistanceJointDef def(core_.Body, bone.Body);
  def.localAnchorA = bone.home;
  def.length = 0.001f;
  def.frequencyHz = description_.BlobStrength, def.dampingRatio = description_.BlobDamping;
  bone.centerJoint = B2D::CreateDistanceJoint(def);
}

void B2DBlob::Tie(const B2BlobBone& bone, const B2BlobBone& next) const {
  DistanceJointDef def(bone.Body, next.Body);
  def.length = Distance(bone.home, next.home);
  def.frequencyHz = 2 * description_.BlobStrength, def.dampingRatio = 0.6f;
  B2D::CreateDistanceJoint(def);
}

void B2DBlob::BuildBlob(Vector2 at) {
  const Vector2 size(description_.Width, description_.Height);
  core_ = CreateCircleBody(at, std::min(size.x, size.y) * kCore, description_.MaxDensity * 2);
  const float radius = std::max(0.2f, 0.4f * 2 * kPi * std::max(size.x, size.y) / kBones);
  for (int i = 0; i < kBones; ++i) {
    float angle = 2 * kPi * static_cast<float>(i) / kBones;
    Vector2 home = Vector2(std::sin(angle), std::cos(angle)) * (size - Vector2(radius, radius));
    bones_.push_back(CreateCircleBody(at + home, radius, description_.MaxDensity));
    bones_.back().home = home;
    Hang(bones_.back());
  }
  for (size_t i = 0; i < bones_.size(); ++i) Tie(bones_[i], bones_[(i + 1) % bones_.size()]);
  center_ = at;
  velocity_ = {};
}

void B2DBlob::DestroyBlob() {
  for (const B2BlobBone& bone : bones_) B2D::DestroyBody(bone.Body);
  bones_.clear();
  B2D::DestroyBody(core_.Body);
}

static void SlowDown(BodyHandle body) {
  const Vector2 velocity = B2D::GetLinearVelocity(body);
  if (velocity.Length() > kFastest) B2D::SetLinearVelocity(body, velocity.Normalized() * kFastest);
}

void B2DBlob::Step() {
  const Vector2 before = velocity_;
  velocity_ = B2D::GetLinearVelocity(core_.Body);
  impact_ = std::max(0.0f, before.Length() - velocity_.Length());
  SlowDown(core_.Body);
  const Vector2 core = B2D::GetPosition(core_.Body);
  center_ = {};
  for (const B2BlobBone& bone : bones_) {
    SlowDown(bone.Body);
    center_ += B2D::GetPosition(bone.Body) / static_cast<float>(bones_.size());
    // The farther a part is from its place, the more it wants back.
    const float away = Distance(B2D::GetPosition(bone.Body) - core, bone.home);
    B2D::DistanceJointSetFrequency(bone.centerJoint, description_.BlobStrength * (1 - 0.6f * motion_) + 10 * std::max(0.0f, away - 0.5f));
  }
  // Whatever pulled it apart or out of the room: it comes back whole.
  if (!IsWhole() || !room_.Contains(center_)) {
    const Vector2 inside(Clamp(center_.x, room_.x + 2, room_.XMax() - 2), Clamp(center_.y, room_.y + 2, room_.YMax() - 2));
    DestroyBlob();
    BuildBlob(std::isfinite(inside.x + inside.y) ? inside : room_.Center());
  }
  if (mouseJoint_) B2D::MouseJointSetTarget(mouseJoint_, mouseTarget_);
}

bool B2DBlob::IsWhole() const {
  const Vector2 core = B2D::GetPosition(core_.Body);
  const float most = 2.2f * std::max(description_.Width, description_.Height);
  return std::all_of(bones_.begin(), bones_.end(), [&](const B2BlobBone& bone) { return Distance(B2D::GetPosition(bone.Body), core) < most; });
}

void B2DBlob::StartDrag(Vector2 at) {
  StopDrag();
  MouseJointDef def(bones_[0].Body, core_.Body);
  def.collideConnected = true;
  def.target = mouseTarget_ = at;
  def.maxForce = 400 * B2D::GetMass(core_.Body);
  def.frequencyHz = 5, def.dampingRatio = 0.9f;
  B2D::SetAwake(core_.Body, true);
  mouseJoint_ = B2D::CreateMouseJoint(def);
}
void B2DBlob::StopDrag() {
  B2D::DestroyJoint(mouseJoint_);
  mouseJoint_ = {};
}

void B2DBlob::AddForce(Vector2 velocity) {
  auto push = [&](BodyHandle body) {
    B2D::SetAwake(body, true);
    B2D::SetLinearVelocity(body, B2D::GetLinearVelocity(body) + velocity);
  };
  push(core_.Body);
  for (const B2BlobBone& bone : bones_) push(bone.Body);
}

std::vector<Vector2> B2DBlob::Outline() const {
  std::vector<Vector2> outline;
  for (const B2BlobBone& bone : bones_) {
    Vector2 at = B2D::GetPosition(bone.Body);
    outline.push_back(at + (at - center_).Normalized() * bone.Radius);
  }
  return outline;
}

}  // namespace Periodo
