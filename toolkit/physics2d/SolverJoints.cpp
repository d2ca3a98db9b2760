// Joints of B2D.h, and their records.
#include <tuple>

#include "engine/core/Log.h"
#include "engine/physics2d/JointTuning.h"
#include "toolkit/physics2d/Solver.h"

namespace Toolkit {

using namespace engine;

// --- Records

void AnchoredJointDef::Initialize(BodyHandle a, BodyHandle b, Vector2 anchorA, Vector2 anchorB) {
  bodyA = a;
  bodyB = b;
  // Anchors come in world coordinates and are kept in each body's own, so both bodies must already
  // stand where the joint should take them.
  localAnchorA = B2D::GetLocalPoint(a, anchorA);
  localAnchorB = B2D::GetLocalPoint(b, anchorB);
}
void DistanceJointDef::Initialize(BodyHandle a, BodyHandle b, Vector2 anchorA, Vector2 anchorB) {
  AnchoredJointDef::Initialize(a, b, anchorA, anchorB);
  length = Distance(anchorA, anchorB);
}
void PrismaticJointDef::Initialize(BodyHandle a, BodyHandle b, Vector2 anchor, Vector2 axis) {
  AnchoredJointDef::Initialize(a, b, anchor);
  localAxisA = B2D::GetLocalVector(a, axis);
  // B's angle as seen from A, which the joint then holds: A at 0.5 and B at 2 give 1.5.
  referenceAngle = B2D::GetAngle(b) - B2D::GetAngle(a);
}
void PulleyJointDef::Initialize(BodyHandle a, BodyHandle b, Vector2 groundA, Vector2 groundB, Vector2 anchorA,
                                Vector2 anchorB, float r) {
  AnchoredJointDef::Initialize(a, b, anchorA, anchorB);
  groundAnchorA = groundA;
  groundAnchorB = groundB;
  // The solver keeps lengthA + ratio * lengthB constant. Lengths 3 and 4 at ratio 2 give 11, so
  // when A's side grows to 5, B's shrinks to 3.
  lengthA = Distance(groundA, anchorA);
  lengthB = Distance(groundB, anchorB);
  ratio = r;
}
void RevoluteJointDef::Initialize(BodyHandle a, BodyHandle b, Vector2 anchor) {
  AnchoredJointDef::Initialize(a, b, anchor);
  // The bodies' present pose becomes the joint's zero, from which its angle limits are measured.
  referenceAngle = B2D::GetAngle(b) - B2D::GetAngle(a);
}
void WeldJointDef::Initialize(BodyHandle a, BodyHandle b, Vector2 anchor) {
  AnchoredJointDef::Initialize(a, b, anchor);
  referenceAngle = B2D::GetAngle(b) - B2D::GetAngle(a);
}
void WheelJointDef::Initialize(BodyHandle a, BodyHandle b, Vector2 anchor, Vector2 axis) {
  AnchoredJointDef::Initialize(a, b, anchor);
  localAxisA = B2D::GetLocalVector(a, axis);
}

// --- Making

namespace {

// What Tune() needs for a joint that can give way. Only distance joints use the length; the others
// leave it at 0.
struct Spring {
  float length, frequency, dampingRatio;
};

JointHandle Refuse(const char* what, const char* why) {
  Log::Error(std::string(what) + ": no joint is made, " + why + ".");
  return {};
}

// Where every successful Create method ends. The caller has filled in what its kind of joint
// needs; this checks and sets the bodies, links the solver's joint and the record both ways, and
// hands the record to Handles. A refusal makes nothing and gives an empty handle.
JointHandle Add(const char* what, const JointDef& def, b2JointDef& joint, const Spring* spring = nullptr) {
  SolverBody *a = Find(def.bodyA), *b = Find(def.bodyB);
  if (!a || !b) return Refuse(what, "a body is missing");
  if (a == b || &a->world != &b->world) return Refuse(what, "it needs two bodies of one world");
  if (a->world.Refuses(what)) return {};
  joint.bodyA = a->solver;
  joint.bodyB = b->solver;
  joint.collideConnected = def.collideConnected;
  auto record = std::make_unique<SolverJoint>(SolverJoint{{}, a->world, nullptr});
  joint.userData.pointer = reinterpret_cast<uintptr_t>(record.get());
  record->solver = a->world.solver.CreateJoint(&joint);
  // Tune() asks the solver's joint for its type, so this can't come before CreateJoint().
  if (spring) {
    record->isSprung = true;
    record->length = spring->length;
    record->frequency = spring->frequency;
    record->dampingRatio = spring->dampingRatio;
    record->Tune();
  }
  return Handles<SolverJoint>::Add(std::move(record)).self;
}

// A template because the solver's joint definitions each declare anchors of their own, and their
// common base has none.
template <class Solver>
JointHandle AddAnchored(const char* what, const AnchoredJointDef& def, Solver& joint,
                        const Spring* spring = nullptr) {
  Vector2 a = def.localAnchorA, b = def.localAnchorB;
  if (!AreNumbers(what, {a.x, a.y, b.x, b.y})) return {};
  joint.localAnchorA = ToSolver(a);
  joint.localAnchorB = ToSolver(b);
  return Add(what, def, joint, spring);
}

// The list form of minmax returns values; the form with two arguments would return references to
// temporaries that are gone by then. Sorted(2, -1) gives (-1, 2).
std::pair<float, float> Sorted(float a, float b) { return std::minmax({Number(a), Number(b)}); }
bool IsAxis(Vector2 axis) { return IsFinite(axis) && axis.SqrLength() > 1e-10f; }

}  // namespace

void SolverJoint::Tune() {
  // To the solver a rope is a distance joint too, but it was added without a Spring. Without this
  // line it would be tuned like one.
  if (!isSprung) return;
  switch (solver->GetType()) {
    case e_distanceJoint:
      return TuneSpring(static_cast<b2DistanceJoint&>(*solver), length, frequency, dampingRatio);
    case e_wheelJoint:
      return TuneSpring(static_cast<b2WheelJoint&>(*solver), frequency, dampingRatio);
    case e_weldJoint:
      return TuneSpring(static_cast<b2WeldJoint&>(*solver), frequency, dampingRatio);
    case e_mouseJoint:
      return TuneSpring(static_cast<b2MouseJoint&>(*solver), frequency, dampingRatio);
    default:
      return;
  }
}

JointHandle B2D::CreateDistanceJoint(const DistanceJointDef& def) {
  b2DistanceJointDef joint;
  // The length reaches the solver through Tune(), not through joint, whose own length stays at its
  // default.
  Spring spring{def.length, def.frequencyHz, def.dampingRatio};
  return AddAnchored("CreateDistanceJoint", def, joint, &spring);
}

JointHandle B2D::CreateFrictionJoint(const FrictionJointDef& def) {
  b2FrictionJointDef joint;
  joint.maxForce = Strength(def.maxForce);
  joint.maxTorque = Strength(def.maxTorque);
  return AddAnchored("CreateFrictionJoint", def, joint);
}

JointHandle B2D::CreateGearJoint(const GearJointDef& def) {
  SolverJoint *first = Find(def.joint1), *second = Find(def.joint2);
  for (SolverJoint* geared : {first, second})
    if (!geared ||
        (geared->solver->GetType() != e_revoluteJoint && geared->solver->GetType() != e_prismaticJoint))
      return Refuse("CreateGearJoint", "it needs two revolute or prismatic joints");
  // Relies on the loop above, which has made sure that both joints exist. IsEnabled() is false as
  // soon as one of a joint's bodies is disabled.
  for (b2Joint* geared : {first->solver, second->solver})
    if (geared->GetBodyB()->GetType() != b2_dynamicBody || !geared->IsEnabled())
      return Refuse("CreateGearJoint", "body B of each of its joints must be able to move");
  b2GearJointDef joint;
  joint.joint1 = first->solver;
  joint.joint2 = second->solver;
  joint.ratio = Number(def.ratio);
  GearJointDef ends = def;
  // The solver's gear works on body B of each joint, so these replace whatever bodies def names.
  // Two joints with the same body B are refused in Add().
  ends.bodyA = Of(*first->solver->GetBodyB()).self;
  ends.bodyB = Of(*second->solver->GetBodyB()).self;
  return Add("CreateGearJoint", ends, joint);
}

JointHandle B2D::CreateMouseJoint(const MouseJointDef& def) {
  if (!AreNumbers("CreateMouseJoint", {def.target.x, def.target.y})) return {};
  b2MouseJointDef joint;
  // The solver grips body B at the point that lies on the target now; later targets pull that same
  // point.
  joint.target = ToSolver(def.target);
  joint.maxForce = Strength(def.maxForce);
  Spring spring{0, def.frequencyHz, def.dampingRatio};
  return Add("CreateMouseJoint", def, joint, &spring);
}

JointHandle B2D::CreatePrismaticJoint(const PrismaticJointDef& def) {
  if (!IsAxis(def.localAxisA)) return Refuse("CreatePrismaticJoint", "its axis has no direction");
  b2PrismaticJointDef joint;
  joint.localAxisA = ToSolver(def.localAxisA);
  joint.referenceAngle = Number(def.referenceAngle);
  joint.enableMotor = def.enableMotor;
  joint.maxMotorForce = Strength(def.maxMotorForce);
  joint.motorSpeed = Number(def.motorSpeed);
  joint.enableLimit = def.enableLimit;
  // The solver needs the lower limit first, so limits given the wrong way round are swapped.
  std::tie(joint.lowerTranslation, joint.upperTranslation) =
      Sorted(def.lowerTranslation, def.upperTranslation);
  return AddAnchored("CreatePrismaticJoint", def, joint);
}

JointHandle B2D::CreatePulleyJoint(const PulleyJointDef& def) {
  // The comparison is negated so that NaN is refused along with ratios near zero.
  if (!(std::abs(Number(def.ratio)) > 1e-6f) || !IsFinite(def.groundAnchorA) || !IsFinite(def.groundAnchorB))
    return Refuse("CreatePulleyJoint", "its ratio or a ground anchor is none");
  b2PulleyJointDef joint;
  joint.groundAnchorA = ToSolver(def.groundAnchorA);
  joint.groundAnchorB = ToSolver(def.groundAnchorB);
  joint.lengthA = Strength(def.lengthA);
  joint.lengthB = Strength(def.lengthB);
  joint.ratio = Number(def.ratio);
  return AddAnchored("CreatePulleyJoint", def, joint);
}

JointHandle B2D::CreateRevoluteJoint(const RevoluteJointDef& def) {
  b2RevoluteJointDef joint;
  joint.referenceAngle = Number(def.referenceAngle);
  joint.enableMotor = def.enableMotor;
  joint.maxMotorTorque = Strength(def.maxMotorTorque);
  joint.motorSpeed = Number(def.motorSpeed);
  joint.enableLimit = def.enableLimit;
  std::tie(joint.lowerAngle, joint.upperAngle) = Sorted(def.lowerAngle, def.upperAngle);
  return AddAnchored("CreateRevoluteJoint", def, joint);
}

// A distance joint that only pulls.
JointHandle B2D::CreateRopeJoint(const RopeJointDef& def) {
  b2DistanceJointDef joint;
  joint.minLength = 0;
  // Without stiffness the solver lets the distance vary freely between minLength and maxLength, so
  // the joint acts only when taut. A maxLength of 0 becomes b2_linearSlop.
  joint.length = joint.maxLength = std::max(b2_linearSlop, Strength(def.maxLength));
  return AddAnchored("CreateRopeJoint", def, joint);
}

JointHandle B2D::CreateWeldJoint(const WeldJointDef& def) {
  b2WeldJointDef joint;
  joint.referenceAngle = Number(def.referenceAngle);
  Spring spring{0, def.frequencyHz, def.dampingRatio};
  return AddAnchored("CreateWeldJoint", def, joint, &spring);
}

JointHandle B2D::CreateWheelJoint(const WheelJointDef& def) {
  if (!IsAxis(def.localAxisA)) return Refuse("CreateWheelJoint", "its axis has no direction");
  b2WheelJointDef joint;
  // The solver normalizes the axis of a prismatic joint itself, but takes that of a wheel joint as
  // it is.
  joint.localAxisA = ToSolver(def.localAxisA.Normalized());
  joint.enableMotor = def.enableMotor;
  joint.maxMotorTorque = Strength(def.maxMotorTorque);
  joint.motorSpeed = Number(def.motorSpeed);
  Spring spring{0, def.frequencyHz, def.dampingRatio};
  return AddAnchored("CreateWheelJoint", def, joint, &spring);
}

void B2D::DestroyJoint(JointHandle joint) {
  SolverJoint* found = Find(joint);
  if (!found || found->world.Postponed([=] { DestroyJoint(joint); })) return;
  // Gears go first, as the solver's gear keeps pointers to the two joints it couples. The record
  // goes last: its world is still needed to destroy the solver's joint.
  DropGearsOf(*found->solver);
  found->world.solver.DestroyJoint(found->solver);
  Handles<SolverJoint>::Drop(*found);
}

void DropGearsOf(b2Joint& joint) {
  b2World& solver = Of(joint).world.solver;
  for (b2Joint *other = solver.GetJointList(), *next; other; other = next) {
    // Read before DestroyJoint() frees the gear. That call comes back here for the gear itself and
    // finds nothing, since CreateGearJoint takes only revolute and prismatic joints.
    next = other->GetNext();
    if (other->GetType() != e_gearJoint) continue;
    auto& gear = static_cast<b2GearJoint&>(*other);
    if (gear.GetJoint1() == &joint || gear.GetJoint2() == &joint) B2D::DestroyJoint(Of(gear).self);
  }
}

// --- What they do

Vector2 B2D::JointGetReactionForce(JointHandle joint, float stepsPerSecond) {
  SolverJoint* found = Find(joint);
  // The solver multiplies the last step's impulse by the rate: an impulse of 0.5 at 60 steps per
  // second is a force of 30.
  return found ? FromSolver(found->solver->GetReactionForce(stepsPerSecond)) : Vector2();
}
void B2D::DistanceJointSetFrequency(JointHandle joint, float hz) {
  // Changes just the record; the solver's stiffness follows when Tune() runs next.
  if (SolverJoint* found = Find(joint)) found->frequency = hz;
}
void B2D::DistanceJointSetDampingRatio(JointHandle joint, float ratio) {
  if (SolverJoint* found = Find(joint)) found->dampingRatio = ratio;
}
void B2D::MouseJointSetFrequency(JointHandle joint, float hz) { DistanceJointSetFrequency(joint, hz); }
void B2D::MouseJointSetDampingRatio(JointHandle joint, float ratio) {
  DistanceJointSetDampingRatio(joint, ratio);
}

static b2MouseJoint* MouseJointOf(JointHandle joint) {
  SolverJoint* found = Find(joint);
  // Null for other kinds of joint too, so the mouse setters below leave those alone.
  return found ? dynamic_cast<b2MouseJoint*>(found->solver) : nullptr;
}
void B2D::MouseJointSetTarget(JointHandle joint, Vector2 target) {
  b2MouseJoint* mouse = MouseJointOf(joint);
  if (mouse && AreNumbers("MouseJointSetTarget", {target.x, target.y})) mouse->SetTarget(ToSolver(target));
}
void B2D::MouseJointSetMaxForce(JointHandle joint, float force) {
  if (b2MouseJoint* mouse = MouseJointOf(joint)) mouse->SetMaxForce(Strength(force));
}

}  // namespace Toolkit
