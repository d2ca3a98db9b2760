#include "modules/Drivlo/editor/Homing.h"

#include <algorithm>

#include "engine/physics3d/Joints3D.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "modules/Drivlo/editor/Draggable.h"
#include "modules/Drivlo/system/Utilities.h"

using namespace engine;

namespace Drivlo {

void QVHoming::CleanStaticObjects() {
  homingTime = 0.5f;
  IsAnimating = false;
  delayCounter = 0;
}

void QVHoming::Fields(FieldVisitor& f) {
  f("m_UseOriginalColliderInEditor", useOriginalColliderInEditor), f("m_DropToLowest", DropToLowest),
      f("m_SnapScale", SnapScale), f("m_MyLivingObject", MyLivingObject),
      f("m_AdditiveGravityMultiplier", additiveGravityMultiplier);
}

void QVHoming::OnCreate() {
  SetHome(Owner());
  MyRB = Get<Rigidbody3D>();
  MyRenderers = GetAllBelow<Renderer>();
  if (!MyLivingObject) FindParts();
  if (!IsPart()) TakeDraggable();
}

bool QVHoming::IsPart() const {
  return Owner().Parent() && QVUtilities::HasAncestorWithComponent(*Owner().Parent(), "QVHoming");
}

void QVHoming::FindParts() {
  for (const Ref<Rigidbody3D>& body : GetAllBelow<Rigidbody3D>())
    if (!body->Get<QVHoming>()) body->Owner().Add<QVHoming>();
  if (MyRB) MyRB->SetMass(MyRB->Mass() / (additiveGravityMultiplier + 1));
  Ref<ConfigurableJoint3D> joint = GetBelow<ConfigurableJoint3D>();
  bHasConfJoint = static_cast<bool>(joint);
  if (!joint) return;
  jointAxis = joint->Axis();
  jointSecAxis = joint->SecondaryAxis();
  jointAngLimit = joint->AngularYLimit();
  jointAngSpring = joint->LimitSpring();
  jointAngDamper = joint->LimitDamper();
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
  return std::any_of(MyRenderers.begin(), MyRenderers.end(),
                     [](const Ref<Renderer>& renderer) { return renderer && renderer->IsVisible(); });
}

void QVHoming::Begin() {
  constexpr float kNear = 10;
  if (!MyRB) MyRB = Get<Rigidbody3D>();
  if (MyRB) {
    TestDestroyConfJoint();
    useGravity = MyRB->UseGravity();
    isKinematic = MyRB->IsKinematic();
    MyRB->SetUseGravity(false);
    MyRB->SetIsKinematic(true);
  }
  startPosition = Owner().Position();
  startRotation = Owner().Rotation();
  if (IsSeen() || !QVUtilities::ApproxEqual(startPosition, homePosition, kNear)) return;
  dontAnimate = true;
  Owner().SetPosition(homePosition);
  Owner().SetRotation(homeRotation);
}

// In an arc about the middle of the world.
void QVHoming::Fly(float share) {
  if (dontAnimate) return;
  Owner().SetPosition(share < 1 ? Slerp(startPosition, homePosition, share) : homePosition);
  Owner().SetRotation(Slerp(startRotation, homeRotation, share));
}

void QVHoming::AnimationFinished() {
  dontAnimate = false;
  if (MyRB) {
    MyRB->SetIsKinematic(isKinematic);
    if (!isKinematic) {
      MyRB->SetVelocity({});
      MyRB->SetAngularVelocity({});
    }
    MyRB->SetUseGravity(useGravity);
  }
  if (draggable) draggable->HomingAnimationFinished();
}

// --- Joints

void QVHoming::TestDestroyConfJoint() {
  if (!bHasConfJoint) return;
  if (Ref<ConfigurableJoint3D> joint = GetBelow<ConfigurableJoint3D>()) DestroyNow(joint);
}

void QVHoming::RestoreJoint() {
  if (!bHasConfJoint || GetBelow<ConfigurableJoint3D>()) return;
  Ref<ConfigurableJoint3D> joint = Owner().Add<ConfigurableJoint3D>();
  joint->SetAxes(jointAxis, jointSecAxis);
  joint->SetAngularLimits(jointAngLimit, jointAngLimit);
  joint->SetLimitSpring(jointAngSpring, jointAngDamper);
}

// --- Its body

void QVHoming::KeepBody(const Rigidbody3D& body) {
  useGravity = body.UseGravity();
  angularDrag = body.AngularDrag();
  drag = body.Drag();
  mass = body.Mass();
  isKinematic = body.IsKinematic();
}
void QVHoming::RestoreBody(Rigidbody3D& body) const {
  body.SetUseGravity(useGravity);
  body.SetDrag(drag);
  body.SetAngularDrag(angularDrag);
  body.SetMass(mass);
  body.SetIsKinematic(isKinematic);
}

}  // namespace Drivlo
