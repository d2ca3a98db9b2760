/*
 * Swings bones behind what they sit on, and stretches things by their speed, late in each frame. A
 * jiggling bone lets a simulated point chase a target ahead of it in fixed steps, then turns to
 * look at that point, bent no further than its clamp. Once jiggling is switched off, it eases back
 * to its first pose and disables itself. The second component remembers only its last position and
 * scales its object by the speed along its up axis.
 */
#include "toolkit/effects/JiggleBone.h"

using namespace engine;

namespace Toolkit {

static constexpr float kStep = 1 / 60.f;  // its forces are made for this

void JiggleBone::Fields(FieldVisitor& f) {
  f("updateManually", updateManually), f("boneAxis", boneAxis), f("boneUpAxis", boneUpAxis);
  f("boneFixRotation", boneFixRotation), f("axisStiffness", axisStiffness);
  f("targetDistance", targetDistance), f("clampAngle", clampAngle), f("bMass", bMass);
  f("bDamping", bDamping), f("SquashAndStretch", SquashAndStretch), f("sideStretch", sideStretch);
  f("frontStretch", frontStretch), f("transformToJiggleLocalTo", transformToJiggleLocalTo);
}

void JiggleBone::OnCreate() {
  for (int i = 0; i < 3; ++i) axisStiffness[i] = Clamp01(axisStiffness[i]);
  if (boneUpAxis == Vector3()) boneUpAxis = {0, 1, 0};
  originalLocalRotation_ = Owner().LocalRotation();
  originalScale_ = Owner().LocalScale();
  Restart();
}

Quaternion JiggleBone::ParentRotation() const {
  return Owner().Parent() ? Owner().Parent()->Rotation() : Quaternion();
}
Vector3 JiggleBone::Target() const {
  Vector3 target = Owner().Position() + ParentRotation() * boneAxis * targetDistance;
  return transformToJiggleLocalTo ? transformToJiggleLocalTo->InverseTransformPoint(target) : target;
}

void JiggleBone::Restart() {
  dynamicPos_ = Target();
  vel_ = {};
  rot_ = Owner().Rotation();
}

void JiggleBone::Stop(bool restoresScale) {
  Owner().SetLocalRotation(originalLocalRotation_);
  if (restoresScale) Owner().SetLocalScale(originalScale_);
  // Comes after the turn back, because Restart takes the bone's present rotation as the start of
  // rot_.
  Restart();
}

void JiggleBone::SetJiggling(bool jiggling, const Vector3& originalScale) {
  jiggles_ = jiggling;
  originalScale_ = originalScale;
  // Nothing is disabled here when jiggling ends: Rest still needs frames to ease the bone back,
  // and disables it when done.
  if (jiggling) SetEnabled(true);
}

void JiggleBone::ConfigureToJiggleAlongDirection(const Vector3& direction) {
  const Quaternion parent = ParentRotation(), toParent = parent.Inverse();
  const Quaternion turn = Quaternion::LookRotation(direction, {0, 1, 0});
  boneAxis = (toParent * direction).Normalized();
  boneUpAxis = (toParent * (turn * Vector3(0, 1, 0))).Normalized();
  const Quaternion look = Quaternion::LookRotation(parent * boneAxis, parent * boneUpAxis);
  // Chosen so that the look times this gives the present pose; the bone as it lies now becomes its
  // pose at rest.
  boneFixRotation = (look.Inverse() * Owner().Rotation()).EulerAngles();
  Restart();
}

void JiggleBone::OnLateFrame() {
  if (!jiggles_) return Rest();
  if (!updateManually) Jiggle(Time::DeltaTime());
}

void JiggleBone::Jiggle(float seconds) {
  if (axisStiffness == Vector3(1, 1, 1)) return;
  const Quaternion parent = ParentRotation(), rest = parent * originalLocalRotation_;
  const Vector3 target = Target();
  // A frame of 1/30 s makes two steps, and a long hitch at most 15. The slack of 0.999 lets a
  // frame that is a hair short of 1/60 s still make its step.
  for (owed_ = std::min(owed_ + seconds, 0.25f); owed_ >= kStep * 0.999f; owed_ -= kStep) Step(target, rest);
  const Vector3 point =
      transformToJiggleLocalTo ? transformToJiggleLocalTo->TransformPoint(dynamicPos_) : dynamicPos_;
  Quaternion look = Quaternion::LookRotation(point - Owner().Position(), parent * boneUpAxis) *
                    Quaternion::Euler(boneFixRotation);
  // With a clamp of 45, a bend of 90 degrees goes only half the way from rest.
  if (const float bend = Angle(rest, look); bend > clampAngle) look = Slerp(rest, look, clampAngle / bend);
  rot_ = Slerp(rot_, look, 20 * seconds);
  Owner().SetRotation(rot_);
  if (SquashAndStretch) Stretch(dynamicPos_ - target);
}

// Each axis of the resting bone pulls as hard as it is stiff.
void JiggleBone::Step(const Vector3& target, const Quaternion& rest) {
  const Vector3 force = rest * Scale(axisStiffness, rest.Inverse() * (target - dynamicPos_));
  // With the default values and a lag of 1, the force is 0.2 and the speed grows by 0.2 / 0.9 *
  // 0.25, about 0.056, so the point moves about 0.256 in the first step.
  vel_ += force / bMass * (1 - bDamping);
  dynamicPos_ += force + vel_;
}

void JiggleBone::Stretch(const Vector3& lag) {
  const float away = std::min(lag.Length(), 2.f);
  // Any part of boneAxis that isn't exactly 0 makes that axis grow in full. By default a lag of 1
  // gives 1.2 along and 0.85 across; from 2 on it stays at 1.4 and 0.7.
  auto stretch = [&](float axis) { return axis != 0 ? 1 + away * frontStretch : 1 - away * sideStretch; };
  Owner().SetLocalScale(
      Scale(originalScale_, {stretch(boneAxis.x), stretch(boneAxis.y), stretch(boneAxis.z)}));
}

void JiggleBone::Rest() {
  SceneObject& bone = Owner();
  bone.SetLocalScale(MoveTowards(bone.LocalScale(), originalScale_, 10 * Time::DeltaTime()));
  const float angle = Angle(bone.LocalRotation(), originalLocalRotation_);
  // Dividing by the angle makes it a steady 10 degrees a second; an angle of 0 would divide by
  // zero, so it takes the whole way.
  bone.SetLocalRotation(
      Slerp(bone.LocalRotation(), originalLocalRotation_, angle > 0 ? 10 * Time::DeltaTime() / angle : 1));
  if (bone.LocalScale() == originalScale_ && bone.LocalRotation() == originalLocalRotation_)
    SetEnabled(false);
}

// --- SquashAndStretch

void SquashAndStretch::Fields(FieldVisitor& f) {
  f("squashMaxSpeed", squashMaxSpeed), f("stiffness", stiffness);
  f("lengthWobble", lengthWobble), f("thicknessWobble", thicknessWobble);
}

void SquashAndStretch::OnStart() { previousPosition_ = Owner().Position(); }

void SquashAndStretch::OnLateFrame() {
  const float seconds = Time::DeltaTime();
  if (seconds <= 0) return;
  warmup_ = Lerp(warmup_, 1, 2.5f * seconds);
  const Vector2 way = (Owner().Position() - previousPosition_).XY();
  previousPosition_ = Owner().Position();
  const float along = Dot(way, Owner().Up().XY()) / seconds / squashMaxSpeed;
  // Standing still gives 0.5. By default, rising at 6 a second along its up axis gives 1 when
  // warmed up, so it aims for a length of 1.3 and a thickness of 0.8.
  const float t = warmup_ * along * 0.5f + 0.5f, thickness = 1 + thicknessWobble(t);
  const Vector3 scale(thickness, 1 + lengthWobble(t), thickness);
  Owner().SetLocalScale(Lerp(Owner().LocalScale(), scale, stiffness * seconds));
}

}  // namespace Toolkit
