#pragma once
// What a toy tells the solver of flat bodies, and what it learns from it. Lengths are the scene's, angles
// radians.
#include <cstdint>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/core/Math.h"

namespace Toolkit {

using engine::Vector2;

// Stands for a thing in a solver's world. It reads as none as soon as the thing is gone, whoever destroyed
// it; asking or telling none does nothing.
template <class Thing>
struct B2DHandle {
  uint32_t slot = 0, life = 0;
  explicit operator bool() const;
  bool operator==(const B2DHandle&) const = default;
};
using WorldHandle = B2DHandle<struct SolverWorld>;
using BodyHandle = B2DHandle<struct SolverBody>;
using FixtureHandle = B2DHandle<struct SolverFixture>;
using JointHandle = B2DHandle<struct SolverJoint>;

enum class BodyType : int32_t { STATIC_BODY, KINEMATIC_BODY, DYNAMIC_BODY };

struct BodyDef {
  explicit BodyDef(BodyType type = BodyType::STATIC_BODY) : type(type) {}
  BodyType type;
  Vector2 position;
  float angle = 0;
  Vector2 linearVelocity;
  float angularVelocity = 0;
  float linearDamping = 0, angularDamping = 0;
  bool allowSleep = true, awake = true, fixedRotation = false, bullet = false, active = true;
  int userData = 0;  // under which contacts are told (B2DModule)
  float gravityScale = 1;
};

struct ShapeDef {
  explicit ShapeDef(float density = 0) : density(density) {}
  float density;
  float restitution = 0, friction = 0.2f;
  bool sensor = false;  // feels others and stops none
  // Two shapes touch when each one's categories meet the other's mask. Those of one group above 0 always do,
  // those of one below 0 never.
  int32_t catogoryBits = 1, maskBits = 0xFFFF, groupIndex = 0;
};

// Fixtures of one body that were made together: the first of them and how many follow it in the body's list.
struct FixtureRun {
  FixtureHandle first;
  int count = 0;
};

// --- Contacts

enum class ManifoldType : int32_t { e_circles, e_faceA, e_faceB };
struct ManifoldData {
  Vector2 localNormal, localPoint;  // in the frame that the type tells
  ManifoldType type = ManifoldType::e_circles;
  int pointCount = 0;  // none where a sensor takes part
};
struct ManifoldPointData {
  Vector2 localPoint;
  float normalImpulse = 0, tangentImpulse = 0;
};
struct WorldManifoldData {
  Vector2 normal;  // from the first fixture to the second
  Vector2 pointA, pointB;
};
struct B2DCollisionData {
  BodyHandle thisBody, otherBody;
  ManifoldData Manifold;
  std::vector<ManifoldPointData> ManifoldPoints;
  WorldManifoldData WorldManifold;
};

// --- Joints. Initialize sets both bodies and turns points and ways in the world into the bodies' own.

struct JointDef {
  JointDef() = default;
  JointDef(BodyHandle a, BodyHandle b) : bodyA(a), bodyB(b) {}
  BodyHandle bodyA, bodyB;
  bool collideConnected = false;
};
struct AnchoredJointDef : JointDef {
  using JointDef::JointDef;
  void Initialize(BodyHandle a, BodyHandle b, Vector2 anchor) { Initialize(a, b, anchor, anchor); }
  Vector2 localAnchorA, localAnchorB;

 protected:
  void Initialize(BodyHandle a, BodyHandle b, Vector2 anchorA, Vector2 anchorB);
};
struct DistanceJointDef : AnchoredJointDef {
  using AnchoredJointDef::AnchoredJointDef;
  void Initialize(BodyHandle a, BodyHandle b, Vector2 anchorA, Vector2 anchorB);
  float length = 1;
  float frequencyHz = 0, dampingRatio = 0;  // 0 Hz: a rod
};
struct FrictionJointDef : AnchoredJointDef {
  using AnchoredJointDef::AnchoredJointDef;
  float maxForce = 0, maxTorque = 0;
};
struct GearJointDef : JointDef {
  using JointDef::JointDef;
  JointHandle joint1, joint2;  // revolute or prismatic ones
  float ratio = 1;
};
struct MouseJointDef : JointDef {
  using JointDef::JointDef;
  Vector2 target;  // to where body B is drawn; body A only holds the other end
  float maxForce = 0, frequencyHz = 5, dampingRatio = 0.7f;
};
struct PrismaticJointDef : AnchoredJointDef {
  using AnchoredJointDef::AnchoredJointDef;
  void Initialize(BodyHandle a, BodyHandle b, Vector2 anchor, Vector2 axis);
  Vector2 localAxisA{1, 0};
  float referenceAngle = 0;
  bool enableLimit = false;
  float lowerTranslation = 0, upperTranslation = 0;
  bool enableMotor = false;
  float maxMotorForce = 0, motorSpeed = 0;
};
struct PulleyJointDef : AnchoredJointDef {
  PulleyJointDef(BodyHandle a = {}, BodyHandle b = {}) : AnchoredJointDef(a, b) {
    collideConnected = true;
    localAnchorA = {-1, 0};
    localAnchorB = {1, 0};
  }
  void Initialize(BodyHandle a, BodyHandle b, Vector2 groundA, Vector2 groundB, Vector2 anchorA,
                  Vector2 anchorB, float ratio);
  Vector2 groundAnchorA{-1, 1}, groundAnchorB{1, 1};
  float lengthA = 0, lengthB = 0, ratio = 1;
};
struct RevoluteJointDef : AnchoredJointDef {
  using AnchoredJointDef::AnchoredJointDef;
  void Initialize(BodyHandle a, BodyHandle b, Vector2 anchor);
  float referenceAngle = 0;
  bool enableLimit = false;
  float lowerAngle = 0, upperAngle = 0;
  bool enableMotor = false;
  float motorSpeed = 0, maxMotorTorque = 0;
};
struct RopeJointDef : AnchoredJointDef {
  RopeJointDef(BodyHandle a = {}, BodyHandle b = {}) : AnchoredJointDef(a, b) {
    localAnchorA = {-1, 0};
    localAnchorB = {1, 0};
  }
  float maxLength = 0;
};
struct WeldJointDef : AnchoredJointDef {
  using AnchoredJointDef::AnchoredJointDef;
  void Initialize(BodyHandle a, BodyHandle b, Vector2 anchor);
  float referenceAngle = 0;
  float frequencyHz = 0, dampingRatio = 0;  // 0 Hz: rigid
};
struct WheelJointDef : AnchoredJointDef {
  using AnchoredJointDef::AnchoredJointDef;
  void Initialize(BodyHandle a, BodyHandle b, Vector2 anchor, Vector2 axis);
  Vector2 localAxisA{1, 0};
  bool enableMotor = false;
  float maxMotorTorque = 0, motorSpeed = 0;
  float frequencyHz = 2, dampingRatio = 0.7f;
};

}  // namespace Toolkit
