/*
 * Turns heads and eyes towards a place. HeadTurner turns a single neck within a largest angle.
 * MonsterLookAt only stores its target when asked; LateTick makes a sideways and an upright amount
 * of it, smooths both and spreads them over the joints by their curves. The turns go on top of the
 * pose the joints have at that moment, so they would add up if nothing set that pose again between
 * frames.
 */
#include "modules/Creakhall/monsters/Monster.h"

#include <cmath>

using namespace engine;

namespace Creakhall {

void HeadTurner::Turn(const Vector3& place, float weight) {
  const Vector3 way = place - neckTransform->Position();
  // So near to the neck there is no usable direction.
  if (way.Length() < 0.01f) return;
  const Quaternion wished =
      neckTransform->Parent()->Rotation().Inverse() * Quaternion::LookRotation(facesAhead ? way : -way);
  const float angle = Angle(rest_, wished);
  // Too wide a turn is cut short on the same path: 120 degrees wished with 60 allowed goes half
  // the way from rest.
  look_ = Slerp(look_, angle > maxAngleRotation ? Slerp(rest_, wished, maxAngleRotation / angle) : wished,
                Clamp01(Time::DeltaTime() * lookAtSpeed));
  neckTransform->SetLocalRotation(
      Slerp(neckTransform->LocalRotation(), look_ * neckTransform->LocalRotation(), weight));
}

void LookAtJoint::Fields(FieldVisitor& f) {
  f("joint", joint), f("horizontalTurnCurve", horizontalTurnCurve), f("verticalTurnCurve", verticalTurnCurve);
  f("ignoreJoint", ignoreJoint), f("jointType", jointType);
}

void MonsterLookAt::Fields(FieldVisitor& f) {
  f("turnSpeed", turnSpeed), f("MonsterHeadPosition", MonsterHeadPosition), f("LookAtJoints", LookAtJoints);
}

void MonsterLookAt::LookAtTransform(const Place& transform, const Vector3& offset, float lookAtTime,
                                    bool lookAtIndefinetly) {
  lookAtStatus_ = LookAtStatus::Transform;
  lookAtTransform_ = transform;
  lookAtTransformOffset_ = offset;
  lookAtTime_ = lookAtTime;
  lookAtIndefinetly_ = lookAtIndefinetly;
}

void MonsterLookAt::LookAtPosition(const Vector3& position, float lookAtTime, bool lookAtIndefinetly) {
  lookAtStatus_ = LookAtStatus::Position;
  lookAtPoint_ = position;
  lookAtTime_ = lookAtTime;
  lookAtIndefinetly_ = lookAtIndefinetly;
}

// When he whom it follows is gone, it looks where he was until its time is over.
void MonsterLookAt::LateTick() {
  if (lookAtWeight_ <= 0) return;
  float horizontal = 0, vertical = 0;
  // Even an endless look needs a time above 0. Without it both amounts aim at 0 and the head
  // glides back to straight.
  if (lookAtTime_ > 0) {
    const bool sees =
        lookAtStatus_ == LookAtStatus::Transform && lookAtTransform_ && lookAtTransform_->IsActive();
    if (sees) lookAtPoint_ = lookAtTransform_->Position() + lookAtTransformOffset_;
    const Vector3 way =
        trans->Rotation().Inverse() * (lookAtPoint_ - MonsterHeadPosition->Position() - trans->Forward());
    // A right angle is 1: a way of (1, 0, 1) is 45 degrees and gives 0.5. Upwards comes out
    // negative.
    horizontal = std::atan2(way.x, way.z) * kRadToDeg / 90;
    vertical = std::atan2(way.y, way.z) * kRadToDeg / -90;
    // An endless look runs down only while the one it follows is gone.
    if (!lookAtIndefinetly_ || (lookAtStatus_ == LookAtStatus::Transform && !sees))
      lookAtTime_ = std::max(0.0f, lookAtTime_ - Time::DeltaTime());
  }
  const float soon = Time::DeltaTime() * turnSpeed;
  currentTurnAmountHorizontal_ = Lerp(currentTurnAmountHorizontal_, horizontal, soon);
  currentTurnAmountVertical_ = Lerp(currentTurnAmountVertical_, vertical, soon);
  for (const LookAtJoint& joint : LookAtJoints)
    if (!joint.ignoreJoint) Turn(joint);
}

void MonsterLookAt::Turn(const LookAtJoint& joint) const {
  const float h = joint.horizontalTurnCurve(currentTurnAmountHorizontal_),
              v = joint.verticalTurnCurve(currentTurnAmountVertical_);
  Quaternion turn;
  // The eyes turn about other axes than the remaining joints, and the left one with the signs of
  // the right reversed.
  if (joint.jointType == LookAtJoint::JointType::EyeRight)
    turn = Lerp(Quaternion(), Quaternion::Euler(v, 0, -h), lookAtWeight_);
  else if (joint.jointType == LookAtJoint::JointType::EyeLeft)
    turn = Lerp(Quaternion(), Quaternion::Euler(-v, 0, h), lookAtWeight_);
  else
    turn = Slerp(Quaternion(), Quaternion::Euler(v, h, 0), lookAtWeight_);
  joint.joint->SetRotation(joint.joint->Rotation() * turn);
}

}  // namespace Creakhall
