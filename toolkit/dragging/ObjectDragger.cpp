#include "toolkit/dragging/ObjectDragger.h"

#include <array>

#include "engine/core/Time.h"
#include "engine/physics3d/Physics3D.h"
#include "toolkit/touch/RoradeVoriz.h"

using namespace engine;

namespace Toolkit {

static constexpr float kWakingForce = 0.0001f;

// --- What all draggers do

Vector3 ObjectDragger::TouchToPosition(const STTouch& touch) const {
  return WhereRayMeets(touch.ToRay(), interactionPlane_) + defaultTouchOffset;
}

Vector3 ObjectDragger::Limited(Vector3 place) const {
  for (const Ref<IDraggableExtraControl>& limit : draggableObjectsLimits_)
    if (limit) place = limit->LimitDraggerPosition(place);
  return place;
}

// At first it keeps the distance to the finger that it had.
void ObjectDragger::Begin(STTouch& touch, const Vector3& middle, const Vector3& planePoint) {
  touch_ = &touch;
  isUsed_ = true;
  disabledTouch_ = false;
  interactionPlane_ = Plane({0, 0, 1}, planePoint);
  dragger_->SetActive(true);
  const Vector3 start = Limited(middle);
  dragger_->SetPosition(start);
  touchOffset_ = start - TouchToPosition(touch);
  for (const Ref<IDraggable>& one : draggableObjects_) one->OnDragStart(start, *this);
}

bool ObjectDragger::DoUpdate() {
  touchOffset_ = Lerp(touchOffset_, Vector3(), 10 * Time::DeltaTime());
  const Vector3 place =
      Limited(Lerp(GetPosition(), TouchToPosition(*touch_) + touchOffset_, 20 * Time::DeltaTime()));
  dragger_->SetPosition(place);
  Follow(place);
  for (const Ref<IDraggable>& one : draggableObjects_)
    if (one) one->OnDragUpdate(place, *this);
  return !disabledTouch_ && !touch_->Ended();
}

void ObjectDragger::Finish() {
  for (const Ref<IDraggable>& one : draggableObjects_)
    if (one) one->OnDragEnd(GetPosition(), *this);
  draggableObjects_.clear();
  draggableObjectsLimits_.clear();
  dragger_->SetActive(false);
  isUsed_ = false;
}

// --- Flat things

ObjectDragger2D::ObjectDragger2D() {
  dragger_ = SceneObject::Create("Dragger");
  dragger_->SetActive(false);
}

// The scripts are on the collider's object, or else on the body's.
void ObjectDragger2D::Start(SceneObject& object, STTouch& touch) {
  targetCollider_ = object.Get<Collider2D>();
  targetRigidbody_ = object.Get<Rigidbody2D>();
  if (!targetRigidbody_) targetRigidbody_ = targetCollider_->AttachedBody();
  draggableObjects_ = object.GetAll<IDraggable>();
  draggableObjectsLimits_ = object.GetAll<IDraggableExtraControl>();
  if (targetRigidbody_) {
    SceneObject& body = targetRigidbody_->Owner();
    if (draggableObjects_.empty()) draggableObjects_ = body.GetAll<IDraggable>();
    if (draggableObjectsLimits_.empty()) draggableObjectsLimits_ = body.GetAll<IDraggableExtraControl>();
    targetJoint_ = body.Get<TargetJoint2D>();
  }
  if (targetJoint_) targetJoint_->SetEnabled(true);
  const Vector3 middle = targetCollider_->GetBounds().center;
  Begin(touch, middle, middle);
}

void ObjectDragger2D::Follow(const Vector3& place) {
  if (targetJoint_) targetJoint_->SetTarget({place.x, place.y - 0.25f});
}

void ObjectDragger2D::End() {
  Finish();
  if (targetRigidbody_) targetRigidbody_->AddForce({0, kWakingForce});
  if (targetJoint_) targetJoint_->SetEnabled(false);
  targetJoint_ = nullptr;
  targetRigidbody_ = nullptr;
  targetCollider_ = nullptr;
}

// --- Solid things

ObjectDragger3D::ObjectDragger3D() {
  dragger_ = SceneObject::Create("Dragger");
  dragger_->Add<Rigidbody3D>()->SetIsKinematic(true);
  joint_ = dragger_->Add<SpringJoint3D>();
  joint_->SetSpring(100);
  joint_->SetDamper(0.8f);
  dragger_->SetActive(false);
}

void ObjectDragger3D::Start(SceneObject& object, STTouch& touch) {
  Ref<Collider3D> collider = object.Get<Collider3D>();
  if (Ref<IDraggable> script = object.Get<IDraggable>()) draggableObjects_ = {script};
  if (Ref<IDraggableExtraControl> limit = object.Get<IDraggableExtraControl>())
    draggableObjectsLimits_ = {limit};
  targetRigidbody_ = collider->AttachedBody();
  const std::optional<Vector3> hangsBy =
      draggableObjects_.empty() ? std::nullopt : draggableObjects_.front()->HangsBy();
  joint_->SetAutoConfigureConnectedAnchor(!hangsBy);
  if (hangsBy) joint_->SetConnectedAnchor(*hangsBy);
  joint_->SetConnectedBody(targetRigidbody_.Get());
  Begin(touch, collider->GetBounds().center, interactionPlanePosition);
}

void ObjectDragger3D::End() {
  Finish();
  if (targetRigidbody_) targetRigidbody_->AddForce({0, kWakingForce, 0});
  targetRigidbody_ = nullptr;
  joint_->SetConnectedBody(nullptr);
}

// --- Who gives them work

void TouchController::Fields(FieldVisitor& f) {
  f("draggableLayerMask", draggableLayerMask), f("defaultTouchOffset", defaultTouchOffset);
  f("interactionPlanePosition", interactionPlanePosition), f("priority", priority);
}

void TouchController::Setup() {
  RoradeVoriz::Instance()->AddTouchDelegate({this, &TouchController::OnTouch}, priority);
}

void TouchController::OnTouch(const TouchList& touches) {
  for (STTouch* touch : touches) {
    lastTouchTime = Time::Now();
    SceneObject* object =
        touch->State == STTouchState::Press && !touch->Used ? GetTouchableCollider(*touch) : nullptr;
    if (!object) continue;
    touch->Used = true;
    StartDraggingObject(*object, *touch);
  }
  if (!RoradeVoriz::Instance()->IsReleasingTouches()) return;
  for (const auto& dragger : objectDraggers_) dragger->ForceTouchRelease();
}

ObjectDragger* TouchController::StartDraggingObject(SceneObject& colliderObject, STTouch& touch) {
  ObjectDragger& dragger = GetObjectDragger();
  dragger.Start(colliderObject, touch);
  return mostRecentDraggedObject_ = &dragger;
}

ObjectDragger& TouchController::GetObjectDragger() {
  auto free = std::ranges::find_if(objectDraggers_, [](const auto& dragger) { return !dragger->IsUsed(); });
  ObjectDragger& dragger =
      free == objectDraggers_.end() ? *objectDraggers_.emplace_back(CreateObjectDragger()) : **free;
  dragger.defaultTouchOffset = defaultTouchOffset;
  dragger.interactionPlanePosition = interactionPlanePosition;
  return dragger;
}

void TouchController::FixedTick() {
  isPlayerDraggingObject_ = false;
  for (size_t i = 0; i < objectDraggers_.size(); ++i) {
    ObjectDragger& dragger = *objectDraggers_[i];
    if (!dragger.IsUsed()) continue;
    if (dragger.DoUpdate())
      isPlayerDraggingObject_ = true;
    else
      dragger.End();
  }
}

static bool Accepts(const Collider2D& collider, const STTouch& touch) {
  Ref<IInterestedInTouch> asked = collider.Get<IInterestedInTouch>();
  if (!asked) asked = collider.AttachedBody()->Get<IInterestedInTouch>();
  return !asked || asked->IsInterestedInTouch(touch);
}

SceneObject* TouchController2D::GetTouchableCollider(const STTouch& touch) const {
  const Vector2 place = touch.ScreenPositionAtDepthOnPlane(0).XY();
  std::array<Ref<Collider2D>, 10> found;
  const int count = Physics2D::OverlapCircle(place, 1.5f, found, {.layers = draggableLayerMask});
  SceneObject* nearest = nullptr;
  float least = std::numeric_limits<float>::infinity();
  for (int i = 0; i < count; ++i) {
    const Collider2D& collider = *found[static_cast<size_t>(i)];
    const Bounds bounds = collider.GetBounds();
    const float distance = bounds.SqrDistance({place.x, place.y, bounds.center.z});
    if (distance < least && collider.AttachedBody() && Accepts(collider, touch)) {
      least = distance;
      nearest = &collider.Owner();
    }
  }
  return nearest;
}

SceneObject* TouchController3D::GetTouchableCollider(const STTouch& touch) const {
  const Ray ray = touch.ToRay();
  std::array<RaycastHit3D, 16> found;
  const int count = Physics3D::SphereCast(ray, 0.3f, 100, found, {.layers = draggableLayerMask});
  SceneObject* nearest = nullptr;
  float least = std::numeric_limits<float>::infinity();
  for (int i = 0; i < count; ++i) {
    const RaycastHit3D& hit = found[static_cast<size_t>(i)];
    const float distance = DistanceToRay(hit.point, ray);
    if (distance < least && hit.Body() && !hit.Body()->IsKinematic()) {
      least = distance;
      nearest = &hit.collider->Owner();
    }
  }
  return nearest;
}

}  // namespace Toolkit
