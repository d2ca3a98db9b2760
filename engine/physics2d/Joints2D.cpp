/*
 * Turns the settings of each kind of joint into a Box2D joint. Make puts into the definition what
 * is fixed at creation: bodies, anchors, axis, rest angle. Tune then hands over what may change on
 * a living joint: motors, limits, springs and strengths. Settings that configure themselves are
 * measured in Make and written back to the members, so Tune and the getters see the measured
 * value. Tune filters numbers on their way to the solver and leaves the members as they were set.
 */
#include "engine/physics2d/Joints2D.h"

#include "engine/core/Fields.h"
#include "engine/physics2d/JointTuning.h"
#include "engine/physics2d/PhysicsWorld2D.h"

namespace engine {

namespace {

template <class Def>
Def DefOf(const Joint2D& joint, b2Body& own, b2Body& other) {
  Def def;
  def.bodyA = &own;
  def.bodyB = &other;
  def.collideConnected = joint.EnableCollision();
  return def;
}

// The anchors come in world coordinates and are stored relative to each body, so that they move
// along with it. The bodies must stand where they did when the anchors were worked out.
template <class Def>
Def DefOf(const Joint2D& joint, b2Body& own, b2Body& other, Vector2 anchor, Vector2 otherAnchor) {
  Def def = DefOf<Def>(joint, own, other);
  def.localAnchorA = own.GetLocalPoint(ToSolver(anchor));
  def.localAnchorB = other.GetLocalPoint(ToSolver(otherAnchor));
  return def;
}

// Box2D reads the definition only during the call, so a local one will do. It refuses to create
// joints while its world is stepping.
template <class Def>
b2Joint* Add(const Def& def) {
  return PhysicsWorld2D::Get().Solver().CreateJoint(&def);
}

b2Vec2 Direction(float degrees) { return {std::cos(degrees * kDegToRad), std::sin(degrees * kDegToRad)}; }

}  // namespace

void JointMotor2D::Fields(FieldVisitor& f) {
  f("m_MotorSpeed", speed);
  f("m_MaximumMotorForce", maxForce);
}
void JointLimits2D::Fields(FieldVisitor& f) {
  f("m_Min", min);
  f("m_Max", max);
}

// --- SpringJoint2D

void SpringJoint2D::Fields(FieldVisitor& f) {
  AnchoredJoint2D::Fields(f);
  f("m_AutoConfigureDistance", m_AutoConfigureDistance);
  f("m_Distance", m_Distance);
  f("m_Frequency", m_Frequency);
  f("m_DampingRatio", m_DampingRatio);
}
// The definition carries no length: the measured one goes into m_Distance and reaches the joint
// through Tune. Anchors at (0, 0) and (3, 4) give 5.
b2Joint* SpringJoint2D::Make(b2Body& own, b2Body& other, Vector2 anchor, Vector2 otherAnchor) {
  if (m_AutoConfigureDistance) m_Distance = engine::Distance(anchor, otherAnchor);
  return Add(DefOf<b2DistanceJointDef>(*this, own, other, anchor, otherAnchor));
}
// The cast is unchecked, here and in the other Tune methods: it holds because Make of the same
// class creates just this type.
void SpringJoint2D::Tune(b2Joint& joint) {
  TuneSpring(static_cast<b2DistanceJoint&>(joint), m_Distance, m_Frequency, m_DampingRatio);
}

// --- FixedJoint2D

void FixedJoint2D::Fields(FieldVisitor& f) {
  AnchoredJoint2D::Fields(f);
  f("m_Frequency", m_Frequency);
  f("m_DampingRatio", m_DampingRatio);
}
b2Joint* FixedJoint2D::Make(b2Body& own, b2Body& other, Vector2 anchor, Vector2 otherAnchor) {
  auto def = DefOf<b2WeldJointDef>(*this, own, other, anchor, otherAnchor);
  // The angle between the bodies that the weld holds. Left at 0, it would twist bodies that were
  // joined at different angles.
  def.referenceAngle = RestAngle();
  return Add(def);
}
void FixedJoint2D::Tune(b2Joint& joint) {
  TuneSpring(static_cast<b2WeldJoint&>(joint), m_Frequency, m_DampingRatio);
}

// --- HingeJoint2D

void HingeJoint2D::Fields(FieldVisitor& f) {
  AnchoredJoint2D::Fields(f);
  f("m_UseMotor", m_UseMotor);
  f("m_Motor", m_Motor);
  f("m_UseLimits", m_UseLimits);
  f("m_Limits", m_Limits);
}
b2Joint* HingeJoint2D::Make(b2Body& own, b2Body& other, Vector2 anchor, Vector2 otherAnchor) {
  auto def = DefOf<b2RevoluteJointDef>(*this, own, other, anchor, otherAnchor);
  def.referenceAngle = RestAngle();
  return Add(def);
}
void HingeJoint2D::Tune(b2Joint& joint) {
  auto& hinge = static_cast<b2RevoluteJoint&>(joint);
  hinge.EnableMotor(m_UseMotor);
  // Box2D counts in radians: 90 degrees a second become about 1.57. An endless speed or one that
  // is no number becomes 0, while Strength caps an endless force at 1e12.
  hinge.SetMotorSpeed(Number(m_Motor.speed) * kDegToRad);
  hinge.SetMaxMotorTorque(Strength(m_Motor.maxForce));
  // TuneLimits filters the limits and puts them in order, so min may be above max. The default of
  // 0 to 359 degrees becomes 0 to about 6.27.
  TuneLimits(hinge, m_UseLimits, m_Limits.min * kDegToRad, m_Limits.max * kDegToRad);
}
// Copies the solver's state in degrees, so that Angle and Speed answer without touching the joint.
void HingeJoint2D::Read(b2Joint& joint) {
  angle_ = static_cast<b2RevoluteJoint&>(joint).GetJointAngle() * kRadToDeg;
  speed_ = static_cast<b2RevoluteJoint&>(joint).GetJointSpeed() * kRadToDeg;
}

// --- SliderJoint2D

void SliderJoint2D::Fields(FieldVisitor& f) {
  AnchoredJoint2D::Fields(f);
  f("m_AutoConfigureAngle", m_AutoConfigureAngle);
  f("m_Angle", m_Angle);
  f("m_UseMotor", m_UseMotor);
  f("m_Motor", m_Motor);
  f("m_UseLimits", m_UseLimits);
  f("m_TranslationLimits", m_Limits);
}
b2Joint* SliderJoint2D::Make(b2Body& own, b2Body& other, Vector2 anchor, Vector2 otherAnchor) {
  if (m_AutoConfigureAngle) {
    // Measured in the own body's frame, since localAxisA is too: the line turns with that body.
    // For an unturned body, a connected anchor 2 straight above gives atan2(2, 0), or 90 degrees.
    // Anchors in one place have no direction and give 0.
    b2Vec2 way = own.GetLocalVector(ToSolver(otherAnchor - anchor));
    m_Angle = way.LengthSquared() > 0 ? std::atan2(way.y, way.x) * kRadToDeg : 0;
  }
  auto def = DefOf<b2PrismaticJointDef>(*this, own, other, anchor, otherAnchor);
  def.localAxisA = Direction(Number(m_Angle));
  def.referenceAngle = RestAngle();
  return Add(def);
}
void SliderJoint2D::Tune(b2Joint& joint) {
  auto& slider = static_cast<b2PrismaticJoint&>(joint);
  slider.EnableMotor(m_UseMotor);
  slider.SetMotorSpeed(Number(m_Motor.speed));
  slider.SetMaxMotorForce(Strength(m_Motor.maxForce));
  // Distances, so nothing is converted to radians. Equal limits of 0 are spread to about 0.005 on
  // either side.
  TuneLimits(slider, m_UseLimits, m_Limits.min, m_Limits.max);
}

// --- WheelJoint2D

void WheelJoint2D::Fields(FieldVisitor& f) {
  AnchoredJoint2D::Fields(f);
  f("m_UseMotor", m_UseMotor);
  f("m_Motor", m_Motor);
  f("m_Frequency", m_Frequency);
  f("m_DampingRatio", m_DampingRatio);
  f("m_SuspensionAngle", m_SuspensionAngle);
}
b2Joint* WheelJoint2D::Make(b2Body& own, b2Body& other, Vector2 anchor, Vector2 otherAnchor) {
  auto def = DefOf<b2WheelJointDef>(*this, own, other, anchor, otherAnchor);
  // Relative to the own body: the default of 90 degrees is its own upward direction, so the
  // suspension tilts with it.
  def.localAxisA = Direction(Number(m_SuspensionAngle));
  return Add(def);
}
void WheelJoint2D::Tune(b2Joint& joint) {
  auto& wheel = static_cast<b2WheelJoint&>(joint);
  wheel.EnableMotor(m_UseMotor);
  wheel.SetMotorSpeed(Number(m_Motor.speed) * kDegToRad);
  wheel.SetMaxMotorTorque(Strength(m_Motor.maxForce));
  TuneSpring(wheel, m_Frequency, m_DampingRatio);
}

// --- RelativeJoint2D

void RelativeJoint2D::Fields(FieldVisitor& f) {
  Joint2D::Fields(f);
  f("m_MaxForce", m_MaxForce);
  f("m_MaxTorque", m_MaxTorque);
  f("m_CorrectionScale", m_CorrectionScale);
  f("m_AutoConfigureOffset", m_AutoConfigureOffset);
  f("m_LinearOffset", m_LinearOffset);
  f("m_AngularOffset", m_AngularOffset);
}
b2Joint* RelativeJoint2D::Make(b2Body& own, b2Body& other) {
  if (m_AutoConfigureOffset) {
    // The own body's place and angle as the other one sees them. With the other body unturned at
    // (1, 0) and the own one at (3, 0), the offset is (2, 0).
    m_LinearOffset = FromSolver(other.GetLocalPoint(own.GetPosition()));
    m_AngularOffset = (own.GetAngle() - other.GetAngle()) * kRadToDeg;
  }
  // The bodies are swapped on purpose: a motor joint drives body B to an offset in the frame of
  // body A, and here the own body is the driven one.
  return Add(DefOf<b2MotorJointDef>(*this, other, own));
}
void RelativeJoint2D::Tune(b2Joint& joint) {
  auto& motor = static_cast<b2MotorJoint&>(joint);
  motor.SetMaxForce(Strength(m_MaxForce));
  motor.SetMaxTorque(Strength(m_MaxTorque));
  // Box2D asserts that this factor lies between 0 and 1.
  motor.SetCorrectionFactor(Clamp01(Number(m_CorrectionScale)));
  motor.SetLinearOffset({Number(m_LinearOffset.x), Number(m_LinearOffset.y)});
  motor.SetAngularOffset(Number(m_AngularOffset) * kDegToRad);
}

// --- FrictionJoint2D

void FrictionJoint2D::Fields(FieldVisitor& f) {
  AnchoredJoint2D::Fields(f);
  f("m_MaxForce", m_MaxForce);
  f("m_MaxTorque", m_MaxTorque);
}
b2Joint* FrictionJoint2D::Make(b2Body& own, b2Body& other, Vector2 anchor, Vector2 otherAnchor) {
  return Add(DefOf<b2FrictionJointDef>(*this, own, other, anchor, otherAnchor));
}
void FrictionJoint2D::Tune(b2Joint& joint) {
  static_cast<b2FrictionJoint&>(joint).SetMaxForce(Strength(m_MaxForce));
  static_cast<b2FrictionJoint&>(joint).SetMaxTorque(Strength(m_MaxTorque));
}

// --- TargetJoint2D

void TargetJoint2D::Fields(FieldVisitor& f) {
  Joint2D::Fields(f);
  f("m_Anchor", m_Anchor);
  f("m_Target", m_Target);
  f("m_AutoConfigureTarget", m_AutoConfigureTarget);
  f("m_MaxForce", m_MaxForce);
  f("m_Frequency", m_Frequency);
  f("m_DampingRatio", m_DampingRatio);
}
b2Joint* TargetJoint2D::Make(b2Body& own, b2Body& /*world*/) {
  Vector2 anchor = Owner().TransformPoint(m_Anchor).XY();
  if (!InReach(anchor)) return nullptr;
  if (m_AutoConfigureTarget) m_Target = anchor;
  // A mouse joint moves body B, so the own body goes second and the ground is only the fixed end.
  auto def = DefOf<b2MouseJointDef>(*this, PhysicsWorld2D::Get().Ground(), own);
  // Box2D takes the point of the body that lies at the first target as the one to pull. It must
  // therefore be the anchor; Tune sets the real target afterwards. With m_Target here, the body
  // would be held at the wrong point.
  def.target = ToSolver(anchor);
  def.collideConnected = true;
  return Add(def);
}
void TargetJoint2D::Tune(b2Joint& joint) {
  auto& pull = static_cast<b2MouseJoint&>(joint);
  pull.SetMaxForce(Strength(m_MaxForce));
  TuneSpring(pull, m_Frequency, m_DampingRatio);
  pull.SetTarget({Number(m_Target.x), Number(m_Target.y)});
}

}  // namespace engine
