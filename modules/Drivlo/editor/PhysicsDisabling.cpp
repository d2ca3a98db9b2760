/*
 * Switches objects between loose and fixed, lets several bodies fall as one, and shakes a
 * trashcan. QVPhysicsDisabling hears the editor's two events: true makes the object loose, false
 * outside editing starts a watch that fixes it once it lies still. QVTemporaryRigidbodyParent
 * freezes the bodies below it and carries them with one of its own until the first contact with
 * something else. TrashcanShake blends without end from one small random pose to the next.
 */
#include "modules/Drivlo/editor/PhysicsDisabling.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/physics3d/Colliders3D.h"
#include "engine/physics3d/Rigidbody3D.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "modules/Drivlo/editor/Editor.h"
#include "modules/Drivlo/game/Utilities.h"

using namespace engine;

namespace Drivlo {

static const std::string kWatch = "_WatchPosition";

void QVPhysicsDisabling::SetUp() {
  const Ref<QVEditor>& editor = QVEditor::activeEditor;
  // Leaves setupDone_ false, so a later call can still do the work once there is an editor.
  if (!editor) return;
  if (!editor->levelIsEditable) {
    if (Ref<Rigidbody3D> body = GetBelow<Rigidbody3D>()) body->SetIsKinematic(true);
  } else if (!std::exchange(setupDone_, true)) {
    heard_.To(QVEditor::EditorModeChanged, this, &QVPhysicsDisabling::OnEditorModeChanged);
    heard_.To(QVEditor::RestoreObjectsCallback, this, &QVPhysicsDisabling::OnEditorModeChanged);
    MaybeStartWatchingPosition();
  }
}
void QVPhysicsDisabling::OnDisable() {
  // Lets the next OnEnable subscribe again.
  setupDone_ = false;
  heard_.End();
}

void QVPhysicsDisabling::MaybeStartWatchingPosition() {
  if (QVEditor::isEditing || !QVEditor::activeEditor || !QVEditor::activeEditor->levelIsEditable) return;
  // Stopping by name first keeps it to one watch per object.
  StopRoutine(kWatch);
  StartRoutine(_WatchPosition(), kWatch);
}

void QVPhysicsDisabling::OnEditorModeChanged(bool active) {
  // Both events end the old watch. False during editing does no more than that.
  StopRoutine(kWatch);
  if (active)
    SetFree(true);
  else if (!QVEditor::isEditing)
    StartRoutine(_WatchPosition(), kWatch);
}

Ref<MeshCollider3D> QVPhysicsDisabling::MeshCollider() {
  if (!meshCollider_) meshCollider_ = GetBelow<MeshCollider3D>();
  return meshCollider_;
}
// A loose body gets the convex form of its mesh, since moving bodies commonly cannot collide with
// a hollow one; a fixed body gets the exact shape back. WakeUp makes a sleeping body react to the
// change.
void QVPhysicsDisabling::SetFree(bool isFree) {
  if (Ref<MeshCollider3D> mesh = MeshCollider()) mesh->SetConvex(isFree);
  if (Ref<Rigidbody3D> body = GetBelow<Rigidbody3D>()) {
    body->SetIsKinematic(!isFree);
    if (isFree) body->WakeUp();
  }
}

bool QVPhysicsDisabling::IsAtRest(const Rigidbody3D& body) const {
  const Vector3 up{0, 1, 0};
  // Low, and with either its up or its forward axis pointing nearly straight up. What lies on its
  // side or on top of something higher does not count, and stays loose and watched.
  return body.Position().y < 0.3f && (QVUtilities::ApproxEqual(body.Owner().Up(), up, 0.1f) ||
                                      QVUtilities::ApproxEqual(body.Owner().Forward(), up, 0.1f));
}

Routine QVPhysicsDisabling::_WatchPosition() {
  SetFree(true);
  Vector3 lastPosition;
  Quaternion lastRotation;
  // Looks every 0.3 seconds and asks for exactly the same pose as last time, so a body that still
  // creeps stays loose. When editing begins the loop ends without fixing anything.
  while (!QVEditor::isEditing) {
    Ref<Rigidbody3D> body = GetBelow<Rigidbody3D>();
    if (!body) {
      Log::Warning("lost my rigidbody :(", this);
      co_return;
    }
    const Vector3 position = Owner().Position();
    const Quaternion rotation = Owner().Rotation();
    if (position == lastPosition && rotation == lastRotation && IsAtRest(*body)) {
      SetFree(false);
      co_return;
    }
    lastPosition = position;
    lastRotation = rotation;
    co_await Seconds(0.3f);
  }
}

// --- Several as one

void QVTemporaryRigidbodyParent::OnCreate() {
  // Gathered before the body is added below, so the list holds only the parts and not the new body
  // that carries them.
  innerRigidbodies_ = GetAllBelow<Rigidbody3D>();
  float lowest = 1e9f;
  for (const Ref<Rigidbody3D>& part : innerRigidbodies_) {
    part->SetIsKinematic(true);
    for (const Ref<Collider3D>& collider : part->GetAllBelow<Collider3D>())
      lowest = std::min(lowest, collider->GetBounds().Min().y);
  }
  Owner().Add<Rigidbody3D>();
  if (innerRigidbodies_.empty()) return;
  Log::Info("making new collider at height " + std::to_string(lowest));
  std::vector<Ref<MeshRenderer>> seen = GetAllBelow<MeshRenderer>();
  if (seen.empty()) return;
  // Starts from the first part's box, because a default one would draw the origin into the result.
  Bounds box = seen[0]->WorldBounds();
  for (const Ref<MeshRenderer>& part : seen) box.Encapsulate(part->WorldBounds());
  Ref<BoxCollider3D> collider = Owner().Add<BoxCollider3D>();
  collider->SetCenter(Owner().InverseTransformPoint(box.center));
  collider->SetSize(box.Size());
}

void QVTemporaryRigidbodyParent::OnContactBegin(const Contact3D& contact) {
  if (!contact.other || contact.other->Owner().IsBelow(Owner()) || innerRigidbodies_.empty()) return;
  // Taking the list out makes any further contact return early, so the parts are released just
  // once. They start at rest, not with the speed of the fall.
  for (const Ref<Rigidbody3D>& part : std::exchange(innerRigidbodies_, {})) {
    part->SetIsKinematic(false);
    part->SetVelocity({});
    part->SetAngularVelocity({});
  }
  Destroy(Get<BoxCollider3D>());
  Destroy(Get<Rigidbody3D>());
}

// --- Ready to swallow

void TrashcanShake::OnStart() {
  savePos_ = shakePos_ = prevShakePos_ = Owner().LocalPosition();
  saveRot_ = shakeRot_ = prevShakeRot_ = Owner().LocalRotation();
}

void TrashcanShake::OnFrame() {
  if (lerpShake_ < 1) {
    // A pose takes a twentieth of a second.
    lerpShake_ += Time::DeltaTime() * 20;
    const float share = SmoothStep(0, 1, std::min(lerpShake_, 1.0f));
    Owner().SetLocalPosition(Lerp(prevShakePos_, shakePos_, share));
    Owner().SetLocalRotation(Lerp(prevShakeRot_, shakeRot_, share));
    return;
  }
  // Each pose is worked out from the saved one, so the can never wanders off. It moves at most
  // 0.01 sideways, keeps its height and turns up to 5 degrees.
  const Vector3 aside = Random::OnSphere() * 0.01f, angles = saveRot_.EulerAngles();
  const auto turn = static_cast<float>(Random::Range(-5, 5));
  // The old goal becomes the new start, which keeps the movement free of jumps.
  prevShakePos_ = std::exchange(shakePos_, savePos_ + Vector3(aside.x, 0, aside.z));
  prevShakeRot_ = std::exchange(shakeRot_, Quaternion::Euler(angles.x, angles.y + turn, angles.z));
  // Keeps the time left over: 1.2 goes on at 0.2.
  lerpShake_ -= 1;
}

}  // namespace Drivlo
