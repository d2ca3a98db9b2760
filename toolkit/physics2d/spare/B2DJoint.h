#pragma once
// Joints between the B2DBody on the same object (their body B) and another one. Anchors are points of the
// world.
#include "toolkit/physics2d/B2DBody.h"

namespace Toolkit {

class B2DJoint : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;  // makes the joint, after both bodies and the other one's joints

  bool Started() const { return started_; }
  engine::Ref<B2DBody> other;
  JointHandle joint;

 protected:
  virtual JointHandle Init() = 0;
  BodyHandle BodyA() const { return other->body; }
  BodyHandle BodyB() const { return Get<B2DBody>()->body; }

 private:
  bool started_ = false;
};

// As long as the way between the two objects.
class B2DDistanceJoint : public B2DJoint {
 public:
  void Fields(engine::FieldVisitor& f) override;
  engine::Vector3 anchor1, anchor2;  // in the bodies' own frames
  float frequencyHz = 0, dampingRatio = 0;

 protected:
  JointHandle Init() override;
};

class B2DFrictionJoint : public B2DJoint {
 public:
  void Fields(engine::FieldVisitor& f) override;
  engine::Vector3 anchor;
  float maxForce = 0, maxTorque = 0;

 protected:
  JointHandle Init() override;
};

// Couples two revolute or prismatic joints.
class B2DGearJoint : public B2DJoint {
 public:
  void Fields(engine::FieldVisitor& f) override;
  engine::Ref<B2DJoint> joint1, joint2;
  float ratio = 1;

 protected:
  JointHandle Init() override;
};

// Lets the pointer drag the other body, or whichever lies under it when there is no other.
class B2DMouseJoint : public B2DJoint {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;
  float maxForce = 0;  // for each unit of the dragged body's mass
  float frequencyHz = 5, dampingRatio = 0.7f;

 protected:
  JointHandle Init() override { return {}; }

 private:
  void Grab(Vector2 point);
};

class B2DPrismaticJoint : public B2DJoint {
 public:
  void Fields(engine::FieldVisitor& f) override;
  engine::Vector3 anchor, axis{1, 0, 0};
  bool enableLimit = false;
  float lowerTranslation = 0, upperTranslation = 0;
  bool enableMotor = false;
  float maxMotorForce = 0, motorSpeed = 0;

 protected:
  JointHandle Init() override;
};

class B2DPulleyJoint : public B2DJoint {
 public:
  void Fields(engine::FieldVisitor& f) override;
  engine::Vector3 groundAnchorA{-1, 1, 0}, groundAnchorB{1, 1, 0}, anchorA, anchorB;
  float ratio = 1;

 protected:
  JointHandle Init() override;
};

class B2DRevoluteJoint : public B2DJoint {
 public:
  void Fields(engine::FieldVisitor& f) override;
  Vector2 anchor;  // from this object
  bool collideConnected = true;
  bool enableLimit = false;
  float lowerAngle = 0, upperAngle = 0;
  bool enableMotor = false;
  float motorSpeed = 0, maxMotorTorque = 0;

 protected:
  JointHandle Init() override;
};

// As long as the way between the two objects.
class B2DRopeJoint : public B2DJoint {
 public:
  void Fields(engine::FieldVisitor& f) override;
  engine::Vector3 archorA{-1, 0, 0}, archorB{1, 0, 0};  // in the bodies' own frames

 protected:
  JointHandle Init() override;
};

class B2DWeldJoint : public B2DJoint {
 public:
  void Fields(engine::FieldVisitor& f) override;
  engine::Vector3 anchor;
  float frequencyHz = 0, dampingRatio = 0;

 protected:
  JointHandle Init() override;
};

class B2DWheelJoint : public B2DJoint {
 public:
  void Fields(engine::FieldVisitor& f) override;
  engine::Vector3 anchor, axis{1, 0, 0};
  bool enableMotor = false;
  float maxMotorTorque = 0, motorSpeed = 0;
  float frequencyHz = 2, dampingRatio = 0.7f;

 protected:
  JointHandle Init() override;
};

// Turns each object below so that its up points to its parent: a chain whose links lie where bodies take
// them.
class B2DIK : public engine::Component {
 public:
  void OnLateFrame() override;
};

}  // namespace Toolkit
