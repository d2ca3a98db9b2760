#include "modules/Greenvat/character/TouchLocomotion.h"

#include "modules/Greenvat/character/CharacterPlant.h"

using namespace engine;

namespace Greenvat {

static constexpr float MIN_SQR_DIST_TO_TAKE_TOUCH = 0.0001f;

void TouchLocomotion::Setup() {
  if (!isProxied) TouchSystem::AddTouchReceiver(*this);
}

void TouchLocomotion::Destroy() {
  panState.Release();
  if (!isProxied) TouchSystem::RemoveTouchReceiver(*this);
}

void TouchLocomotion::SetTarget(const Vector3& target, const Vector3& targetMovementDirection,
                                bool overrideTouch) {
  _setTarget = true;
  _setTargetHasPriorityOverTouch = overrideTouch;
  _targetPosition = target;
  _targetMovementDirection = targetMovementDirection;
}

// --- Taking a finger

float TouchLocomotion::TouchDistanceToCharacter(const STTouch& touch) const {
  const Bounds bounds = plant->GetBounds();
  const Vector3 at = touch.ScreenPositionAtDepthOnPlane(bounds.center.z), min = bounds.Min(),
                max = bounds.Max();
  const Vector3 nearest(Clamp(at.x, min.x, max.x), Clamp(at.y, min.y, max.y), at.z);
  return (at - nearest).SqrLength();
}

bool TouchLocomotion::CanReceiveTouch() const {
  return !panState && !_waitingToDecideIfPanOrFloorControl && plant->Enabled();
}
bool TouchLocomotion::IsTouchHittingCharacter(const STTouch& touch) const {
  return TouchDistanceToCharacter(touch) < MIN_SQR_DIST_TO_TAKE_TOUCH;
}

bool TouchLocomotion::ShouldReceiveTouch(const STTouch& touch) {
  if (!CanReceiveTouch()) return false;
  _touchStartedOnCharacter = IsTouchHittingCharacter(touch);
  _waitingToDecideIfPanOrFloorControl = !_touchStartedOnCharacter && IsTouchFloorControl(touch);
  return _touchStartedOnCharacter || _waitingToDecideIfPanOrFloorControl;
}

void TouchLocomotion::ReceiveTouch(STTouch& touch) {
  panState.Take(touch, {this, &TouchLocomotion::TouchToPosition}, {this, &TouchLocomotion::TouchOffset});
}

// --- Where the finger is in the room

Vector3 TouchLocomotion::TouchOffset(const Vector3& position) {
  return plant->Movement().position - position;
}

Vector3 TouchLocomotion::TouchToPosition(const STTouch& touch) {
  const Ray ray = PickingRay(touch);
  if (!plant->Movement().IsInAirState()) return PositionOnGround(ray);
  const Vector3 wanted = Toolkit::WhereRayMeets(touch.ToRay(), Plane({0, 0, 1}, Vector3()));
  return plant->Room().SolveShelfCollision(panState ? panState->PreviousTransformedPosition : wanted, wanted,
                                           true);
}

Vector3 TouchLocomotion::PositionOnGround(const Ray& ray) const {
  const CharacterMovement& movement = plant->Movement();
  const FloorInfo& floor = movement.floorInfo;
  const Plane front({0, 0, 1}, Vector3());
  float distance = 0;
  if (!Plane(floor.normal, floor.point).Raycast(ray, distance)) return Toolkit::WhereRayMeets(ray, front);
  Vector3 at = ray.At(distance);
  if (!movement.OverMainFloor()) at.z = floor.bounds.center.z;
  return at.z > floor.bounds.Max().z ? Toolkit::WhereRayMeets(ray, front) : at;
}

// --- Each frame

void TouchLocomotion::Tick() {
  _setTargetControllsPlant = false;
  if (_setTarget && (_setTargetHasPriorityOverTouch || !panState)) {
    _locomotionOrder = {_targetPosition, _targetMovementDirection};
    _setTargetControllsPlant = true;
  } else if (panState && _waitingToDecideIfPanOrFloorControl) {
    Decide();
  } else if (panState) {
    FollowFinger();
  }
  _setTarget = _setTargetHasPriorityOverTouch = false;
}

// A tap sends it there, a slide moves the view, and a long press leads it.
void TouchLocomotion::Decide() {
  STTouch& touch = *panState->Touch;
  if (panState->IsEnded()) return EndTouch();
  if (touch.Slided()) {
    _waitingToDecideIfPanOrFloorControl = false;
    HandToCamera(touch);
    panState.Release();
  } else if (!touch.IsInTapTime()) {
    _waitingToDecideIfPanOrFloorControl = false;
    BeginTouch();
  }
}

void TouchLocomotion::FollowFinger() {
  _locomotionOrder = {panState->CurrentTransformedPosition, {0, 0, 1}};
  if (panState->IsPressed())
    BeginTouch();
  else if (panState->IsEnded())
    EndTouch();
  else
    plant->OnTouchUpdate(*panState);
}

void TouchLocomotion::BeginTouch() {
  plant->OnTouchStart();
  OnTouchStart();
}

void TouchLocomotion::EndTouch() {
  if (!_waitingToDecideIfPanOrFloorControl) plant->OnTouchEnd(&*panState);
  OnTouchEnd();
  _waitingToDecideIfPanOrFloorControl = false;
  panState.Release();
}

}  // namespace Greenvat
