/*
 * Moves three small things by the frame: a bone that springs after a point ahead of it, a steady
 * turn and a blink. The bone works late in the frame and either jiggles or eases back to its
 * stored pose. Once it is back there it switches itself off, and SetJiggling wakes it again.
 */
#include "modules/Creakhall/effects/JiggleBone.h"

#include "engine/core/Time.h"
#include "modules/Creakhall/utils/Utils.h"

using namespace engine;

namespace Creakhall {

void JiggleBone::Fields(FieldVisitor& f) {
  f("boneAxis", boneAxis), f("boneLookAxis", boneLookAxis), f("boneFixRotation", boneFixRotation);
  f("targetDistance", targetDistance);
  f("axisStiffness", axisStiffness), f("bMass", bMass), f("bDamping", bDamping);
  f("SquashAndStretch", SquashAndStretch), f("sideStretch", sideStretch);
  f("frontStretch", frontStretch);
}

Vector3 JiggleBone::Target() const {
  return Owner().Position() + Owner().TransformDirection(boneAxis) * targetDistance;
}

void JiggleBone::OnCreate() {
  for (int i = 0; i < 3; ++i) axisStiffness[i] = Clamp01(axisStiffness[i]);
  _originalRotation = Owner().LocalRotation();
  _originalScale = Owner().LocalScale();
  ResetJiggleValues();
}

void JiggleBone::ResetJiggleValues() {
  Owner().SetLocalRotation(_originalRotation);
  _rotation = Owner().Rotation();
  dynamicPos = Target();
  vel = {};
}

// The scale given here replaces the one taken at creation, for stretching as well as for resting.
void JiggleBone::SetJiggling(bool jiggling, const Vector3& originalScale) {
  jiggles_ = jiggling;
  _originalScale = originalScale;
  if (jiggling) SetEnabled(true);
}

void JiggleBone::OnLateFrame() { jiggles_ ? Jiggle() : Rest(); }

void JiggleBone::Jiggle() {
  SceneObject& bone = Owner();
  const Quaternion parent = bone.Parent() ? bone.Parent()->Rotation() : Quaternion();
  // The rest pose comes first, because Target() is measured along the bone's present direction and
  // would otherwise include the last swing.
  bone.SetLocalRotation(_originalRotation);
  const Vector3 target = Target(), force = Scale(target - dynamicPos, axisStiffness);
  // With the defaults a gap of 1 gives a force of 0.2 and a velocity of 0.056, so the point first
  // moves by 0.256.
  vel += force / bMass * (1 - bDamping);
  dynamicPos += vel + force;
  bone.LookAt(dynamicPos, parent * boneLookAxis);
  bone.Rotate(boneFixRotation);
  _rotation = Slerp(_rotation, bone.Rotation(), 20 * Time::DeltaTime());
  bone.SetRotation(_rotation);
  if (!SquashAndStretch) return;
  const float away = Distance(dynamicPos, target);
  // With the defaults, 0.5 away makes the bone's own axis 1.1 times as long and the others 0.925.
  auto stretch = [&](float axis) { return axis != 0 ? 1 + away * frontStretch : 1 - away * sideStretch; };
  bone.SetLocalScale(Scale(_originalScale, {stretch(boneAxis.x), stretch(boneAxis.y), stretch(boneAxis.z)}));
}

void JiggleBone::Rest() {
  SceneObject& bone = Owner();
  bone.SetLocalScale(MoveTowards(bone.LocalScale(), _originalScale, 10 * Time::DeltaTime()));
  const float angle = Angle(bone.LocalRotation(), _originalRotation);
  // Dividing by the angle makes the turn even instead of slowing near the end; at angle 0 it would
  // divide by zero.
  bone.SetLocalRotation(
      Slerp(bone.LocalRotation(), _originalRotation, angle > 0 ? 10 * Time::DeltaTime() / angle : 1));
  if (bone.LocalScale() == _originalScale && bone.LocalRotation() == _originalRotation) SetEnabled(false);
}

void Rotate::OnFrame() { Owner().Rotate(rotation * Time::DeltaTime()); }

void Blinking::OnFrame() {
  static constexpr float kSeconds = 0.12f;
  left_ -= Time::DeltaTime();
  // The eyes are shut while this is below 0, and a new wait opens them in the same frame.
  if (left_ < -kSeconds) left_ = Utils::Range(interval);
  for (const Ref<SceneObject>& eye : eyes) eye->SetLocalScale({1, left_ < 0 ? 0.12f : 1, 1});
}

}  // namespace Creakhall
