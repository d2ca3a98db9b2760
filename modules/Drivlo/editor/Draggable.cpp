/*
 * Lets a finger pick up, move, turn and drop things while the world is built. A drag moves an
 * invisible kinematic handle, and a joint pulls the thing's body after it; letting go either
 * discards the thing or eases it down onto what stands below. Entering edit mode swaps its bodies
 * and colliders for one light body and, for most things, one box, and leaving it gives them back.
 * SetUp has to come before any of this. While shaking for deletion, the thing has a saved pose
 * that counts as its real one.
 */
#include "modules/Drivlo/editor/Draggable.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/device/Screen.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "modules/Drivlo/cameras/MainCamera.h"
#include "modules/Drivlo/creatures/Agent.h"
#include "modules/Drivlo/editor/Editor.h"
#include "modules/Drivlo/editor/Homing.h"
#include "modules/Drivlo/editor/PhysicsDisabling.h"
#include "modules/Drivlo/game/Constants.h"
#include "modules/Drivlo/game/SystemSettings.h"
#include "modules/Drivlo/gui/GuiController.h"
#include "modules/Drivlo/shelf/Shelf.h"
#include "modules/Drivlo/world/BlobShadow.h"

using namespace engine;

namespace Drivlo {

// --- How large it is

void QVDraggable::OnEnable() {
  heard_.To(QVEditor::EditorModeChanged, this, &QVDraggable::OnEditorModeChanged);
  heard_.To(QVSystemSettings::DeviceLevelChangeCallback, this, &QVDraggable::RemoveShadow);
}
void QVDraggable::OnDisable() {
  heard_.End();
  // The handle is an object of its own in the world and wouldn't go away with this one.
  if (dragHandle_) Destroy(dragHandle_);
}

void QVDraggable::OnStart() {
  if (QVEditor::IsOwnWorld()) SetUp();
}

// What comes off the shelf is needed before its first frame.
void QVDraggable::SetUp() {
  // The camera doubles as the sign that this has run. A thing off the shelf gets here before its
  // first frame and again from OnStart.
  if (mainCam_) return;
  controller = QVEditor::activeEditor->controller;
  homings_ = GetAllBelow<QVHoming>();
  mainCam_ = World::FindFirst<QVMainCamera>();
  UpdateRendererOffset();
  screenSizeMultiplier_ = QVGUIController::ScreenSizeMultiplier();
  // Where nothing can be edited no box is measured or made, and UseEditorBox then does nothing.
  if (!QVEditor::activeEditor->levelIsEditable) return RemoveShadow();
  SetColliderBounds();
  if (useOriginalColliderInEditor || isLivingObject) return;
  // The list is filled before the box is added, so it holds just the colliders the thing came
  // with. The box waits, disabled, until UseEditorBox swaps it in.
  saveColliders_ = GetAllBelow<Collider3D>();
  OptionalBC = Owner().Add<BoxCollider3D>();
  OptionalBC->SetEnabled(false);
  OptionalBC->SetCenter(ColliderBounds.center);
  OptionalBC->SetSize(ColliderBounds.Size());
}

// Things that only feel the car are as large as they look.
void QVDraggable::SetColliderBounds() {
  constexpr int kLeftOut = 17;
  const Quaternion rotation = Owner().Rotation();
  const Vector3 position = Owner().Position();
  // World bounds lie along the world's axes, so a turned thing would measure too large. It is put
  // unturned at the origin for the measuring and back afterwards.
  Owner().SetRotation({});
  Owner().SetPosition({});
  std::vector<Bounds> all;
  for (const Ref<Collider3D>& collider : GetAllBelow<Collider3D>())
    if (collider->Enabled() && !collider->IsTrigger() && collider->Owner().Layer() != kLeftOut)
      all.push_back(collider->GetBounds());
  if (all.empty())
    for (const Ref<MeshRenderer>& part : GetAllBelow<MeshRenderer>()) all.push_back(part->WorldBounds());
  // Without colliders or meshes a default box stands in, so the bounds are never empty.
  Bounds box = all.empty() ? Bounds{{}, {1, 1, 1}} : all[0];
  for (const Bounds& each : all) box.Encapsulate(each);
  Vector3 lowest = box.Min();
  // The thing stands at height 0 here, so whatever reaches below its origin is cut off: a span
  // from -2 to 3 becomes 0 to 3.
  lowest.y = std::max(lowest.y, 0.0f);  // a ramp's slope begins in the ground
  ColliderBounds =
      Bounds::MinMax(Owner().InverseTransformPoint(lowest), Owner().InverseTransformPoint(box.Max()));
  Owner().SetRotation(rotation);
  Owner().SetPosition(position);
}

void QVDraggable::UpdateRendererOffset() {
  RendererBounds_ = {Owner().Position(), {}};
  bool isFirst = true;
  for (const Ref<MeshRenderer>& part : GetAllBelow<MeshRenderer>()) {
    // The first part replaces the starting point, which would otherwise stretch the bounds to the
    // thing's origin.
    if (std::exchange(isFirst, false)) RendererBounds_ = part->WorldBounds();
    RendererBounds_.Encapsulate(part->WorldBounds());
  }
  // The thinner the thing, the stronger its effects. With half widths of 2 and 5 the growth is 3 /
  // 2 + 1 = 2.5, so it plops at the cap of 1.35 and shakes at 2.5; with 20 as the smaller both are
  // 1.15. The floor of 0.01 guards the division.
  const float smaller = std::max(std::min(RendererBounds_.extents.x, RendererBounds_.extents.z), 0.01f),
              grows = 3 / smaller + 1;
  offsetSize_ = smaller * SnapScale;
  plopScale_ = std::min(grows, 1.35f);
  sizeMod_ = std::min(grows, 4.0f);
}

bool QVDraggable::ShouldSnapToFinger() {
  UpdateRendererOffset();
  // The limit grows with the zoom level, so a thing that is too large to snap at one level may
  // snap at another.
  bShouldSnapToFinger_ = offsetSize_ <= MaxSizeForSnap * controller->zoomScaleLevel * screenSizeMultiplier_;
  return bShouldSnapToFinger_;
}

// --- Under a finger

bool QVDraggable::OnDrag(const VirtualTouch& touch) {
  if (!QVEditor::isEditing) return false;
  if (!isDragging_) {
    DragBegin(touch);
    return true;
  }
  if (touch.IsOver()) {
    DragEnd(touch);
    return false;
  }
  if (touch.phase == TouchPhase::kBegan) {
    Log::Warning("what phase is this? Began");
    return false;
  }
  DragInProgress(touch);
  return true;
}

void QVDraggable::DragBegin(const VirtualTouch& touch) {
  Ref<Rigidbody3D> body = Get<Rigidbody3D>();
  // One handle at a time, and no drag without a body or while things fly home.
  if (dragHandle_ || !body || (!homings_.empty() && QVHoming::IsAnimating)) return;
  QVEditor::draggingObject = this;
  QVEditor::activeEditor->PlayPickSound();
  isDragging_ = true;
  // At the beginning the touch's position is a point in the world. DragInProgress reads it as a
  // point on the screen.
  const Vector3 grab = touch.position, middle = body->WorldCenterOfMass();
  dragHandle_ = SceneObject::Create("Dragger");
  dragHandle_->SetPosition(grab);
  dragHandle_->Add<Rigidbody3D>()->SetIsKinematic(true);
  // The drag runs on a level plane at the height of the grab, so the handle keeps that height
  // throughout.
  editPlane_ = Plane({0, 1, 0}, grab);
  // Remembers where it was grabbed, measured from its middle, so that HandleFor can limit the
  // thing's edges and not the handle.
  dragPosOffset_ = {grab.x - middle.x, grab.y - RendererBounds_.Max().y, grab.z - middle.z};
  dragSpring_ = dragHandle_->Add<FixedJoint3D>();
  dragSpring_->SetConnectedBody(body);
  // It mustn't spin while it is pulled. DragEnd lifts this one lock and leaves the others.
  body->SetConstraints(body->Constraints() | kFreezeRotationY);
  ShouldSnapToFinger();
  // Starts the plop that OnFrame plays.
  lerpScale_ = 0;
  if (!body->IsKinematic()) return;
  // A joint can't pull a kinematic body, so it is made movable and DragEnd makes it kinematic
  // again.
  body->SetIsKinematic(false);
  shouldRestoreKinematic_ = true;
}

// Small things are held farther up the screen than the finger is. All of it stays in the world, and nothing
// that stands there is pulled over the shelf.
Vector3 QVDraggable::HandleFor(Vector3 hit) const {
  constexpr float kMargin = 0.5f, kFromTheShelf = 100;
  const Vector3 half = RendererBounds_.extents;
  if (bShouldSnapToFinger_)
    hit.z += BaseFingerOffset * screenSizeMultiplier_ * controller->zoomScaleLevel * 0.9f + offsetSize_;
  float near = mainCam_->worldBottomEdge;
  if (isDraggingFromShelf_) {
    // From the shelf it may be held far below the world's edge, or it could never be carried back
    // there to be discarded.
    near -= kFromTheShelf;
  } else if (controller->menuShowing) {
    constexpr float kWholeShelf = 1.5f;  // the limit lies at two thirds of its height
    const Ray ray = mainCam_->Get<Camera>()->ScreenRay({0, controller->shelfDragLimitOffset * kWholeShelf});
    float distance = 0;
    // The screen height of the shelf is carried over to the drag plane, and the nearer limit in z
    // gives way to it.
    if (editPlane_.Raycast(ray, distance)) near = std::max(near, ray.At(distance).z);
  }
  // With the world's edge at -100, a half width of 4 and a grab 1 right of the middle, the handle
  // stops at -94.5. The thing's own left side is then at -99.5, half a unit inside.
  const float left = mainCam_->worldLeftEdge + half.x + dragPosOffset_.x + kMargin,
              right = mainCam_->worldRightEdge - (half.x - dragPosOffset_.x) - kMargin,
              bottom = near + half.z + dragPosOffset_.z + kMargin,
              top = mainCam_->worldTopEdge - (half.z - dragPosOffset_.z) - kMargin;
  return {Clamp(hit.x, left, right), dragHandle_->Position().y, Clamp(hit.z, bottom, top)};
}

void QVDraggable::DragInProgress(const VirtualTouch& touch) {
  if (!isDragging_) return;
  if (!dragHandle_)
    return Log::Warning("how can we get a drag in progress with no drag handle? this makes no sense.");
  lastScreenDragPoint_ = controller->ClampMousePositionWithinScreenBoundaries(touch.position, 0.05f);
  const Ray ray = mainCam_->Get<Camera>()->ScreenRay(lastScreenDragPoint_.XY());
  float distance = 0;
  // If the ray misses the plane the handle stays where it was.
  if (editPlane_.Raycast(ray, distance)) dragHandle_->SetPosition(HandleFor(ray.At(distance)));
}

void QVDraggable::DragEnd(const VirtualTouch&) {
  // A second end does nothing. ComeToRest relies on this and passes an empty touch, which isn't
  // looked at.
  if (!isDragging_ || !QVEditor::draggingObject) return;
  isDragging_ = false;
  if (controller)
    controller->reenableAllOtherObjectsAfterDrag();
  else
    Log::Warning("Controller is null.");
  const float shelf = controller ? controller->shelfDragLimitOffset : 0;
  // Let go over the shelf, a new thing is discarded without a puff. One that already stood in the
  // world isn't discarded here.
  if (isDraggingFromShelf_ && lastScreenDragPoint_.y < shelf) {
    DestroyClean(true, false);
  } else if (Ref<Rigidbody3D> body = Get<Rigidbody3D>()) {
    // The body becomes kinematic again before the speed is cleared, so just movable bodies have
    // theirs set to 0.
    if (shouldRestoreKinematic_) body->SetIsKinematic(true);
    if (!body->IsKinematic()) body->SetVelocity({});
    body->SetConstraints(body->Constraints() & ~kFreezeRotationY);
  }
  // This also runs for a thing that was just discarded, since the shelf and the lists have to be
  // brought up to date either way.
  if (isDraggingFromShelf_) {
    FinishDraggingFromShelf();
    MyShelfItem->SetIconImage(false);
    RemoveShadow();
  }
  // A thing that was kinematic before the drag stays at the height where it was let go.
  if (!shouldRestoreKinematic_) DropDownToFloor();
  QVEditor::draggingObject = nullptr;
  if (controller) controller->currentQVD = nullptr;
  if (dragHandle_)
    DestroyNow(std::exchange(dragHandle_, nullptr));
  else
    Log::Info("Drag handle is null.");
}

// The handle keeps its place on it.
void QVDraggable::Turn(float degrees) {
  Ref<Rigidbody3D> body = Get<Rigidbody3D>();
  if (!body) return Log::Info("Rigidbody component is missing on the object.");
  // The joint would hold the old angle against the turn. It is let go first and tied again in the
  // new pose, with the body kinematic in between so that physics leaves it alone.
  dragSpring_->SetConnectedBody(nullptr);
  body->SetIsKinematic(true);
  const Vector3 angles = Owner().LocalEulerAngles();
  Owner().SetLocalEulerAngles({angles.x, angles.y - degrees, angles.z});
  UpdateRendererOffset();
  // It goes on with the finger, which the joint alone wouldn't let it do while it is made anew in each frame.
  const Vector3 way = dragHandle_->Position() - body->WorldCenterOfMass() - dragPosOffset_;
  Owner().Translate({way.x, 0, way.z}, true);
  dragSpring_->SetConnectedBody(body);
  body->SetIsKinematic(false);
}

// --- Off the shelf

void QVDraggable::SetUpForDraggingFromShelf(VirtualTouch touch) {
  constexpr int kLowOverWorld = 12;
  // Its own start hasn't come yet, but the drag needs the camera, the controller and the bounds.
  SetUp();
  isDraggingFromShelf_ = true;
  layers_.clear();
  for (const Ref<Collider3D>& collider : GetAllBelow<Collider3D>(Inactive::kInclude)) {
    layers_.emplace(&collider->Owner(), collider->Owner().Layer());
    collider->Owner().SetLayer(DropToLowest ? kLowOverWorld : QVConstants::Layers::GUISecondary);
  }
  for (const Ref<Renderer>& part : GetAllBelow<Renderer>(Inactive::kInclude)) {
    // An object with both a collider and a renderer is met twice. The second entry doesn't replace
    // the first, so the layer it came with is the one that comes back.
    layers_.emplace(&part->Owner(), part->Owner().Layer());
    part->Owner().SetLayer(QVConstants::Layers::GUISecondary);
  }
  // DragBegin refuses a thing without a body, so this goes first. Its centre of mass then serves
  // as the grab point, which makes the sideways offsets 0.
  MakeSureWeHaveRigidbody();
  touch.position = Get<Rigidbody3D>()->WorldCenterOfMass();
  OnDrag(touch);
}

void QVDraggable::FinishDraggingFromShelf() {
  isDraggingFromShelf_ = false;
  for (const auto& [object, layer] : layers_) object->SetLayer(layer);
  layers_.clear();
  // The routine runs on the editor, because this thing may be on its way out.
  QVEditor::activeEditor->StartRoutine(QVEditor::activeEditor->DeferredRefreshLists());
}

void QVDraggable::RemoveShadow() {
  // Living things keep their shadow at every level; others lose it at the lowest.
  if (isLivingObject || QVSystemSettings::DeviceLevel > Device_Performance::Low) return;
  for (const Ref<BlobShadow>& shadow : GetAllBelow<BlobShadow>()) Destroy(&shadow->Owner());
}

// --- Every frame

void QVDraggable::OnFrame() {
  // The plop runs on outside editing, so a thing can't be left at a wrong scale. Both progress
  // values are capped at exactly 1, which makes these comparisons reliable.
  if (lerpScale_ != 1) Plop();
  if (!QVEditor::isEditing || QVHoming::IsAnimating) return;
  if (deleteShaking_)
    Shake();
  else if (lerpPos_ != 1)
    Ease();
}

void QVDraggable::Plop() {
  lerpScale_ = std::min(lerpScale_ + Time::DeltaTime() * 6, 1.0f);
  // It jumps to its largest scale and shrinks back within a sixth of a second: from 1.35, halfway
  // gives 1.175.
  curScale_ = plopScale_ + (1 - plopScale_) * std::max(lerpScale_, 0.0f);
  Owner().SetLocalScale(currentScale_ * curScale_);
}

void QVDraggable::Ease() {
  lerpPos_ = isDragging_ ? 1 : std::min(lerpPos_ + Time::DeltaTime() * 7.5f, 1.0f);
  // Each frame moves on from where it is now, not from where it began, so it gathers speed and
  // lands exactly on the target at 1. A drag cancels the rest.
  if (!isDragging_) Owner().SetPosition(Lerp(Owner().Position(), lerpToPos_, lerpPos_));
}
void QVDraggable::EaseTo(const Vector3& place) {
  lerpToPos_ = place;
  lerpPos_ = 0;
}

// --- Down

Vector3 QVDraggable::Corner(int side) const {
  // Side -1 is the lowest corner of its box and 1 the highest, in its own space before turning.
  return Owner().TransformPoint(ColliderBounds.center + ColliderBounds.extents * static_cast<float>(side));
}

// Seen from above.
bool QVDraggable::IsOver(const QVDraggable& other, Vector3 point) const {
  point = other.Owner().InverseTransformPoint(point);
  // At the height of the box's own middle the y test always passes, so only the footprint decides.
  point.y = other.ColliderBounds.center.y;
  return other.ColliderBounds.Contains(point);
}

// Below 0: the other isn't below this one.
float QVDraggable::Gap(const QVDraggable& other) const {
  const Bounds& box = other.ColliderBounds;
  // Takes the point of the other's box nearest to this one's middle and asks whether it lies
  // within this one's footprint, so a small thing under the edge of a large one may count, too.
  const Vector3 middle = other.Owner().InverseTransformPoint(Owner().TransformPoint(ColliderBounds.center));
  const Vector3 nearest{Clamp(middle.x, box.Min().x, box.Max().x), Clamp(middle.y, box.Min().y, box.Max().y),
                        Clamp(middle.z, box.Min().z, box.Max().z)};
  if (!IsOver(*this, other.Owner().TransformPoint(nearest)) || other.Corner(-1).y >= Corner(-1).y) return -1;
  // With its bottom at 12 over a top at 5 the gap is 7. Over a top at 13 they overlap and it is 0,
  // so there is nothing to fall.
  return std::max(Corner(-1).y - other.Corner(1).y, 0.0f);
}

float QVDraggable::DropTest() const {
  constexpr float kFar = 50;
  if (DropToLowest) return Owner().Position().y;
  // The ground is at height 0, so the fall starts as the height of its bottom and each thing below
  // can shorten it. For a thing sunk into the ground it is negative, and ComeToRest then lifts it.
  float fall = Corner(-1).y;
  for (const Ref<QVDraggable>& other : QVEditor::activeEditor->GetDraggables()) {
    if (!other || other.Get() == this) continue;
    if (other->isLivingObject || other->Get<Agent>()) continue;  // who walks away carries nothing
    if ((other->Owner().Position() - Owner().Position()).SqrLength() > kFar * kFar) continue;
    if (const float gap = Gap(*other); gap >= 0) fall = std::min(fall, gap);
  }
  return fall;
}

void QVDraggable::DropDownToFloor() {
  if (isDragging_ || deleteShaking_ || !Get<Rigidbody3D>() || QVHoming::IsAnimating) return;
  const Vector3 place = Owner().Position();
  if (DropToLowest) return Owner().SetPosition({place.x, 0, place.z});
  // Close to the ground it is left as it is.
  if (Corner(-1).y <= 1) return;
  const float fall = DropTest();
  // It eases down nine tenths of the way: a fall of 7 moves it 6.3. ComeToRest closes the
  // remaining gap.
  if (fall >= 0.1f) EaseTo(place - Vector3(0, 0.9f * fall, 0));
}

void QVDraggable::ComeToRest() {
  if (isDragging_) DragEnd({});
  // Ending a drag over the shelf may have discarded it.
  if (Destroyed()) return;
  // A movement still under way is finished first, as the fall has to be measured from where it
  // ends.
  if (lerpPos_ < 1) Owner().SetPosition(lerpToPos_);
  lerpPos_ = 1;
  Owner().SetPosition(Owner().Position() - Vector3(0, DropTest(), 0));
}

void QVDraggable::TakeHome() {
  Ref<QVHoming> home = Get<QVHoming>();
  if (!home) return;
  // A shaking thing is off its place, so its home is the pose saved before the shaking.
  home->homePosition = deleteShaking_ ? savePos_ : Owner().Position() - Vector3(0, DropTest(), 0);
  home->homeRotation = deleteShaking_ ? saveRot_ : Owner().Rotation();
}

// --- What meets it

void QVDraggable::OnContactStay(const Contact3D& contact) {
  Ref<Rigidbody3D> body = Get<Rigidbody3D>();
  if (isDragging_ || !body) return;
  // This holds outside editing, too; moving apart doesn't.
  StayInWorld(*body);
  if (!QVEditor::isEditing || QVHoming::IsAnimating || !contact.otherBody) return;
  Ref<QVDraggable> other = contact.otherBody->Get<QVDraggable>();
  if (other && other.Get() != this && !other->isDragging_) MoveApart(*body, *other, *contact.otherBody);
}

void QVDraggable::StayInWorld(Rigidbody3D& body) {
  const Vector3 middle = body.WorldCenterOfMass(), half = RendererBounds_.extents;
  const Vector2 topLeft = QVEditor::WorldTopLeft, bottomRight = QVEditor::WorldBottomRight;
  Vector3 back;
  // Half of each side may stick out. With the edge at 100 and a half width of 4, a middle beyond
  // 98 is moved back by 4. The top has the larger z.
  if (middle.x + half.x / 2 > bottomRight.x)
    back.x = -half.x;
  else if (middle.x - half.x / 2 < topLeft.x)
    back.x = half.x;
  if (middle.z + half.z / 2 > topLeft.y)
    back.z = -half.z;
  else if (middle.z - half.z / 2 < bottomRight.y)
    back.z = half.z;
  if (back.SqrLength() > 0) Owner().SetPosition(Owner().Position() + back);
}

// The higher one makes room upwards, too.
void QVDraggable::MoveApart(Rigidbody3D& body, QVDraggable& other, Rigidbody3D& otherBody) {
  constexpr float kPush = 30;
  const Vector3 middle = body.WorldCenterOfMass(), otherMiddle = otherBody.WorldCenterOfMass();
  const double since = Time::Now() - collisionPrevTime_;
  // At most one push each quarter second. Within the first second another follows only if its
  // middle still lies over the other thing.
  if (since <= 0.25 || (since <= 1 && !IsOver(other, middle))) return;
  collisionPrevTime_ = Time::Now();
  // Without collisions they can slide through each other instead of jamming. OnContactEnd switches
  // them on again, and so does leaving edit mode.
  body.SetDetectCollisions(false);
  otherBody.SetDetectCollisions(false);
  const Vector3 way = (otherMiddle - middle).Normalized();
  // A change of velocity ignores their masses, and the strong drag from MakeLight soon stops them.
  body.AddForce(way * -kPush, ForceMode3D::kVelocityChange);
  otherBody.AddForce(way * kPush, ForceMode3D::kVelocityChange);
  QVDraggable& higher = middle.y > otherMiddle.y ? *this : other;
  // Their bodies are locked in height while editing, so the way up goes through EaseTo.
  higher.EaseTo(higher.Owner().Position() + Vector3(0, 1, 0));
}

void QVDraggable::OnContactEnd(const Contact3D& contact) {
  Ref<Rigidbody3D> body = Get<Rigidbody3D>();
  if (!QVEditor::isEditing || QVHoming::IsAnimating || isDragging_ || !body || !contact.otherBody) return;
  body->SetDetectCollisions(true);
  contact.otherBody->SetDetectCollisions(true);
}

// --- Its body while the world is built

void QVDraggable::OnEditorModeChanged(bool active) {
  if (!active) return GetRidOfTemporaryRigidbody();
  // A movement left over from an earlier edit must not pull it away.
  lerpPos_ = 1;
  if (Get<QVHoming>() && QVHoming::IsAnimating)
    acquireRigidbodyAfterHomingAnimation_ = true;
  else
    MakeSureWeHaveRigidbody();
}
void QVDraggable::HomingAnimationFinished() {
  if (QVEditor::isEditing && std::exchange(acquireRigidbodyAfterHomingAnimation_, false))
    MakeSureWeHaveRigidbody();
}

void QVDraggable::UseEditorBox(bool use) {
  if (!OptionalBC) return;
  for (const Ref<Collider3D>& collider : saveColliders_)
    if (collider) collider->SetEnabled(!use);
  OptionalBC->SetEnabled(use);
}

static void MakeLight(Rigidbody3D& body) {
  // The heavy drag makes it stop as soon as nothing pulls or pushes it.
  body.SetDrag(30);
  body.SetMass(10);
  body.SetAngularDrag(1000);
}

void QVDraggable::MakeSureWeHaveRigidbody() {
  constexpr int kStandsUpright = kFreezePositionY | kFreezeRotationX | kFreezeRotationZ;
  // A second call would save the editor's own constraints as the original ones.
  if (std::exchange(isInEditMode_, true)) return;
  currentScale_ = Owner().LocalScale();
  UseEditorBox(true);
  Ref<Rigidbody3D> body = Get<Rigidbody3D>();
  if (!body) return TakePartsTogether();
  saveConstraints_ = body->Constraints();
  // The homing has to read the body before its constraints and mass are overwritten, or it would
  // later give back the editor's values.
  if (Ref<QVHoming> homing = Get<QVHoming>()) homing->KeepBody(*body);
  body->SetConstraints(kStandsUpright);
  body->SetIsKinematic(false);
  MakeLight(*body);
  for (const Ref<Rigidbody3D>& part : GetAllBelow<Rigidbody3D>()) {  // they would stay behind
    if (part == body) continue;
    if (Ref<QVHoming> homing = part->Get<QVHoming>()) homing->KeepBody(*part);
    DestroyNow(part);
  }
}

// Where only its parts have bodies, one for all of it takes their place.
void QVDraggable::TakePartsTogether() {
  // Gathered before the new body is added, which would otherwise be destroyed with its parts.
  std::vector<Ref<Rigidbody3D>> parts = GetAllBelow<Rigidbody3D>();
  hasTemporaryRigidbody_ = true;
  Ref<Rigidbody3D> whole = Owner().Add<Rigidbody3D>();
  whole->SetConstraints(kFreezePositionY | kFreezeRotationX | kFreezeRotationZ);
  for (const Ref<Rigidbody3D>& part : parts) {
    if (Ref<QVHoming> homing = part->Get<QVHoming>()) {
      MakeLight(*whole);
      homing->KeepBody(*part);
      // This comes after KeepBody, so that call can't overwrite it.
      if (GetBelow<QVPhysicsDisabling>()) homing->isKinematic = false;
    }
    DestroyNow(part);
  }
}

void QVDraggable::GetRidOfTemporaryRigidbody() {
  Ref<Rigidbody3D> body = Get<Rigidbody3D>();
  // The flag is cleared only when there is a body to undo, and a second call skips the block.
  if (body && std::exchange(isInEditMode_, false)) {
    saveConstraints_ &= ~kFreezeRotationY;
    body->SetConstraints(saveConstraints_);
    // MoveApart may have switched collisions off without a contact end to switch them on.
    body->SetDetectCollisions(true);
    UseEditorBox(false);
    if (std::exchange(hasTemporaryRigidbody_, false)) {
      // The body for the whole goes before the parts get theirs, so the two never exist side by
      // side.
      DestroyNow(body);
      GiveBackParts();
    } else if (Ref<QVHoming> homing = Get<QVHoming>()) {
      homing->RestoreBody(*body);
      GiveBackParts();
    }
  }
  if (Ref<QVPhysicsDisabling> watch = GetBelow<QVPhysicsDisabling>()) watch->MaybeStartWatchingPosition();
}

void QVDraggable::GiveBackParts() {
  for (const Ref<QVHoming>& homing : homings_) {
    // The thing's own body was handled by the caller; here it is about the parts below it.
    if (!homing || &homing->Owner() == &Owner()) continue;
    homing->MyRB = homing->Owner().Add<Rigidbody3D>();
    homing->RestoreBody(*homing->MyRB);
    // The joint comes last, since it needs the body that was just made.
    homing->RestoreJoint();
  }
}

// --- Away with it

void QVDraggable::SetDeleteShake(bool shake) {
  if (Ref<Rigidbody3D> body = Get<Rigidbody3D>())
    ApplyShake(*body, shake);
  else
    StartRoutine(ShakeOnceItHasABody(shake));
}
Routine QVDraggable::ShakeOnceItHasABody(bool shake) {
  const double start = Time::Now();
  while (!Get<Rigidbody3D>()) {
    if (Time::Now() - start > 5) Log::Error("Got no rigidbody to shake!", this);
    co_await NextFrame();
  }
  ApplyShake(*Get<Rigidbody3D>(), shake);
}

void QVDraggable::ApplyShake(Rigidbody3D& body, bool shake) {
  // A repeated start would save a shaken pose as the real one.
  if (deleteShaking_ == shake) return;
  // Kinematic, it takes the poses that Shake sets without physics working against them.
  body.SetIsKinematic(shake);
  deleteShaking_ = shake;
  if (!shake) {
    Owner().SetPosition(savePos_);
    Owner().SetRotation(saveRot_);
    Owner().SetLocalScale(saveScale_);
    return;
  }
  // A pending movement is completed, so the saved place is the one it was heading for.
  if (lerpPos_ < 1) Owner().SetPosition(lerpToPos_);
  lerpPos_ = 1;
  UpdateRendererOffset();
  savePos_ = shakePos_ = prevShakePos_ = Owner().Position();
  saveRot_ = shakeRot_ = prevShakeRot_ = Owner().Rotation();
  saveScale_ = Owner().LocalScale();
  // The starting phase comes from its place, so things in different places tend to shake out of
  // step.
  lerpShake_ = RandomSource(static_cast<uint64_t>(std::abs(savePos_.x + savePos_.y + savePos_.z))).Value();
}

void QVDraggable::Shake() {
  if (lerpShake_ < 1) {
    // One swing lasts a twentieth of a second.
    lerpShake_ += Time::DeltaTime() * 20;
    const float share = SmoothStep(0, 1, std::min(lerpShake_, 1.0f));
    Owner().SetPosition(Lerp(prevShakePos_, shakePos_, share));
    Owner().SetRotation(Lerp(prevShakeRot_, shakeRot_, share));
  }
  if (lerpShake_ < 1) return;
  // Each target is drawn around the saved place, not the last one, so it doesn't wander off, and
  // its height stays the same.
  const Vector3 aside = Random::OnSphere() * (screenSizeMultiplier_ * sizeMod_ * 0.35f),
                angles = saveRot_.EulerAngles();
  const float turn = screenSizeMultiplier_ * static_cast<float>(Random::Range(-5, 5)) * sizeMod_;
  // The old target becomes the start of the next swing, which leaves no jump between them.
  prevShakePos_ = std::exchange(shakePos_, savePos_ + Vector3(aside.x, 0, aside.z));
  prevShakeRot_ = std::exchange(shakeRot_, Quaternion::Euler(angles.x, angles.y + turn, angles.z));
  // What ran over is kept: 1.3 goes on at 0.3.
  lerpShake_ -= 1;
}

void QVDraggable::DestroyClean(bool refreshlists, bool showExplosion) {
  if (MyShelfItem)
    MyShelfItem->RestoreItem(false);
  else
    Log::Info("MyShelfItem is null.");
  Ref<QVEditor> editor = QVEditor::activeEditor;
  // Without an editor the shelf gets its item back and nothing else happens.
  if (!editor) return;
  if (!editor->Forget(*this)) Log::Info("QVItemConfigHolder is null.");
  // The puff is made from this thing, so it comes before the thing is destroyed.
  if (showExplosion) editor->ShowPuff(*this);
  Destroy(&Owner());
  editor->PlayDeleteSound(showExplosion);
  if (refreshlists) editor->StartRoutine(editor->DeferredRefreshLists());
}

}  // namespace Drivlo
