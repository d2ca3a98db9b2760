#pragma once
// Flat rigid bodies without scene objects, for toys that build jelly, food or toys out of them. Bodies that
// belong to one scene object each are easier with B2DBody and its shapes.
//
// Bad input (no number, no area, things that are gone) is refused with a line in the log and changes nothing.
// Contacts are reported in the middle of a step. What is moved or destroyed then changes when the step is
// over; nothing can be made then.
#include "toolkit/physics2d/B2DRecords.h"

namespace engine {
class Mesh;
struct Bounds;
}  // namespace engine

namespace Toolkit {

// Who wants to know of a world's contacts.
class B2DContactHandler {
 public:
  virtual void OnContactBegin(B2DCollisionData& contact) = 0;
  // Asked once for each pair that comes near. A no keeps them apart, a yes leaves it to their masks and
  // groups.
  virtual bool ShouldCollide(FixtureHandle a, FixtureHandle b) = 0;

 protected:
  ~B2DContactHandler() = default;
};

// What a cut leaves on its right (A) and on its left (B), as seen along it.
struct B2DBodySlicerOutput {
  int result = 1;                             // 2 when there are two pieces; the lists are empty otherwise
  std::vector<Vector2> verticesA, verticesB;  // three a triangle
  float areaA = 0, areaB = 0;
};
struct MeshSlicerOutput {
  engine::Ref<engine::Mesh> meshA, meshB;
};

class B2D {
 public:
  // --- Worlds
  static WorldHandle CreateWorld(Vector2 gravity);
  static void DestroyWorld(WorldHandle world);  // with all that is in it
  static void Step(WorldHandle world, float seconds, int velocityIterations = 6, int positionIterations = 2);
  static void SetGravity(WorldHandle world, Vector2 gravity);
  static void SetAllowSleeping(WorldHandle world, bool allow);
  static void SetWarmStarting(WorldHandle world, bool warm);
  static void SetContinuousPhysics(WorldHandle world,
                                   bool continuous);  // without, fast things pass thin ones
  static void SetSubStepping(WorldHandle world, bool subStepping);
  static void SetContactListener(WorldHandle world, B2DContactHandler* handler);
  static void SetContactFilter(WorldHandle world, B2DContactHandler* handler);

  // --- Bodies
  static BodyHandle CreateBody(WorldHandle world, const BodyDef& def);
  static void DestroyBody(BodyHandle body);  // with its fixtures and joints
  static Vector2 GetPosition(BodyHandle body);
  static float GetAngle(BodyHandle body);
  static void SetTransform(BodyHandle body, Vector2 position, float angle);
  static Vector2 GetLocalPoint(BodyHandle body, Vector2 worldPoint);
  static Vector2 GetLocalVector(BodyHandle body, Vector2 worldVector);
  static Vector2 GetLinearVelocity(BodyHandle body);
  static void SetLinearVelocity(BodyHandle body, Vector2 velocity);
  static float GetAngularVelocity(BodyHandle body);
  static void SetAngularVelocity(BodyHandle body, float velocity);
  static void ApplyForce(BodyHandle body, Vector2 force, Vector2 worldPoint);  // during the next step
  static void ApplyForceToCenter(BodyHandle body, Vector2 force);
  static void ApplyLinearImpulse(BodyHandle body, Vector2 impulse, Vector2 worldPoint);  // at once
  static void ApplyAngularImpulse(BodyHandle body, float impulse);
  static float GetMass(BodyHandle body);
  static void SetGravityScale(BodyHandle body, float scale);
  static void SetAwake(BodyHandle body, bool awake);
  static void SetActive(BodyHandle body, bool active);
  static int GetUserData(BodyHandle body);

  // --- Fixtures: the shapes of a body, in its frame
  static FixtureHandle AddBoxShape(BodyHandle body, float halfWidth, float halfHeight, Vector2 center,
                                   float angle, const ShapeDef& def);
  static FixtureHandle AddCircleShape(BodyHandle body, float radius, const ShapeDef& def);
  static FixtureHandle AddEdgeShape(BodyHandle body, Vector2 from, Vector2 to, const ShapeDef& def);
  // One link of a chain, which comes from `before` and goes on to `after`: things slide over its ends without
  // catching. It holds only what is on its right, seen from `from`.
  static FixtureHandle AddConnectedEdgeShape(BodyHandle body, Vector2 from, Vector2 to, Vector2 before,
                                             Vector2 after, const ShapeDef& def);
  // Convex, of at most 8 corners, either way round.
  static FixtureHandle AddPolygonShape(BodyHandle body, const std::vector<Vector2>& corners,
                                       const ShapeDef& def);
  // One fixture a triangle (three corners each), those without area left out. The rows place a corner (x, y)
  // at row.x * x + row.y * y + row.z.
  static FixtureRun AddTriangleFixtures(BodyHandle body, const std::vector<Vector2>& triangles,
                                        const engine::Vector3& row1, const engine::Vector3& row2,
                                        const ShapeDef& def);
  static void DestroyShape(FixtureHandle fixture);
  static void RemoveFixtureListFromBody(const FixtureRun& run);

  static BodyHandle GetBody(FixtureHandle fixture);
  static FixtureHandle GetFixtureList(BodyHandle body);  // the newest one
  static FixtureHandle IterateFixtures(FixtureHandle fixture);
  static int GetFixtureCount(BodyHandle body);
  static void SetSensor(FixtureHandle fixture, bool sensor);
  static void SetDensity(FixtureHandle fixture, float density);  // counts when the body's shapes next change
  static void SetFriction(FixtureHandle fixture, float friction);
  static void SetRestitution(FixtureHandle fixture, float restitution);
  static void SetFilterData(FixtureHandle fixture, int32_t categoryBits, int32_t maskBits,
                            int32_t groupIndex);

  // --- Questions
  static std::vector<BodyHandle> QueryAABB(WorldHandle world, Vector2 lower, Vector2 upper);
  // Where the way from one point to another first meets the run: at its start when that lies inside.
  static bool RayCastFixtureList(const FixtureRun& run, Vector2 from, Vector2 to, Vector2& hit);
  // With a point of each where they meet.
  static bool TestOverLap(BodyHandle a, BodyHandle b, Vector2* pointA = nullptr, Vector2* pointB = nullptr);
  static bool TestOverLapFixtures(FixtureHandle a, FixtureHandle b, Vector2* pointA = nullptr,
                                  Vector2* pointB = nullptr);

  // --- Joints. They go with either of their bodies.
  static JointHandle CreateDistanceJoint(const DistanceJointDef& def);
  static JointHandle CreateFrictionJoint(const FrictionJointDef& def);
  static JointHandle CreateGearJoint(const GearJointDef& def);
  static JointHandle CreateMouseJoint(const MouseJointDef& def);
  static JointHandle CreatePrismaticJoint(const PrismaticJointDef& def);
  static JointHandle CreatePulleyJoint(const PulleyJointDef& def);
  static JointHandle CreateRevoluteJoint(const RevoluteJointDef& def);
  static JointHandle CreateRopeJoint(const RopeJointDef& def);
  static JointHandle CreateWeldJoint(const WeldJointDef& def);
  static JointHandle CreateWheelJoint(const WheelJointDef& def);
  static void DestroyJoint(JointHandle joint);
  // On body B in the last step; stepsPerSecond is 1 / its seconds.
  static Vector2 JointGetReactionForce(JointHandle joint, float stepsPerSecond);
  static void DistanceJointSetFrequency(JointHandle joint, float hz);
  static void DistanceJointSetDampingRatio(JointHandle joint, float ratio);
  static void MouseJointSetTarget(JointHandle joint, Vector2 target);
  static void MouseJointSetMaxForce(JointHandle joint, float force);
  static void MouseJointSetFrequency(JointHandle joint, float hz);
  static void MouseJointSetDampingRatio(JointHandle joint, float ratio);

  // --- Cutting
  // Cuts an outline of triangles all the way through, along the line of a stroke that meets it.
  static B2DBodySlicerOutput SliceBody(Vector2 start, Vector2 end, const std::vector<Vector2>& triangles);
  // Cuts a mesh along the same line, straight into the depth, and closes both pieces. The inside shows the
  // part of the texture that begins at `offset` and is `tilling` large: it spans `uncut`, the bounds of the
  // whole thing, across (a horizontal cut) or upwards, and in depth.
  static MeshSlicerOutput SliceMesh(const engine::Mesh& mesh, Vector2 start, Vector2 end, bool horizontal,
                                    const engine::Bounds& uncut, Vector2 offset, Vector2 tilling);

  // --- For developers: adds the outlines and joints of a world to a mesh of lines.
  static void DrawDebugData(WorldHandle world, engine::Mesh& lines);
  // Each fixture of an active body has a proxy in the tree by which the solver finds who is near whom.
  static int GetBodyCount(WorldHandle world);
  static int GetJointCount(WorldHandle world);
  static int GetProxyCount(WorldHandle world);
  static int GetTreeHeight(WorldHandle world);
  static int GetTreeBalance(WorldHandle world);    // the largest difference in height between two branches
  static float GetTreeQuality(WorldHandle world);  // the smaller, the faster things are found
};

}  // namespace Toolkit
