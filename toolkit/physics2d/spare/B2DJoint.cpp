/*
 * Makes the joints of the physics world from the fields that each component shows through Fields.
 * OnStart first readies the other body, the joints on its object and the own body, then keeps in
 * joint what Init returns; an Init fills a def and hands it to B2D. The mouse joint differs: its
 * Init returns an empty handle, and OnFrame makes, moves and destroys the joint as the button goes
 * down and up. B2DIK makes no joint and only turns scene objects.
 */
#include "toolkit/physics2d/spare/B2DJoint.h"

#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "toolkit/physics2d/B2DWorld.h"

namespace Toolkit {

using namespace engine;

void B2DJoint::Fields(FieldVisitor& f) { f("other", other); }

void B2DJoint::OnStart() {
  // Set before anything else, so that joints which lead back to each other in a ring don't call
  // one another without end: the second visit returns at once.
  if (std::exchange(started_, true)) return;
  if (other) {
    other->OnStart();
    // A chain is built from its far end: if this joint hangs on B and B has a joint to C, the one
    // between B and C is made first.
    for (const Ref<B2DJoint>& before : other->Owner().GetAll<B2DJoint>()) before->OnStart();
  }
  Get<B2DBody>()->OnStart();
  // Comes last, as BodyA and BodyB read the handles of started bodies. The types whose Init calls
  // BodyA need other to be set; the gear and mouse joints don't call it there.
  joint = Init();
}

void B2DDistanceJoint::Fields(FieldVisitor& f) {
  B2DJoint::Fields(f);
  f("anchor1", anchor1);
  f("anchor2", anchor2);
  f("frequencyHz", frequencyHz);
  f("dampingRatio", dampingRatio);
}
JointHandle B2DDistanceJoint::Init() {
  DistanceJointDef def(BodyA(), BodyB());
  def.localAnchorA = anchor1.XY();
  def.localAnchorB = anchor2.XY();
  // Measured once, between the objects and not between the anchors: (0, 0, 0) and (3, 4, 0) give
  // 5. A difference in z counts, too.
  def.length = Distance(other->Owner().Position(), Owner().Position());
  def.frequencyHz = frequencyHz;
  def.dampingRatio = dampingRatio;
  return B2D::CreateDistanceJoint(def);
}

void B2DFrictionJoint::Fields(FieldVisitor& f) {
  B2DJoint::Fields(f);
  f("anchor", anchor);
  f("maxForce", maxForce);
  f("maxTorque", maxTorque);
}
JointHandle B2DFrictionJoint::Init() {
  FrictionJointDef def;
  def.Initialize(BodyA(), BodyB(), anchor.XY());
  def.maxForce = maxForce;
  def.maxTorque = maxTorque;
  return B2D::CreateFrictionJoint(def);
}

void B2DGearJoint::Fields(FieldVisitor& f) {
  B2DJoint::Fields(f);
  f("joint1", joint1);
  f("joint2", joint2);
  f("ratio", ratio);
}
JointHandle B2DGearJoint::Init() {
  // The def takes the handles of both joints, so they must exist by now. Each one's own later
  // start returns at once, since started_ is set.
  joint1->OnStart();
  joint2->OnStart();
  GearJointDef def;
  def.joint1 = joint1->joint;
  def.joint2 = joint2->joint;
  def.ratio = ratio;
  return B2D::CreateGearJoint(def);
}

void B2DMouseJoint::Fields(FieldVisitor& f) {
  B2DJoint::Fields(f);
  f("maxForce", maxForce);
  f("frequencyHz", frequencyHz);
  f("dampingRatio", dampingRatio);
}
void B2DMouseJoint::OnFrame() {
  // A release is looked at first, so a press in the same frame grabs nothing. The handle is
  // emptied along with the joint, or the next frame would set a target on one that is gone.
  if (Input::MouseWentUp(0)) return B2D::DestroyJoint(std::exchange(joint, {}));
  bool down = Input::MouseWentDown(0);
  // Goes on in two cases: a press with nothing held, or a joint held without a new press.
  if (down == static_cast<bool>(joint)) return;
  if (!down && Input::MouseDelta().x == 0) return;
  Vector2 point = Camera::Main()->ScreenToWorld(Input::MousePosition()).XY();
  if (down)
    Grab(point);
  else
    B2D::MouseJointSetTarget(joint, point);
}
void B2DMouseJoint::Grab(Vector2 point) {
  auto own = Get<B2DBody>();
  // Here the own body is A and the dragged one B, the reverse of what BodyA and BodyB give.
  MouseJointDef def(own->body, other ? other->body : BodyHandle());
  if (!other) {
    Vector2 reach(0.001f, 0.001f);
    // A box 0.002 wide around the point. Of several bodies the last in the list is taken; with
    // none, bodyB stays empty and no joint is made.
    auto under = B2D::QueryAABB(own->Module().Instance->World(), point - reach, point + reach);
    if (!under.empty()) def.bodyB = under.back();
  }
  if (!def.bodyB) return;
  def.target = point;
  // Scaled by mass so that heavy and light bodies follow alike: maxForce 100 pulls a mass of 2
  // with up to 200.
  def.maxForce = maxForce * B2D::GetMass(def.bodyB);
  def.frequencyHz = frequencyHz;
  def.dampingRatio = dampingRatio;
  joint = B2D::CreateMouseJoint(def);
  // A sleeping body isn't simulated and would not follow the pointer.
  B2D::SetAwake(def.bodyB, true);
}

void B2DPrismaticJoint::Fields(FieldVisitor& f) {
  B2DJoint::Fields(f);
  f("anchor", anchor);
  f("axis", axis);
  f("enableLimit", enableLimit);
  f("lowerTranslation", lowerTranslation);
  f("upperTranslation", upperTranslation);
  f("enableMotor", enableMotor);
  f("maxMotorForce", maxMotorForce);
  f("motorSpeed", motorSpeed);
}
JointHandle B2DPrismaticJoint::Init() {
  PrismaticJointDef def;
  // The pose at this moment counts as translation 0: limits of -1 and 2 let the bodies slide 1
  // back and 2 forward along the axis from here.
  def.Initialize(BodyA(), BodyB(), anchor.XY(), axis.XY());
  def.enableLimit = enableLimit;
  def.lowerTranslation = lowerTranslation;
  def.upperTranslation = upperTranslation;
  def.enableMotor = enableMotor;
  def.maxMotorForce = maxMotorForce;
  def.motorSpeed = motorSpeed;
  return B2D::CreatePrismaticJoint(def);
}

void B2DPulleyJoint::Fields(FieldVisitor& f) {
  B2DJoint::Fields(f);
  f("groundAnchorA", groundAnchorA);
  f("groundAnchorB", groundAnchorB);
  f("anchorA", anchorA);
  f("anchorB", anchorB);
  f("ratio", ratio);
}
JointHandle B2DPulleyJoint::Init() {
  PulleyJointDef def;
  // The rope's two lengths are measured now, and length A + ratio * length B stays the same: at
  // ratio 2, side B shortened by 1 gives side A 2 more.
  def.Initialize(BodyA(), BodyB(), groundAnchorA.XY(), groundAnchorB.XY(), anchorA.XY(), anchorB.XY(), ratio);
  return B2D::CreatePulleyJoint(def);
}

void B2DRevoluteJoint::Fields(FieldVisitor& f) {
  B2DJoint::Fields(f);
  f("anchor", anchor);
  f("collideConnected", collideConnected);
  f("enableLimit", enableLimit);
  f("lowerAngle", lowerAngle);
  f("upperAngle", upperAngle);
  f("enableMotor", enableMotor);
  f("motorSpeed", motorSpeed);
  f("maxMotorTorque", maxMotorTorque);
}
JointHandle B2DRevoluteJoint::Init() {
  RevoluteJointDef def;
  // The anchor is an offset, unlike those of the other joints: an object at (2, 1) with anchor
  // (0.5, 0) turns about (2.5, 1).
  def.Initialize(BodyA(), BodyB(), Owner().Position().XY() + anchor);
  def.collideConnected = collideConnected;
  def.enableLimit = enableLimit;
  def.lowerAngle = lowerAngle;
  def.upperAngle = upperAngle;
  def.enableMotor = enableMotor;
  def.motorSpeed = motorSpeed;
  def.maxMotorTorque = maxMotorTorque;
  return B2D::CreateRevoluteJoint(def);
}

void B2DRopeJoint::Fields(FieldVisitor& f) {
  B2DJoint::Fields(f);
  f("archorA", archorA);
  f("archorB", archorB);
}
JointHandle B2DRopeJoint::Init() {
  RopeJointDef def(BodyA(), BodyB());
  def.localAnchorA = archorA.XY();
  def.localAnchorB = archorB.XY();
  // Only an upper bound, so the bodies may come closer. Taken in the plane: unlike in the distance
  // joint, z doesn't count.
  def.maxLength = Distance(other->Owner().Position().XY(), Owner().Position().XY());
  return B2D::CreateRopeJoint(def);
}

void B2DWeldJoint::Fields(FieldVisitor& f) {
  B2DJoint::Fields(f);
  f("anchor", anchor);
  f("frequencyHz", frequencyHz);
  f("dampingRatio", dampingRatio);
}
JointHandle B2DWeldJoint::Init() {
  WeldJointDef def;
  def.Initialize(BodyA(), BodyB(), anchor.XY());
  // At 0, the default, the weld is stiff; above it, it gives way like a spring.
  def.frequencyHz = frequencyHz;
  def.dampingRatio = dampingRatio;
  return B2D::CreateWeldJoint(def);
}

void B2DWheelJoint::Fields(FieldVisitor& f) {
  B2DJoint::Fields(f);
  f("anchor", anchor);
  f("axis", axis);
  f("enableMotor", enableMotor);
  f("maxMotorTorque", maxMotorTorque);
  f("motorSpeed", motorSpeed);
  f("frequencyHz", frequencyHz);
  f("dampingRatio", dampingRatio);
}
JointHandle B2DWheelJoint::Init() {
  WheelJointDef def;
  def.Initialize(BodyA(), BodyB(), anchor.XY(), axis.XY());
  def.enableMotor = enableMotor;
  def.maxMotorTorque = maxMotorTorque;
  def.motorSpeed = motorSpeed;
  def.frequencyHz = frequencyHz;
  def.dampingRatio = dampingRatio;
  return B2D::CreateWheelJoint(def);
}

static void TurnTo(const SceneObject& parent) {
  for (SceneObject* child : parent.Children()) {
    Vector3 way = child->Position() - parent.Position();
    // A child straight below gives -90 + 90 = 0 and stays upright; one to the right gets 90, so
    // its up points left, to the parent.
    child->SetEulerAngles({0, 0, std::atan2(way.y, way.x) * kRadToDeg + 90});
    // After the child is turned, because that swings everything below it, and the next step reads
    // those new positions.
    TurnTo(*child);
  }
}
void B2DIK::OnLateFrame() { TurnTo(Owner()); }

}  // namespace Toolkit
