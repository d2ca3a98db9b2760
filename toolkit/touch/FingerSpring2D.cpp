/*
 * Lets a finger drag a 2D body by a spring joint. Grab sets up the joint and the heavier or
 * lighter drag of a held body, Move shifts the target, and Release turns the joint off but keeps
 * it for the next Grab.
 */
#include "toolkit/touch/FingerSpring2D.h"

using namespace engine;

namespace Toolkit {

void FingerSpring2D::Fields(FieldVisitor& f) {
  f("springFrequency", springFrequency), f("springDampingRatio", springDampingRatio), f("maxForce", maxForce);
  f("offsetAboveFinger", offsetAboveFinger), f("grabsAtFinger", grabsAtFinger);
  f("freeDrag", freeDrag), f("grabbedDrag", grabbedDrag);
  f("freeAngDrag", freeAngDrag), f("grabbedAngDrag", grabbedAngDrag);
}

void FingerSpring2D::OnStart() {
  body_ = Owner().GetOrAdd<Rigidbody2D>();
  // A Grab may come before OnStart; its drag is then kept.
  if (!isGrabbed_) SetDrag(freeDrag, freeAngDrag);
}

void FingerSpring2D::SetDrag(float drag, float angular) {
  body_->SetDrag(drag);
  body_->SetAngularDrag(angular);
}

void FingerSpring2D::Grab(Vector2 finger) {
  if (!body_) body_ = Owner().GetOrAdd<Rigidbody2D>();
  if (!joint_) {
    joint_ = Owner().Add<TargetJoint2D>();
    joint_->SetAutoConfigureTarget(false);
  }
  joint_->SetFrequency(springFrequency);
  joint_->SetDampingRatio(springDampingRatio);
  joint_->SetMaxForce(maxForce);
  // The finger has no depth, so the object's own z is used before going into its local space.
  Vector3 place(finger.x, finger.y, Owner().Position().z);
  joint_->SetAnchor(grabsAtFinger ? Owner().InverseTransformPoint(place).XY() : Vector2());
  joint_->SetEnabled(true);
  isGrabbed_ = true;
  SetDrag(grabbedDrag, grabbedAngDrag);
  // Comes after isGrabbed_ is set, as Move does nothing otherwise.
  Move(finger);
}

void FingerSpring2D::Move(Vector2 finger) {
  if (!isGrabbed_) return;
  joint_->SetTarget(finger + Vector2(0, offsetAboveFinger));
  // A sleeping body wouldn't follow the new target.
  body_->WakeUp();
}

void FingerSpring2D::Release() {
  if (!std::exchange(isGrabbed_, false)) return;
  if (joint_) joint_->SetEnabled(false);
  if (body_) SetDrag(freeDrag, freeAngDrag);
}

}  // namespace Toolkit
