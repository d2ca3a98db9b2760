/*
 * Simulates a point on a spring ahead of a bone and turns the bone toward it. Tick cuts frame time
 * into fixed steps, UpdateJiggle moves the point and the wanted rotation in each, and Tick then
 * writes the rotation to the bone. The rest pose comes from the parent and the local rotation at
 * construction, not from the bone's current rotation, which the simulation itself overwrites.
 */
#include "modules/Greenvat/accessories/JiggleBone.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Text.h"

using namespace engine;

namespace Greenvat {

static constexpr float kStep = 1 / 60.0f;  // its springs are tuned to this
static constexpr int kMostSteps = 6;

JiggleBone::JiggleBone(Ref<SceneObject> bone)
    : bone_(std::move(bone)),
      originalScale_(bone_->LocalScale()),
      originalLocalRotation_(bone_->LocalRotation()) {
  Restart();
}

Quaternion JiggleBone::Rest() const {
  return bone_->Parent() ? bone_->Parent()->Rotation() * originalLocalRotation_ : originalLocalRotation_;
}

Vector3 JiggleBone::Target() const { return bone_->Position() + Rest() * (boneAxis * targetDistance); }

void JiggleBone::Restart() {
  dynamicPos_ = Target();
  vel_ = {};
  rot_ = Rest();
}

void JiggleBone::Stop(bool restoreScale) {
  bone_->SetLocalRotation(originalLocalRotation_);
  if (restoreScale) bone_->SetLocalScale(originalScale_);
  Restart();
}

void JiggleBone::Tick(float seconds) {
  if (axisStiffness >= 1) return;
  // Time short of a full step is carried over to the next call, and a hitch of 0.5 s counts as 0.1
  // s at most.
  left_ = std::min(left_ + seconds, kStep * kMostSteps);
  for (; left_ >= kStep; left_ -= kStep) UpdateJiggle();
  bone_->SetRotation(rot_);
}

void JiggleBone::UpdateJiggle() {
  const Vector3 target = Target(), force = (target - dynamicPos_) * axisStiffness;
  // With the defaults, a gap of 1 gives a force of 0.2 and adds 0.2 * 0.25 / 0.9 = 0.056 to the
  // speed, so the point moves by 0.256.
  vel_ += force * ((1 - bDamping) / bMass);
  dynamicPos_ += force + vel_;
  const Quaternion rest = Rest();
  const Vector3 way = dynamicPos_ - bone_->Position();
  Quaternion wanted = rest;
  if (way.SqrLength() > 1e-8f) {
    const Quaternion swung = Quaternion::FromTo(rest * boneAxis, way.Normalized());
    const float angle = Angle({}, swung);
    // A swing of 90 with a clampAngle of 45 gives a share of 0.5, so half of it is kept.
    wanted = (angle > clampAngle ? Slerp({}, swung, clampAngle / angle) : swung) * rest;
  }
  rot_ = Slerp(rot_, wanted, Clamp01(20 * kStep)).Normalized();
  if (SquashAndStretch) Stretch(dynamicPos_ - target);
}

void JiggleBone::Stretch(const Vector3& lag) {
  const float far = std::min(lag.Length(), 2.0f);
  // A lag of 1 with boneAxis (0, 1, 0) gives 1.2 along y and 0.85 along x and z.
  auto along = [&](float axis) { return axis != 0 ? 1 + far * frontStretch : 1 - far * sideStretch; };
  bone_->SetLocalScale(Scale(originalScale_, {along(boneAxis.x), along(boneAxis.y), along(boneAxis.z)}));
}

std::string JiggleBone::ToString(const std::string& path) const {
  std::string text = "\n\t {'path':" + path;
  auto add = [&](const char* name, const FormatValue& value) {
    text += Format(",\n\t'{0}': {1}", name, value);
  };
  add("targetDistance", targetDistance);
  add("axisStiffness", axisStiffness);
  add("bMass", bMass);
  add("bDamping", bDamping);
  add("SquashAndStretch", SquashAndStretch);
  add("sideStretch", sideStretch);
  add("frontStretch", frontStretch);
  return text + "}";
}

}  // namespace Greenvat
