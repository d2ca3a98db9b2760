/*
 * Remembers where an object belongs and brings it back there. A homing run calls Begin, which
 * freezes the body and notes the start, then Fly with a share growing to 1, then
 * AnimationFinished, which gives the body back its old state. Bodies below the object get a home
 * of their own, but only the outermost one takes a draggable. The settings of a joint are kept
 * from the start, so that it can be removed for the flight and built anew.
 */
#include "modules/Drivlo/editor/Homing.h"

#include <algorithm>

#include "engine/physics3d/Joints3D.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "modules/Drivlo/editor/Draggable.h"
#include "modules/Drivlo/game/Utilities.h"

using namespace engine;

namespace Drivlo {

void QVHoming::Fields(FieldVisitor& f) {
  f("m_UseOriginalColliderInEditor", useOriginalColliderInEditor), f("m_DropToLowest", DropToLowest),
      f("m_SnapScale", SnapScale), f("m_MyLivingObject", MyLivingObject),
      f("m_AdditiveGravityMultiplier", additiveGravityMultiplier);
}

void QVHoming::OnCreate() {
  // Home is where the object stands when created, until SetHome is called again.
  SetHome(Owner());
  MyRB = Get<Rigidbody3D>();
  MyRenderers = GetAllBelow<Renderer>();
  if (!MyLivingObject) FindParts();
  if (!IsPart()) TakeDraggable();
}

bool QVHoming::IsPart() const {
  // The search starts at the parent, since the object itself has a QVHoming and would always find
  // it.
  return Owner().Parent() && QVUtilities::HasAncestorWithComponent(*Owner().Parent(), "QVHoming");
}

void QVHoming::FindParts() {
  for (const Ref<Rigidbody3D>& body : GetAllBelow<Rigidbody3D>())
    if (!body->Get<QVHoming>()) body->Owner().Add<QVHoming>();
  // With the default multiplier of 2 the mass is divided by 3: 6 becomes 2.
  if (MyRB) MyRB->SetMass(MyRB->Mass() / (additiveGravityMultiplier + 1));
  Ref<ConfigurableJoint3D> joint = GetBelow<ConfigurableJoint3D>();
  bHasConfJoint_ = static_cast<bool>(joint);
  if (!joint) return;
  // Copied now because the joint itself is destroyed in Begin; RestoreJoint has only these values
  // to go by.
  jointAxis_ = joint->Axis();
  jointSecAxis_ = joint->SecondaryAxis();
  jointAngLimit_ = joint->AngularYLimit();
  jointAngSpring_ = joint->LimitSpring();
  jointAngDamper_ = joint->LimitDamper();
}

void QVHoming::TakeDraggable() {
  draggable = Owner().GetOrAdd<QVDraggable>();
  draggable->useOriginalColliderInEditor = useOriginalColliderInEditor;
  draggable->DropToLowest = DropToLowest;
  draggable->SnapScale = SnapScale;
  draggable->isLivingObject = static_cast<bool>(MyLivingObject);
}

void QVHoming::SetHome(const SceneObject& transform) {
  homePosition = transform.Position();
  homeRotation = transform.Rotation();
}

// --- The way home

bool QVHoming::IsSeen() const {
  // A renderer may have been destroyed since OnCreate gathered them, hence the test for null.
  return std::any_of(MyRenderers.begin(), MyRenderers.end(),
                     [](const Ref<Renderer>& renderer) { return renderer && renderer->IsVisible(); });
}

void QVHoming::Begin() {
  constexpr float kNear = 10;
  if (!MyRB) MyRB = Get<Rigidbody3D>();
  if (MyRB) {
    TestDestroyConfJoint();
    // Must be read before the two lines below change them. A second Begin without
    // AnimationFinished between would keep the frozen state as if it were the body's own.
    useGravity = MyRB->UseGravity();
    isKinematic = MyRB->IsKinematic();
    MyRB->SetUseGravity(false);
    MyRB->SetIsKinematic(true);
  }
  startPosition_ = Owner().Position();
  startRotation_ = Owner().Rotation();
  // Only what is out of sight and already near home jumps there at once; Fly then leaves it alone.
  // Anything seen or farther off makes the whole flight.
  if (IsSeen() || !QVUtilities::ApproxEqual(startPosition_, homePosition, kNear)) return;
  dontAnimate_ = true;
  Owner().SetPosition(homePosition);
  Owner().SetRotation(homeRotation);
}

// In an arc about the middle of the world.
void QVHoming::Fly(float share) {
  if (dontAnimate_) return;
  // At share 1 the exact home is used, free of rounding, so the last call has to pass 1.
  Owner().SetPosition(share < 1 ? Slerp(startPosition_, homePosition, share) : homePosition);
  Owner().SetRotation(Slerp(startRotation_, homeRotation, share));
}

void QVHoming::AnimationFinished() {
  dontAnimate_ = false;
  if (MyRB) {
    MyRB->SetIsKinematic(isKinematic);
    // Speeds matter only to a body that physics moves; it starts from rest instead of going on
    // with what it had before the flight.
    if (!isKinematic) {
      MyRB->SetVelocity({});
      MyRB->SetAngularVelocity({});
    }
    MyRB->SetUseGravity(useGravity);
  }
  // Parts have no draggable, only the whole has.
  if (draggable) draggable->HomingAnimationFinished();
}

// --- Joints

void QVHoming::TestDestroyConfJoint() {
  if (!bHasConfJoint_) return;
  if (Ref<ConfigurableJoint3D> joint = GetBelow<ConfigurableJoint3D>()) DestroyNow(joint);
}

void QVHoming::RestoreJoint() {
  // Does nothing if there never was a joint or one still hangs there, so repeated calls do not add
  // a second.
  if (!bHasConfJoint_ || GetBelow<ConfigurableJoint3D>()) return;
  Ref<ConfigurableJoint3D> joint = Owner().Add<ConfigurableJoint3D>();
  joint->SetAxes(jointAxis_, jointSecAxis_);
  joint->SetAngularLimits(jointAngLimit_, jointAngLimit_);
  joint->SetLimitSpring(jointAngSpring_, jointAngDamper_);
}

// --- Its body

void QVHoming::KeepBody(const Rigidbody3D& body) {
  // Gravity and the kinematic state share their fields with Begin, so call this while the body is
  // in its normal state, not during a flight.
  useGravity = body.UseGravity();
  angularDrag_ = body.AngularDrag();
  drag_ = body.Drag();
  mass_ = body.Mass();
  isKinematic = body.IsKinematic();
}
// Without a KeepBody before it, this sets the defaults, such as mass 1 and drag 0.
void QVHoming::RestoreBody(Rigidbody3D& body) const {
  body.SetUseGravity(useGravity);
  body.SetDrag(drag_);
  body.SetAngularDrag(angularDrag_);
  body.SetMass(mass_);
  body.SetIsKinematic(isKinematic);
}

}  // namespace Drivlo
