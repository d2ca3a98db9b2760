/*
 * Gives each kind of joint its behaviour in the solver. Joint3D::Update asks for Orientation when
 * it measures the frames, then calls Make and Tune; a change of limits or springs alone leads to
 * Tune without a new constraint. The fixed, hinge and configurable joints leave the holding to
 * Bullet. The spring joint has no constraint and pushes the bodies itself in BeforeStep.
 */
#include "engine/physics3d/Joints3D.h"

#include "engine/core/Fields.h"
#include "engine/physics3d/PhysicsWorld3D.h"

namespace engine {

static btTransform ToSolver(const Vector3& position, const Quaternion& rotation) {
  return btTransform(ToSolver(rotation), ToSolver(position));
}

std::unique_ptr<btTypedConstraint> FixedJoint3D::Make(btRigidBody& own, btRigidBody& other,
                                                      const Frame& ownFrame, const Frame& otherFrame) {
  return std::make_unique<btFixedConstraint>(own, other, ToSolver(ownFrame.position, ownFrame.rotation),
                                             ToSolver(otherFrame.position, otherFrame.rotation));
}

// Without it a held body would trail far behind a quick one.
void FixedJoint3D::Tune(btTypedConstraint& constraint) {
  // Axes 0 to 2 are shifts and 3 to 5 are turns. The value is the share of the remaining error
  // that is corrected in a step, so at 0.8 about a fifth is left.
  for (int axis = 0; axis < 6; ++axis) constraint.setParam(BT_CONSTRAINT_STOP_ERP, 0.8f, axis);
}

// --- HingeJoint3D

void HingeJoint3D::Fields(FieldVisitor& f) {
  Joint3D::Fields(f);
  f("m_Axis", m_Axis);
  f("m_UseLimits", m_UseLimits);
  f("m_MinLimit", m_MinLimit);
  f("m_MaxLimit", m_MaxLimit);
}

// The solver's hinges turn about z.
Quaternion HingeJoint3D::Orientation() const {
  Vector3 axis = Owner().Rotation() * m_Axis.Normalized();
  // A zero axis gives no direction to turn to, so the object's own rotation is used.
  return axis.SqrLength() > 0 ? Quaternion::FromTo({0, 0, 1}, axis) : Owner().Rotation();
}

std::unique_ptr<btTypedConstraint> HingeJoint3D::Make(btRigidBody& own, btRigidBody& other,
                                                      const Frame& ownFrame, const Frame& otherFrame) {
  // The connected body goes in as Bullet's first and the own one as its second, so the frames must
  // change places along with them. The last argument takes the first body's frame as the reference
  // for the angle.
  return std::make_unique<btHingeConstraint>(other, own, ToSolver(otherFrame.position, otherFrame.rotation),
                                             ToSolver(ownFrame.position, ownFrame.rotation), true);
}

void HingeJoint3D::Tune(btTypedConstraint& constraint) {
  auto& hinge = static_cast<btHingeConstraint&>(constraint);
  // The limits may come in either order: 30 and -10 give a low of -10 and a high of 30.
  float low = std::min(m_MinLimit, m_MaxLimit), high = std::max(m_MinLimit, m_MaxLimit);
  // The hinge knows its angle only within one turn, so limits beyond 180 degrees either way count
  // as none. Bullet reads a low limit above the high one as free.
  if (m_UseLimits && low >= -180 && high <= 180)
    hinge.setLimit(low * kDegToRad, high * kDegToRad, 0.9f, 0.3f, 0);  // no bounce
  else
    hinge.setLimit(1, -1);  // free
  hinge.setParam(BT_CONSTRAINT_STOP_ERP, 0.5f);
}

float HingeJoint3D::Angle() const {
  // Holds() must come first: it syncs the world, and only then is Solver() asked for the
  // constraint.
  return Holds() && Solver() ? static_cast<btHingeConstraint*>(Solver())->getHingeAngle() * kRadToDeg : 0;
}

// --- ConfigurableJoint3D

void ConfigurableJoint3D::Fields(FieldVisitor& f) {
  Joint3D::Fields(f);
  f("m_Axis", m_Axis), f("m_SecondaryAxis", m_SecondaryAxis);
  f("m_AngularYLimit", m_AngularYLimit), f("m_AngularZLimit", m_AngularZLimit);
  f("m_LimitSpring", m_LimitSpring), f("m_LimitDamper", m_LimitDamper);
}

// The joint's x runs along the axis.
Quaternion ConfigurableJoint3D::Orientation() const {
  // z is square to both axes, and Cross(z, x) then gives a y square to x, so a slanted secondary
  // axis is straightened. The defaults give x = (0, 1, 0), z = (0, 0, -1) and y = (1, 0, 0).
  const Vector3 x = m_Axis.Normalized(), z = Cross(x, m_SecondaryAxis).Normalized();
  // Parallel or zero axes leave no z to build from.
  if (z.SqrLength() == 0) return Owner().Rotation();
  return Owner().Rotation() * Quaternion::LookRotation(z, Cross(z, x));
}

std::unique_ptr<btTypedConstraint> ConfigurableJoint3D::Make(btRigidBody& own, btRigidBody& other,
                                                             const Frame& ownFrame, const Frame& otherFrame) {
  return std::make_unique<btGeneric6DofSpring2Constraint>(other, own,
                                                          ToSolver(otherFrame.position, otherFrame.rotation),
                                                          ToSolver(ownFrame.position, ownFrame.rotation));
}

void ConfigurableJoint3D::Tune(btTypedConstraint& constraint) {
  auto& joint = static_cast<btGeneric6DofSpring2Constraint&>(constraint);
  // The sign is dropped, so -45 acts as 45 and the range is the same to both sides.
  const float y = std::abs(m_AngularYLimit) * kDegToRad, z = std::abs(m_AngularZLimit) * kDegToRad;
  // Equal limits lock an axis, which holds the place; a lower limit above the upper one frees it,
  // as for the turn about x below.
  joint.setLinearLowerLimit({0, 0, 0});
  joint.setLinearUpperLimit({0, 0, 0});
  joint.setAngularLowerLimit({1, -y, -z});  // the first one is free
  joint.setAngularUpperLimit({-1, y, z});
  if (m_LimitSpring <= 0) return;
  constexpr float kStep = 1 / 60.0f;
  // Turns spring and damper into Bullet's terms for a step of 1/60: the share of error corrected,
  // and the softness. A spring of 60 with a damper of 1 gives a strength of 2, a share of 0.5 and
  // a softness of 30.
  const float strength = kStep * m_LimitSpring + m_LimitDamper;
  // Axes 4 and 5 are the turns about y and z, the two that have limits.
  for (int axis : {4, 5}) {
    joint.setParam(BT_CONSTRAINT_STOP_ERP, kStep * m_LimitSpring / strength, axis);
    joint.setParam(BT_CONSTRAINT_STOP_CFM, 1 / (kStep * strength), axis);
  }
}

// --- SpringJoint3D

void SpringJoint3D::Fields(FieldVisitor& f) {
  Joint3D::Fields(f);
  f("m_Spring", m_Spring);
  f("m_Damper", m_Damper);
  f("m_MinDistance", m_MinDistance);
  f("m_MaxDistance", m_MaxDistance);
}

std::unique_ptr<btTypedConstraint> SpringJoint3D::Make(btRigidBody&, btRigidBody&, const Frame&,
                                                       const Frame&) {
  return nullptr;  // its pull is worked out before each step
}

void SpringJoint3D::BeforeStep(btRigidBody& own, btRigidBody& other, float seconds) {
  btVector3 ownAt = ToSolver(WorldAnchor()), otherAt = ToSolver(WorldConnectedAnchor()),
            way = otherAt - ownAt;
  if (!own.isActive() && !other.isActive()) return;
  float length = way.length(), low = std::min(m_MinDistance, m_MaxDistance),
        high = std::max(m_MinDistance, m_MaxDistance);
  // Zero between the two distances, positive beyond them and negative below. With 1 and 3, a
  // length of 5 gives 2 and a length of 0.5 gives -0.5.
  float stretch = length - Clamp(length, low, high);
  // Anchors in the same spot give no direction to pull in. The negated tests also stop values that
  // are not numbers.
  if (!(length > 1e-6f) || stretch == 0 || !(m_Spring >= 0) || !(m_Damper >= 0)) return;
  way /= length;
  btVector3 ownArm = ownAt - own.getCenterOfMassPosition(),
            otherArm = otherAt - other.getCenterOfMassPosition();
  // The speed that an impulse of 1 along the way gives the body at its anchor, by shifting and by
  // turning it. With a mass of 2 and the arm along the way nothing turns, so it is 0.5.
  auto lightness = [&](btRigidBody& body, const btVector3& arm) {
    btVector3 turn = arm.cross(way);
    return body.getInvMass() + turn.dot(body.getInvInertiaTensorWorld() * turn);
  };
  // With what the step's other forces will do to it.
  auto speed = [&](btRigidBody& body, const btVector3& arm) {
    return body.getVelocityInLocalPoint(arm) + body.getTotalForce() * (body.getInvMass() * seconds);
  };
  // Positive while the anchors move away from each other.
  float apart = (speed(other, otherArm) - speed(own, ownArm)).dot(way);
  // The pull at the end of the step, not at its start: no spring is too stiff to stay calm.
  float strength = seconds * (m_Damper + seconds * m_Spring);
  // With spring 10, damper 0, a step of 0.1, stretch 1, no speed and a summed lightness of 1,
  // strength is 0.1 and the impulse 1 / 1.1, about 0.91. A stiffer spring raises the divisor too,
  // so the impulse levels off instead of overshooting.
  float impulse = (strength * apart + seconds * m_Spring * stretch) /
                  (1 + strength * (lightness(own, ownArm) + lightness(other, otherArm)));
  if (!std::isfinite(impulse)) return;
  // Bullet's applyImpulse does not wake a body, so a sleeping end is woken first.
  for (btRigidBody* end : {&own, &other})
    if (!end->isActive()) end->activate();
  own.applyImpulse(way * impulse, ownArm);
  // An end with an inverse mass of 0, such as the fixed body that stands for the world, takes no
  // push.
  if (other.getInvMass() > 0) other.applyImpulse(-way * impulse, otherArm);
}

}  // namespace engine
