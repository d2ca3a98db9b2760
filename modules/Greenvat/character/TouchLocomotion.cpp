/*
 * Turns a finger, or a target set from outside, into the order that the plant walks by. The touch
 * system asks ShouldReceiveTouch() and hands the finger over in ReceiveTouch(); from then on
 * panState holds it, and Tick() reads it each frame. A finger that begins on the floor instead of
 * the plant stays undecided until Decide() sees a tap, a slide or a long press.
 */
#include "modules/Greenvat/character/TouchLocomotion.h"

#include "modules/Greenvat/character/CharacterPlant.h"

using namespace engine;

namespace Greenvat {

// Squared, so it means a distance of 0.01: in effect the finger has to be on the bounds.
static constexpr float MIN_SQR_DIST_TO_TAKE_TOUCH = 0.0001f;

void TouchLocomotion::Setup() {
  // isProxied has to be set before this and stay the same until Destroy(), so that adding and
  // removing match.
  if (!isProxied) TouchSystem::AddTouchReceiver(*this);
}

void TouchLocomotion::Destroy() {
  panState.Release();
  if (!isProxied) TouchSystem::RemoveTouchReceiver(*this);
}

void TouchLocomotion::SetTarget(const Vector3& target, const Vector3& targetMovementDirection,
                                bool overrideTouch) {
  setTarget_ = true;
  setTargetHasPriorityOverTouch_ = overrideTouch;
  targetPosition_ = target;
  targetMovementDirection_ = targetMovementDirection;
}

// --- Taking a finger

float TouchLocomotion::TouchDistanceToCharacter(const STTouch& touch) const {
  const Bounds bounds = plant->GetBounds();
  // Measured at the depth of the plant's centre, so that only the distance across and up counts.
  const Vector3 at = touch.ScreenPositionAtDepthOnPlane(bounds.center.z), min = bounds.Min(),
                max = bounds.Max();
  const Vector3 nearest(Clamp(at.x, min.x, max.x), Clamp(at.y, min.y, max.y), at.z);
  return (at - nearest).SqrLength();
}

bool TouchLocomotion::CanReceiveTouch() const {
  return !panState && !waitingToDecideIfPanOrFloorControl_ && plant->Enabled();
}
bool TouchLocomotion::IsTouchHittingCharacter(const STTouch& touch) const {
  return TouchDistanceToCharacter(touch) < MIN_SQR_DIST_TO_TAKE_TOUCH;
}

bool TouchLocomotion::ShouldReceiveTouch(const STTouch& touch) {
  if (!CanReceiveTouch()) return false;
  touchStartedOnCharacter_ = IsTouchHittingCharacter(touch);
  // This flag is set before the finger is held, and CanReceiveTouch() refuses others from here on.
  // A yes must therefore be followed by ReceiveTouch(), since the flag is cleared only while a
  // finger is held.
  waitingToDecideIfPanOrFloorControl_ = !touchStartedOnCharacter_ && IsTouchFloorControl(touch);
  return touchStartedOnCharacter_ || waitingToDecideIfPanOrFloorControl_;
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
  // Goes from the last position to the wanted one, so that shelves between them count. Without a
  // held finger there is no last position, and the wanted one serves as both.
  return plant->Room().SolveShelfCollision(panState ? panState->PreviousTransformedPosition : wanted, wanted,
                                           true);
}

Vector3 TouchLocomotion::PositionOnGround(const Ray& ray) const {
  const CharacterMovement& movement = plant->Movement();
  const FloorInfo& floor = movement.floorInfo;
  const Plane front({0, 0, 1}, Vector3());
  float distance = 0;
  // A ray that misses the plane of the floor still needs a place, so the plane at z = 0 is taken.
  if (!Plane(floor.normal, floor.point).Raycast(ray, distance)) return Toolkit::WhereRayMeets(ray, front);
  Vector3 at = ray.At(distance);
  // On a shelf the finger moves it sideways but not in depth.
  if (!movement.OverMainFloor()) at.z = floor.bounds.center.z;
  return at.z > floor.bounds.Max().z ? Toolkit::WhereRayMeets(ray, front) : at;
}

// --- Each frame

void TouchLocomotion::Tick() {
  setTargetControllsPlant_ = false;
  if (setTarget_ && (setTargetHasPriorityOverTouch_ || !panState)) {
    locomotionOrder_ = {targetPosition_, targetMovementDirection_};
    setTargetControllsPlant_ = true;
  } else if (panState && waitingToDecideIfPanOrFloorControl_) {
    Decide();
  } else if (panState) {
    FollowFinger();
  }
  // A target lasts for one tick, so whoever leads the plant has to call SetTarget() again each
  // frame.
  setTarget_ = setTargetHasPriorityOverTouch_ = false;
}

// A tap sends it there, a slide moves the view, and a long press leads it.
void TouchLocomotion::Decide() {
  STTouch& touch = *panState->Touch;
  // A tap ends while still undecided, so EndTouch() leaves out the plant's OnTouchEnd(), which
  // would have had no start before it.
  if (panState->IsEnded()) return EndTouch();
  if (touch.Slided()) {
    waitingToDecideIfPanOrFloorControl_ = false;
    // Handed on before the release, while panState still holds this touch.
    HandToCamera(touch);
    panState.Release();
  } else if (!touch.IsInTapTime()) {
    waitingToDecideIfPanOrFloorControl_ = false;
    BeginTouch();
  }
}

void TouchLocomotion::FollowFinger() {
  // Set before the calls below, so that they already find the new order.
  locomotionOrder_ = {panState->CurrentTransformedPosition, {0, 0, 1}};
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
  if (!waitingToDecideIfPanOrFloorControl_) plant->OnTouchEnd(&*panState);
  OnTouchEnd();
  // Cleared after OnTouchEnd(), where an override can still tell a tap from a led walk.
  waitingToDecideIfPanOrFloorControl_ = false;
  panState.Release();
}

}  // namespace Greenvat
