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
  return WhereRayMeets(touch.ToRay(), _interactionPlane) + defaultTouchOffset;
}

Vector3 ObjectDragger::Limited(Vector3 place) const {
  for (const Ref<IDraggableExtraControl>& limit : _draggableObjectsLimits)
    if (limit) place = limit->LimitDraggerPosition(place);
  return place;
}

// At first it keeps the distance to the finger that it had.
void ObjectDragger::Begin(STTouch& touch, const Vector3& middle, const Vector3& planePoint) {
  _touch = &touch;
  _isUsed = true;
  _disabledTouch = false;
  _interactionPlane = Plane({0, 0, 1}, planePoint);
  dragger_->SetActive(true);
  const Vector3 start = Limited(middle);
  dragger_->SetPosition(start);
  _touchOffset = start - TouchToPosition(touch);
  for (const Ref<IDraggable>& one : _draggableObjects) one->OnDragStart(start, *this);
}

bool ObjectDragger::DoUpdate() {
  _touchOffset = Lerp(_touchOffset, Vector3(), 10 * Time::DeltaTime());
  const Vector3 place =
      Limited(Lerp(GetPosition(), TouchToPosition(*_touch) + _touchOffset, 20 * Time::DeltaTime()));
  dragger_->SetPosition(place);
  Follow(place);
  for (const Ref<IDraggable>& one : _draggableObjects)
    if (one) one->OnDragUpdate(place, *this);
  return !_disabledTouch && !_touch->Ended();
}

void ObjectDragger::Finish() {
  for (const Ref<IDraggable>& one : _draggableObjects)
    if (one) one->OnDragEnd(GetPosition(), *this);
  _draggableObjects.clear();
  _draggableObjectsLimits.clear();
  dragger_->SetActive(false);
  _isUsed = false;
}

// --- Flat things

ObjectDragger2D::ObjectDragger2D() {
  dragger_ = SceneObject::Create("Dragger");
  dragger_->SetActive(false);
}

// The scripts are on the collider's object, or else on the body's.
void ObjectDragger2D::Start(SceneObject& object, STTouch& touch) {
  _targetCollider = object.Get<Collider2D>();
  _targetRigidbody = object.Get<Rigidbody2D>();
  if (!_targetRigidbody) _targetRigidbody = _targetCollider->AttachedBody();
  _draggableObjects = object.GetAll<IDraggable>();
  _draggableObjectsLimits = object.GetAll<IDraggableExtraControl>();
  if (_targetRigidbody) {
    SceneObject& body = _targetRigidbody->Owner();
    if (_draggableObjects.empty()) _draggableObjects = body.GetAll<IDraggable>();
    if (_draggableObjectsLimits.empty()) _draggableObjectsLimits = body.GetAll<IDraggableExtraControl>();
    _targetJoint = body.Get<TargetJoint2D>();
  }
  if (_targetJoint) _targetJoint->SetEnabled(true);
  const Vector3 middle = _targetCollider->GetBounds().center;
  Begin(touch, middle, middle);
}

void ObjectDragger2D::Follow(const Vector3& place) {
  if (_targetJoint) _targetJoint->SetTarget({place.x, place.y - 0.25f});
}

void ObjectDragger2D::End() {
  Finish();
  if (_targetRigidbody) _targetRigidbody->AddForce({0, kWakingForce});
  if (_targetJoint) _targetJoint->SetEnabled(false);
  _targetJoint = nullptr;
  _targetRigidbody = nullptr;
  _targetCollider = nullptr;
}

// --- Solid things

ObjectDragger3D::ObjectDragger3D() {
  dragger_ = SceneObject::Create("Dragger");
  dragger_->Add<Rigidbody3D>()->SetIsKinematic(true);
  _joint = dragger_->Add<SpringJoint3D>();
  _joint->SetSpring(100);
  _joint->SetDamper(0.8f);
  dragger_->SetActive(false);
}

void ObjectDragger3D::Start(SceneObject& object, STTouch& touch) {
  Ref<Collider3D> collider = object.Get<Collider3D>();
  if (Ref<IDraggable> script = object.Get<IDraggable>()) _draggableObjects = {script};
  if (Ref<IDraggableExtraControl> limit = object.Get<IDraggableExtraControl>())
    _draggableObjectsLimits = {limit};
  _targetRigidbody = collider->AttachedBody();
  _joint->SetConnectedBody(_targetRigidbody.Get());
  Begin(touch, collider->GetBounds().center, interactionPlanePosition);
}

void ObjectDragger3D::End() {
  Finish();
  if (_targetRigidbody) _targetRigidbody->AddForce({0, kWakingForce, 0});
  _targetRigidbody = nullptr;
  _joint->SetConnectedBody(nullptr);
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
  for (const auto& dragger : _objectDraggers) dragger->ForceTouchRelease();
}

ObjectDragger* TouchController::StartDraggingObject(SceneObject& colliderObject, STTouch& touch) {
  ObjectDragger& dragger = GetObjectDragger();
  dragger.Start(colliderObject, touch);
  return _mostRecentDraggedObject = &dragger;
}

ObjectDragger& TouchController::GetObjectDragger() {
  auto free = std::ranges::find_if(_objectDraggers, [](const auto& dragger) { return !dragger->IsUsed(); });
  ObjectDragger& dragger =
      free == _objectDraggers.end() ? *_objectDraggers.emplace_back(CreateObjectDragger()) : **free;
  dragger.defaultTouchOffset = defaultTouchOffset;
  dragger.interactionPlanePosition = interactionPlanePosition;
  return dragger;
}

void TouchController::FixedTick() {
  _isPlayerDraggingObject = false;
  for (size_t i = 0; i < _objectDraggers.size(); ++i) {
    ObjectDragger& dragger = *_objectDraggers[i];
    if (!dragger.IsUsed()) continue;
    if (dragger.DoUpdate())
      _isPlayerDraggingObject = true;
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
