#include "modules/Periodo/blob/B2DBlob.h"

#include <algorithm>
#include <cmath>

using namespace engine;
using namespace Toolkit;

namespace Periodo {

static constexpr int kBones = 14;
static constexpr float kCore = 0.42f;  // the core's share of the blob

B2DBlob::B2DBlob(WorldHandle world, const BlobDescription& description, Vector2 at, const Rect& room)
    : AB2DBlob(world, description, room) {
  Build(at);
}

BodyHandle B2DBlob::CreateCircleBody(Vector2 at, float radius, float density) const {
  BodyDef def(BodyType::DYNAMIC_BODY);
  def.position = at;
  def.fixedRotation = true;  // it slides and stops, and the face stays upright
  def.bullet = true;
  def.linearDamping = 0.15f;
  BodyHandle body = B2D::CreateBody(world_, def);
  B2D::AddCircleShape(body, radius, Shape(density));
  return body;
}

void B2DBlob::Hang(B2BlobBone& bone) const {
  DistanceJointDef def(core_, bone.Body);
  def.localAnchorA = bone.home;
  def.length = 0.001f;
  def.frequencyHz = description_.BlobStrength;
  def.dampingRatio = description_.BlobDamping;
  bone.centerJoint = B2D::CreateDistanceJoint(def);
}

void B2DBlob::Tie(const B2BlobBone& bone, const B2BlobBone& next) const {
  DistanceJointDef def(bone.Body, next.Body);
  def.length = Distance(bone.home, next.home);
  def.frequencyHz = 2 * description_.BlobStrength;
  def.dampingRatio = 0.6f;
  B2D::CreateDistanceJoint(def);
}

void B2DBlob::Build(Vector2 at) {
  const Vector2 size(description_.Width, description_.Height);
  core_ = CreateCircleBody(at, std::min(size.x, size.y) * kCore, description_.MaxDensity * 2);
  const float radius = std::max(0.2f, 0.4f * 2 * kPi * std::max(size.x, size.y) / kBones);
  for (int i = 0; i < kBones; ++i) {
    float angle = 2 * kPi * static_cast<float>(i) / kBones;
    B2BlobBone bone;
    bone.home = Vector2(std::sin(angle), std::cos(angle)) * (size - Vector2(radius, radius));
    bone.Radius = radius;
    bone.Body = CreateCircleBody(at + bone.home, radius, description_.MaxDensity);
    Hang(bone);
    bones_.push_back(bone);
  }
  for (size_t i = 0; i < bones_.size(); ++i) Tie(bones_[i], bones_[(i + 1) % bones_.size()]);
  center_ = at;
}

void B2DBlob::DestroyBones() {
  for (const B2BlobBone& bone : bones_) B2D::DestroyBody(bone.Body);
  bones_.clear();
}
void B2DBlob::Destroy() {
  DestroyBones();
  AB2DBlob::Destroy();
}

void B2DBlob::Follow() {
  const Vector2 core = B2D::GetPosition(core_);
  center_ = {};
  for (const B2BlobBone& bone : bones_) {
    SlowDown(bone.Body);
    center_ += B2D::GetPosition(bone.Body) / static_cast<float>(bones_.size());
    // The farther a part is from its place, the more it wants back.
    const float away = Distance(B2D::GetPosition(bone.Body) - core, bone.home);
    B2D::DistanceJointSetFrequency(bone.centerJoint, description_.BlobStrength * (1 - 0.6f * motion_) +
                                                         10 * std::max(0.0f, away - 0.5f));
  }
}

bool B2DBlob::IsWhole() const {
  const Vector2 core = B2D::GetPosition(core_);
  const float most = 2.2f * std::max(description_.Width, description_.Height);
  return std::all_of(bones_.begin(), bones_.end(), [&](const B2BlobBone& bone) {
    return Distance(B2D::GetPosition(bone.Body), core) < most;
  });
}

void B2DBlob::AddForce(Vector2 velocity) {
  AB2DBlob::AddForce(velocity);
  for (const B2BlobBone& bone : bones_) {
    B2D::SetAwake(bone.Body, true);
    B2D::SetLinearVelocity(bone.Body, B2D::GetLinearVelocity(bone.Body) + velocity);
  }
}

float B2DBlob::Mass() const {
  float mass = AB2DBlob::Mass();
  for (const B2BlobBone& bone : bones_) mass += B2D::GetMass(bone.Body);
  return mass;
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
