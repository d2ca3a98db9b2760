/*
 * Turns taps, drags and the camera's view into places for the plant to go, and pulls and swipes
 * into jumps and flight. Each frame Tick lets at most one source set the target: a tapped spot
 * first, then a view that has moved away, then the middle of a shelf; the base class's Tick runs
 * after that. The jump and flight methods fill the state they are given from the same finger.
 * FollowTarget and FollowCamera share the timer reachedTargetTime_, and without a lab controller
 * the plant neither follows the view nor centres itself on a shelf.
 */
#include "modules/Greenvat/character/LabLocomotion.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/device/Screen.h"
#include "modules/Greenvat/character/CharacterPlant.h"
#include "modules/Greenvat/lab/LabController.h"
#include "modules/Greenvat/room/GroundDeformer.h"
#include "toolkit/values/Sums.h"

using namespace engine;

namespace Greenvat {

static constexpr float kLedgeWait = 0.3f, kFastSwipe = 4, kFullForce = 60;

void LabLocomotion::Setup() {
  TouchLocomotion::Setup();
  labController_ = dynamic_cast<LabController*>(SceneController::Instance());
}

// The spot is clamped to the walls, so a tap beyond them still leads to a place inside.
// FollowTarget ends the walk, and so does a new touch.
void LabLocomotion::WalkTo(const Vector3& target) {
  targetPos_ = target;
  followingTarget_ = true;
  plant->Room().ClampPositionToWalls(targetPos_, plant->Extents());
}

// --- Fingers on the floor

bool LabLocomotion::IsTouchFloorControl(const STTouch& touch) const {
  const CharacterMovement& movement = plant->Movement();
  float far = 0;
  const Ray ray = touch.ToRay();
  if (!labController_ || !movement.OverMainFloor() ||
      !Plane({0, 1, 0}, movement.floorInfo.point).Raycast(ray, far) || far > 100)
    return false;
  const Vector3 at = ray.At(far) - movement.floorInfo.bounds.center, half = movement.floorInfo.bounds.extents;
  return std::abs(at.x) < half.x && std::abs(at.z) < half.z + 1;
}

void LabLocomotion::HandToCamera(STTouch& touch) { labController_->HandToCamera(touch); }

// A small strip of the screen covers the floor's whole depth.
Ray LabLocomotion::PickingRay(const STTouch& touch) const {
  if (!labController_ || !plant->Movement().OverMainFloor()) return touch.ToRay();
  const Bounds& room = plant->Room().sceneBounds;
  const Camera& camera = labController_->GetCamera();
  const float near = camera.WorldToScreen({0, room.Min().y, room.Min().z}).y,
              far = camera.WorldToScreen({0, room.Min().y, room.Max().z}).y,
              height = static_cast<float>(camera.PixelHeight());
  // On a screen 1000 pixels high, a finger at 100 picks the room's near edge, at 300 the far edge
  // and at 200 the row halfway between.
  return camera.ScreenRay(
      {touch.Position.x, Toolkit::Remap(touch.Position.y, {0.1f * height, 0.3f * height}, {near, far})});
}

void LabLocomotion::OnTouchStart() {
  followingTarget_ = followingCam_ = false;
  if (labController_) labController_->FollowPlant();
}

void LabLocomotion::OnTouchEnd() {
  if (!labController_ || !panState->Touch || !panState->Touch->Tapped() || touchStartedOnCharacter_) return;
  WalkTo(labController_->ToyNear(panState->CurrentTransformedPosition));
}

// --- Each frame

void LabLocomotion::Tick() {
  if (followingTarget_) {
    FollowTarget();
  } else {
    if (shouldFollowCamera) FollowCamera();
    if (!followingCam_) StayOnShelf();
  }
  TouchLocomotion::Tick();
  const bool isLedByFloor = HasTouch() && !touchStartedOnCharacter_ && !waitingToDecideIfPanOrFloorControl_;
  if (isLedByFloor && plant->Movement().OverMainFloor() && GroundDeformer::Instance())
    GroundDeformer::Instance()->SetTarget(panState->CurrentTransformedPosition);
}

void LabLocomotion::FollowTarget() {
  const bool isThere = Distance(plant->Movement().position, targetPos_) < 1;
  // It has to stay within 1 for more than half a second in one go; leaving that range starts the
  // count again.
  reachedTargetTime_ = isThere ? reachedTargetTime_ + Time::DeltaTime() : 0;
  if (isThere) followingTarget_ = reachedTargetTime_ > 0.5f;
  SetTarget(targetPos_, {0, 0, 1}, false);
}

// It comes after a view that stays away, and strolls on the way. Where the view can't get to it, it isn't left.
void LabLocomotion::FollowCamera() {
  const CharacterMovement& movement = plant->Movement();
  if (!labController_ || !plant->IsMainPlant() || movement.IsInAirState()) return;
  const float view = labController_->GetCamera().Owner().Position().x,
              away = std::abs(movement.position.x - view), seconds = Time::DeltaTime();
  if (!followingCam_) {
    // With the view at 5 and its nearest place to the plant at 10, the gap of 5 counts as left;
    // more than half a second of that starts the walk.
    const bool isLeft = std::abs(labController_->ViewNearest(movement.position.x) - view) > 4 &&
                        !labController_->IsShowingSomething();
    reachedTargetTime_ = isLeft ? reachedTargetTime_ + seconds : 0;
    followingCam_ = reachedTargetTime_ > 0.5f;
    return;
  }
  // A triangle wave between -1 and 1: Now() at 0 gives -1, at 0.25 gives 0, at 0.5 gives 1, and at
  // 1 it starts over.
  const float sways = 1 - std::abs(Repeat(4 * movement.Now(), 4) - 2);
  const Bounds& floor = movement.floorInfo.bounds;
  const float wide = 0.75f * Clamp01((away - 1) / 5);
  SetTarget({view, movement.position.y,
             floor.center.z + floor.extents.z * (followCamRandomWidth_ + 0.3f * wide * sways)},
            {0, 0, 1}, false);
  reachedTargetTime_ = away < 1 ? reachedTargetTime_ + seconds : 0;
  if (away >= 1) return;
  followingCam_ = false;
  reachedTargetTime_ = 0;
  followCamRandomWidth_ = Random::Range(-0.2f, 0.2f);
}

void LabLocomotion::StayOnShelf() {
  CharacterMovement& movement = plant->Movement();
  if (!labController_ || movement.IsInAirState() || !movement.floorInfo.shelf) {
    reachedShelfTargetTime_ = 0;
    return;
  }
  if (movement.floorInfo.shelf->isFull && !HasTouch()) return movement.HopOff();
  // The time only grows while it stands, so a plant that can't reach the middle gives up after a
  // second of standing.
  if (movement.NormalizedSpeed() < 0.01f) reachedShelfTargetTime_ += Time::DeltaTime();
  const float middle = movement.floorInfo.bounds.center.z;
  if (reachedShelfTargetTime_ < 1 && std::abs(movement.position.z - middle) > 1)
    SetTarget({movement.position.x, movement.position.y, middle}, {0, 0, 1}, false);
}

// --- Jumps

LabLocomotion::Pull LabLocomotion::PullNow() const {
  // Without a finger, a time of 0 keeps JumpVector from taking this for a swipe.
  if (!panState) return {locomotionOrder_.position, locomotionOrder_.position, {}, 0};
  const STTouch& touch = *panState->Touch;
  const Vector3 finger = panState->CurrentTransformedPosition;
  // 40 pixels in 0.02 seconds at 200 dpi make 40 / 4 = 10 inches a second. The fallbacks to 1
  // avoid a division by zero.
  const float inch = (touch.DeltaTime > 0 ? touch.DeltaTime : 1) * std::max(1.0f, Screen::Dpi());
  return {finger + panState->StartOffset, finger - panState->StartOffset,
          Vector3(touch.DeltaPosition.x, touch.DeltaPosition.y, 0) / inch, touch.DeltaTime};
}

void LabLocomotion::UpdateShouldStartJump(JumpState& jumpState) {
  CharacterMovement& movement = plant->Movement();
  const bool isFlying = movement.state == CharacterMovement::State::Flying,
             isControlling = IsControllingPlant() && (panState || !followingTarget_);
  auto drop = [&] { jumpState.jumpUsed = jumpState.shouldStart = false; };
  if (!isFlying && !isControlling && movement.lockedByLedgeTimeZ < 5) return drop();
  const Pull pull = PullNow();
  const Vector3 way = (pull.aim - movement.position).Normalized();
  const bool isUpward = pull.aim.y - movement.position.y > 1.5f &&
                            way.x<way.y, isAtLedge = movement.lockedByLedgeTime> kLedgeWait ||
                        movement.lockedByLedgeTimeZ > kLedgeWait;
  const bool isQuickThrow = isFlying && !movement.flyingState.startedInMidAir &&
                            movement.Now() - movement.flyingState.startedTime <= 0.2f;
  if (!isFlying && !isAtLedge && !isUpward) return drop();
  if (movement.state == CharacterMovement::State::Jumping) return;
  if (isFlying || isAtLedge) jumpState.shouldStart = !jumpState.jumpUsed;

  bool isWeak = false;
  const Vector3 jump = JumpVector(pull, isAtLedge, isQuickThrow, isWeak), ahead = jump.Normalized();
  // A plant of full weight jumps with 0.7 of the force, but from a ledge weight doesn't count. A
  // swipe of 30 is a share of 0.5, the middle of both ranges.
  const float w = plant->NormalizedWeight(), force = isAtLedge ? 1 : 1 - 0.3f * w,
              share = jump.Length() / kFullForce;
  const Vector2 wide = movement.jumpMinMaxHorizontalForce, high = movement.jumpMinMaxVerticalForce;
  const float h = Lerp(wide.x, wide.y, share) * force, v = Lerp(high.x, high.y, share) * force;
  jumpState.jumpForce = {ahead.x * h, ahead.y * v, isAtLedge ? ahead.z * h : 0};
  jumpState.jumpStartVelocity = (jumpState.jumpForce + movement.velocity) * force;
  movement.lockedByLedgeTime = movement.lockedByLedgeTimeZ = 0;
  if (!isWeak) return;
  // A weak jump has only its start velocity. Weight above one half raises it: at 0.75, heavy is
  // 0.5, so x is multiplied by 1.25 and y by 2.
  jumpState.jumpForce = {};
  const float heavy = Clamp01((w - 0.5f) * 2);
  jumpState.jumpStartVelocity.x *= 1 + 0.5f * heavy;
  jumpState.jumpStartVelocity.y *= 1 + 2 * heavy;
}

// A fast swipe is used as it is, except at a ledge or in a quick throw. A ledge gives a direction
// of full length, and other pulls are weak or, in the air, give nothing.
Vector3 LabLocomotion::JumpVector(const Pull& pull, bool isAtLedge, bool isQuickThrow, bool& isWeak) const {
  const CharacterMovement& movement = plant->Movement();
  if (pull.time > 0 && pull.swipe.Length() >= kFastSwipe && !isAtLedge && !isQuickThrow) return pull.swipe;
  const Vector3 way = pull.grab - movement.position;
  if (isAtLedge) {
    const bool isAhead = movement.lockedByLedgeTimeZ > kLedgeWait;
    const float x = std::abs(way.x), z = std::abs(way.z);
    const float far = isAhead ? std::min(z, 1.0f) : std::min(x, 2.0f);
    // At a sideways ledge, a pull of 5 in x and 0.1 in z gives 2 and 0.5: the smaller part is
    // raised to a quarter of the main one.
    const float jx = isAhead ? std::max(0.25f * far, x) : far, jz = isAhead ? far : std::max(0.25f * far, z);
    return Vector3(Sign(way.x) * jx, std::max(way.y, 4.0f), Sign(way.z) * jz).Normalized() * kFullForce;
  }
  isWeak = isQuickThrow || !movement.IsInAirState();
  return isWeak ? Vector3(0.5f * way.x, way.y, way.z) : Vector3();
}

void LabLocomotion::UpdateShouldStartFlying(FlyingState& flyingState) {
  const CharacterMovement& movement = plant->Movement();
  using State = CharacterMovement::State;
  bool shouldFly = false;
  if (!panState) {
    // A tapped target is walked to, so flight without a finger waits until that walk is over.
    shouldFly = !followingTarget_ && IsControllingPlant() && ShouldFlyBasedOnOrder();
  } else if (movement.state == State::Flying ||
             (movement.state == State::Jumping && movement.jumpState.startedInMidAir)) {
    shouldFly = true;
  } else if (movement.OverMainFloor()) {
    const float height = static_cast<float>(SceneController::Instance()->GetCamera().PixelHeight());
    // On a screen 1000 pixels high the finger must be above 400 and pull to more than 0.2 over the
    // plant.
    const float above =
        panState->CurrentTransformedPosition.y + panState->StartOffset.y - movement.position.y;
    shouldFly = panState->Touch->Position.y > 0.4f * height && above > 0.2f;
  } else {
    // Off the main floor one quick upward move is enough.
    shouldFly = panState->Touch->DeltaPosition.y > 5;
  }
  UpdateFlyingState(flyingState, shouldFly);
}

}  // namespace Greenvat
