#pragma once
// The kinds of 3D joints.
#include "engine/physics3d/Joint3D.h"

namespace engine {

// Holds place and rotation.
class FixedJoint3D : public Joint3D {
 private:
  std::unique_ptr<btTypedConstraint> Make(btRigidBody& own, btRigidBody& other, const Frame& ownFrame,
                                          const Frame& otherFrame) override;
  void Tune(btTypedConstraint& constraint) override;
};

// Turns about one axis. Angles are in degrees, counted from how both lay when they were joined.
class HingeJoint3D : public Joint3D {
 public:
  void Fields(FieldVisitor& f) override;
  Vector3 Axis() const { return m_Axis; }  // of the object
  void SetAxis(const Vector3& axis) {
    m_Axis = axis;
    Rebuild();
  }
  void SetUseLimits(bool use) {
    m_UseLimits = use;
    Retune();
  }
  float MinLimit() const { return m_MinLimit; }
  float MaxLimit() const { return m_MaxLimit; }
  void SetLimits(float min, float max) {
    m_MinLimit = min;
    m_MaxLimit = max;
    Retune();
  }
  float Angle() const;  // of the own body against the connected one

 private:
  Quaternion Orientation() const override;
  std::unique_ptr<btTypedConstraint> Make(btRigidBody& own, btRigidBody& other, const Frame& ownFrame,
                                          const Frame& otherFrame) override;
  void Tune(btTypedConstraint& constraint) override;
  Vector3 m_Axis{1, 0, 0};
  bool m_UseLimits = false;
  float m_MinLimit = 0, m_MaxLimit = 0;
};

// Holds the place, and lets the body swing about it as far as its limits. About its own axis it turns freely.
class ConfigurableJoint3D : public Joint3D {
 public:
  void Fields(FieldVisitor& f) override;
  Vector3 Axis() const { return m_Axis; }  // both of the object
  Vector3 SecondaryAxis() const { return m_SecondaryAxis; }
  void SetAxes(const Vector3& axis, const Vector3& secondary) {
    m_Axis = axis;
    m_SecondaryAxis = secondary;
    Rebuild();
  }
  float AngularYLimit() const { return m_AngularYLimit; }  // degrees, to either side
  void SetAngularLimits(float y, float z) {
    m_AngularYLimit = y;
    m_AngularZLimit = z;
    Retune();
  }
  float LimitSpring() const { return m_LimitSpring; }  // how hard the limits are; 0: as a wall
  float LimitDamper() const { return m_LimitDamper; }
  void SetLimitSpring(float spring, float damper) {
    m_LimitSpring = spring;
    m_LimitDamper = damper;
    Retune();
  }

 private:
  Quaternion Orientation() const override;
  std::unique_ptr<btTypedConstraint> Make(btRigidBody& own, btRigidBody& other, const Frame& ownFrame,
                                          const Frame& otherFrame) override;
  void Tune(btTypedConstraint& constraint) override;
  Vector3 m_Axis{0, 1, 0}, m_SecondaryAxis{1, 0, 0};
  float m_AngularYLimit = 45, m_AngularZLimit = 45, m_LimitSpring = 0, m_LimitDamper = 0;
};

// Pulls the anchors together while they are farther apart than maxDistance, and apart while they are nearer
// than minDistance.
class SpringJoint3D : public Joint3D {
 public:
  void Fields(FieldVisitor& f) override;
  float Spring() const { return m_Spring; }  // force for each unit of stretch
  void SetSpring(float spring) {
    m_Spring = spring;
    Retune();
  }
  void SetDamper(float damper) {  // force for each unit a second
    m_Damper = damper;
    Retune();
  }
  float MinDistance() const { return m_MinDistance; }
  void SetMinDistance(float distance) {
    m_MinDistance = distance;
    Retune();
  }
  float MaxDistance() const { return m_MaxDistance; }
  void SetMaxDistance(float distance) {
    m_MaxDistance = distance;
    Retune();
  }

 private:
  std::unique_ptr<btTypedConstraint> Make(btRigidBody&, btRigidBody&, const Frame&, const Frame&) override;
  void BeforeStep(btRigidBody& own, btRigidBody& other, float seconds) override;
  float m_Spring = 10, m_Damper = 0.2f, m_MinDistance = 0, m_MaxDistance = 0;
};

}  // namespace engine
