#pragma once
// The kinds of 2D joints. Angles are in degrees, counter-clockwise. Motors turn the connected body against
// the own one.
#include "engine/physics2d/Joint2D.h"

namespace engine {

struct JointMotor2D {
  float speed = 0, maxForce = 10000;  // a torque where the motor turns
  void Fields(FieldVisitor& f);
};

struct JointLimits2D {
  float min = 0, max = 0;
  void Fields(FieldVisitor& f);
};

// Keeps the anchors at a distance: softly with a frequency, rigidly without.
class SpringJoint2D : public AnchoredJoint2D {
 public:
  SpringJoint2D() : AnchoredJoint2D(false) {}
  void Fields(FieldVisitor& f) override;
  float Distance() const { return Ready(), m_Distance; }
  void SetDistance(float distance) {
    Ready();
    m_Distance = distance;
    Retune();
  }
  void SetAutoConfigureDistance(bool automatic) {  // the distance at which it is made
    m_AutoConfigureDistance = automatic;
    Rebuild();
  }
  float Frequency() const { return m_Frequency; }
  void SetFrequency(float frequency) {
    m_Frequency = frequency;
    Retune();
  }
  void SetDampingRatio(float ratio) {
    m_DampingRatio = ratio;
    Retune();
  }

 private:
  b2Joint* Make(b2Body& own, b2Body& other, Vector2 anchor, Vector2 otherAnchor) override;
  void Tune(b2Joint& joint) override;
  float m_Distance = 1, m_Frequency = 1, m_DampingRatio = 0;
  bool m_AutoConfigureDistance = true;
};

// Holds place and angle.
class FixedJoint2D : public AnchoredJoint2D {
 public:
  FixedJoint2D() : AnchoredJoint2D(true) {}
  void Fields(FieldVisitor& f) override;
  float Frequency() const { return m_Frequency; }  // 0: stiff
  void SetFrequency(float frequency) {
    m_Frequency = frequency;
    Retune();
  }
  void SetDampingRatio(float ratio) {
    m_DampingRatio = ratio;
    Retune();
  }

 private:
  b2Joint* Make(b2Body& own, b2Body& other, Vector2 anchor, Vector2 otherAnchor) override;
  void Tune(b2Joint& joint) override;
  float m_Frequency = 0, m_DampingRatio = 0;
};

class HingeJoint2D : public AnchoredJoint2D {
 public:
  HingeJoint2D() : AnchoredJoint2D(true) {}
  void Fields(FieldVisitor& f) override;
  bool UseMotor() const { return m_UseMotor; }
  void SetUseMotor(bool use) {
    m_UseMotor = use;
    Retune();
  }
  const JointMotor2D& Motor() const { return m_Motor; }  // degrees a second
  void SetMotor(const JointMotor2D& motor) {
    m_Motor = motor;
    Retune();
  }
  void SetUseLimits(bool use) {
    m_UseLimits = use;
    Retune();
  }
  const JointLimits2D& Limits() const { return m_Limits; }
  void SetLimits(const JointLimits2D& limits) {
    m_Limits = limits;
    Retune();
  }
  float Angle() const { return Ready(), angle_; }  // since it was made, after the last step
  float Speed() const { return speed_; }

 private:
  b2Joint* Make(b2Body& own, b2Body& other, Vector2 anchor, Vector2 otherAnchor) override;
  void Tune(b2Joint& joint) override;
  void Read(b2Joint& joint) override;
  bool m_UseMotor = false, m_UseLimits = false;
  JointMotor2D m_Motor;
  JointLimits2D m_Limits{0, 359};
  float angle_ = 0, speed_ = 0;
};

// Lets the connected anchor move along one line through the own one.
class SliderJoint2D : public AnchoredJoint2D {
 public:
  SliderJoint2D() : AnchoredJoint2D(false) {}
  void Fields(FieldVisitor& f) override;
  float Angle() const { return Ready(), m_Angle; }  // of the line
  void SetAngle(float degrees) {
    m_Angle = degrees;
    Rebuild();
  }
  bool UseMotor() const { return m_UseMotor; }
  void SetUseMotor(bool use) {
    m_UseMotor = use;
    Retune();
  }
  const JointMotor2D& Motor() const { return m_Motor; }
  void SetMotor(const JointMotor2D& motor) {
    m_Motor = motor;
    Retune();
  }
  void SetUseLimits(bool use) {
    m_UseLimits = use;
    Retune();
  }
  const JointLimits2D& Limits() const { return m_Limits; }  // distances from the own anchor
  void SetLimits(const JointLimits2D& limits) {
    m_Limits = limits;
    Retune();
  }

 private:
  b2Joint* Make(b2Body& own, b2Body& other, Vector2 anchor, Vector2 otherAnchor) override;
  void Tune(b2Joint& joint) override;
  float m_Angle = 0;
  bool m_AutoConfigureAngle = true;  // towards the connected anchor
  bool m_UseMotor = false, m_UseLimits = false;
  JointMotor2D m_Motor;
  JointLimits2D m_Limits;
};

// A wheel on a sprung axle: the connected anchor springs along a line and turns freely.
class WheelJoint2D : public AnchoredJoint2D {
 public:
  WheelJoint2D() : AnchoredJoint2D(true) {}
  void Fields(FieldVisitor& f) override;
  bool UseMotor() const { return m_UseMotor; }
  void SetUseMotor(bool use) {
    m_UseMotor = use;
    Retune();
  }
  const JointMotor2D& Motor() const { return m_Motor; }  // degrees a second
  void SetMotor(const JointMotor2D& motor) {
    m_Motor = motor;
    Retune();
  }
  float Frequency() const { return m_Frequency; }
  void SetFrequency(float frequency) {
    m_Frequency = frequency;
    Retune();
  }
  void SetDampingRatio(float ratio) {
    m_DampingRatio = ratio;
    Retune();
  }

 private:
  b2Joint* Make(b2Body& own, b2Body& other, Vector2 anchor, Vector2 otherAnchor) override;
  void Tune(b2Joint& joint) override;
  bool m_UseMotor = false;
  JointMotor2D m_Motor;
  float m_Frequency = 2, m_DampingRatio = 0.7f, m_SuspensionAngle = 90;
};

// Drives the own body towards a place and angle, as the connected one (or the world) sees it, with limited
// force.
class RelativeJoint2D : public Joint2D {
 public:
  void Fields(FieldVisitor& f) override;
  void SetMaxForce(float force) {
    m_MaxForce = force;
    Retune();
  }
  void SetMaxTorque(float torque) {
    m_MaxTorque = torque;
    Retune();
  }
  void SetLinearOffset(Vector2 offset) {
    Ready();
    m_LinearOffset = offset;
    Retune();
  }
  void SetAngularOffset(float degrees) {
    Ready();
    m_AngularOffset = degrees;
    Retune();
  }

 private:
  b2Joint* Make(b2Body& own, b2Body& other) override;
  void Tune(b2Joint& joint) override;
  float m_MaxForce = 10000, m_MaxTorque = 10000, m_AngularOffset = 0;
  float m_CorrectionScale = 0.3f;  // share of the error mended in a step
  Vector2 m_LinearOffset;
  bool m_AutoConfigureOffset = true;  // offsets as they are when it is made
};

// Slows the two down against each other, up to a force.
class FrictionJoint2D : public AnchoredJoint2D {
 public:
  FrictionJoint2D() : AnchoredJoint2D(true) {}
  void Fields(FieldVisitor& f) override;
  void SetMaxForce(float force) {
    m_MaxForce = force;
    Retune();
  }
  void SetMaxTorque(float torque) {
    m_MaxTorque = torque;
    Retune();
  }

 private:
  b2Joint* Make(b2Body& own, b2Body& other, Vector2 anchor, Vector2 otherAnchor) override;
  void Tune(b2Joint& joint) override;
  float m_MaxForce = 1, m_MaxTorque = 1;
};

// Pulls a point of the body to a point of the world, as a finger does.
class TargetJoint2D : public Joint2D {
 public:
  void Fields(FieldVisitor& f) override;
  Vector2 Anchor() const { return m_Anchor; }
  void SetAnchor(Vector2 anchor) {
    m_Anchor = anchor;
    Rebuild();
  }
  Vector2 Target() const { return Ready(), m_Target; }
  void SetTarget(Vector2 target) {
    Ready();
    m_Target = target;
    Retune();
  }
  void SetAutoConfigureTarget(bool automatic) {  // where the anchor is when it is made
    m_AutoConfigureTarget = automatic;
    Rebuild();
  }
  void SetMaxForce(float force) {
    m_MaxForce = force;
    Retune();
  }
  float Frequency() const { return m_Frequency; }
  void SetFrequency(float frequency) {
    m_Frequency = frequency;
    Retune();
  }
  void SetDampingRatio(float ratio) {
    m_DampingRatio = ratio;
    Retune();
  }

 private:
  b2Joint* Make(b2Body& own, b2Body& other) override;
  void Tune(b2Joint& joint) override;
  Vector2 m_Anchor, m_Target;
  bool m_AutoConfigureTarget = true;
  float m_MaxForce = 10000, m_Frequency = 5, m_DampingRatio = 1;
};

}  // namespace engine
