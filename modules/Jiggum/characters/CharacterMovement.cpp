// How a character gains speed, slows down and comes from place to place.
#include <algorithm>

#include "modules/Jiggum/characters/JCharacterController.h"

using namespace engine;

namespace Jiggum {

using enum CharacterState;
using Action = CharacterActionType;

static constexpr float VELOCITY_STEP_SIZE = 0.02f, MAX_POSITION_UPDATE = 0.12f, kGravity = 40,
                       kMostSpeed = 40, kConveyor = 1.2f;
static constexpr Vector2 kMiniJumpForce{42, 147};

void JCharacterController::UpdateVelocity() {
  // A long frame counts as 0.12 seconds at most, which is six steps, so a stall can't fling it
  // far. A frame of 0.05 runs as 0.02, 0.02 and 0.01.
  float remaining = std::min(deltaTime_, MAX_POSITION_UPDATE);
  while (remaining > 0) {
    // The speed of the fall is dropped before each step, so landing leaves just what the last step
    // adds.
    if (state_ == Normal && previousState_ == Falling) velocity_ = {};
    const float step = std::min(remaining, VELOCITY_STEP_SIZE);
    // The order matters: the action and the jump change speed first, then gravity, drag and the
    // speed limit act on the result.
    PerformPendingAction(step);
    if (state_ == Jumping) Jump(step);
    ApplyVelocityChanges(step);
    remaining -= step;
  }
  UpdateExternalVelocity();
}

void JCharacterController::UpdateExternalVelocity() {
  externalVelocity_ = {};
  // Both belts and platforms are left out during this pause.
  if (now_ < disableExternalForcesUntil_) return;
  // At the top of a wall an upward belt would push it past the edge, so it is ignored there. The
  // platform's velocity is added regardless of these tests.
  const bool against = isDancing_ && conveyorVector_.x != static_cast<float>(facing_),
             atTop = reachedWallTop_ && conveyorVector_.y > 0;
  if (state_ != SwingingUp && !atTop && !against)
    externalVelocity_ =
        Vector2(std::clamp(conveyorVector_.x, -1.0f, 1.0f), std::clamp(conveyorVector_.y, -1.0f, 1.0f)) *
        kConveyor;
  if (const Collider* platform = MovingPlatform()) externalVelocity_ += platform->Velocity;
}

void JCharacterController::PerformPendingAction(float step) {
  switch (pendingAction_.Type) {
    case Action::MoveLeft:
      return MoveHorizontalDirection(-1, step);
    case Action::MoveRight:
      return MoveHorizontalDirection(1, step);
    case Action::Jump:
      // The jump is only requested here, by its time; the push itself comes from Jump.
      lastJumpTime_ = now_;
      return;
    case Action::Swim:
      lastPerformedSwimTime_ = lastJumpTime_ = now_;
      // A stroke ends the sinking but keeps a rise that is under way.
      velocity_.y = std::max(velocity_.y, 0.0f);
      return;
    case Action::ClimbUp:
      return ClimbObject(step, 1);
    case Action::ClimbDown:
      if (!Has(Foot)) ClimbObject(step, -1);
      return;
    case Action::Drop:
      // The steps share out one unit of speed: in a frame of 0.05 they give 0.4, 0.4 and 0.2. So
      // letting go is equally strong at ordinary frame rates.
      if (state_ == ClimbingCeiling) velocity_.y -= step / deltaTime_;
      if (state_ == ClimbingWall) velocity_.x -= static_cast<float>(facing_) * step / deltaTime_;
      return;
    case Action::None:
      return;
  }
}

void JCharacterController::MoveHorizontalDirection(int direction, float step) {
  const float way = static_cast<float>(direction), ahead = static_cast<float>(facing_),
              gain = way * step * MovementAcceleration();
  // One that is stuck can still turn, but gains no speed.
  if (isStuck_) return Face(direction);
  switch (state_) {
    case Normal:
    case Crouching:
    case ClimbingCeiling:
      velocity_.x += gain;
      return Face(direction);
    case Jumping:
    case Falling:
    case Flying:
      // There is no steering while a jump winds up, while it has footing or shortly after a
      // sideways bounce.
      if ((state_ == Jumping && jumpStarted_) || Has(Foot) || now_ < disableAirControlUntil_) return;
      // In the air it speeds up only the way it already flies. Otherwise its sideways speed is set
      // to 1 outright, so it turns at once.
      if (velocity_.x * ahead > 0 && direction == facing_)
        velocity_.x += gain;
      else
        velocity_.x = way;
      jumpsStraightUp_ = false;
      return Face(direction);
    case ClimbingWall:
      // On a wall the same keys climb: towards it is up, away is down. With footing, away walks
      // off it instead. Facing and direction are multiplied, so left goes up on a wall to the
      // left.
      if (Has(Foot) && direction != facing_)
        velocity_.x += gain;
      else if (IsMovingForward() && reachedWallTop_)
        velocity_ = {};
      else
        velocity_.y += blueprint_.DefaultClimbingWallSpeed * ahead * way * step;
      isClimbingDown_ = !IsMovingForward() && conveyorVector_.y < 1;
      return;
    case ClimbingObject:
      JumpOffObject();
      facing_ = direction;
      return;
    default:
      return;
  }
}

float JCharacterController::MovementAcceleration() const {
  switch (state_) {
    case Normal:
      // The landing of a leaping walk has speeds of its own, apart from the usual ones.
      if (isSkipWalkLanded_)
        return isDancing_ ? blueprint_.SkipLandDanceSpeed : blueprint_.SkipLandMovementSpeed;
      return isDancing_ ? blueprint_.DefaultDanceSpeed : blueprint_.DefaultMovementSpeed;
    case Jumping:
    case Falling:
    case Flying:
      // In the air only a tenth of the walking push is left, and none with footing.
      return Has(Foot) ? 0 : blueprint_.DefaultMovementSpeed * 0.1f;
    case Crouching:
      return blueprint_.DefaultCrouchingSpeed;
    case ClimbingWall:
      return blueprint_.DefaultClimbingWallSpeed;
    case ClimbingCeiling:
      return blueprint_.DefaultClimbingRoofSpeed;
    default:
      return 0;
  }
}

void JCharacterController::JumpOffObject() {
  // This may run in several steps of one frame; the exchange lets only the first send the event.
  if (std::exchange(lastJumpTime_, now_) != now_) OnEvent(*this, CharacterEvent::ClimbJump);
  velocity_.y = std::max(velocity_.y, 0.0f);
}

// At the top of a ladder it jumps off, if there is room.
void JCharacterController::ClimbObject(float step, int direction) {
  isClimbingDown_ = direction < 0;
  if ((direction > 0 && !IsClimbableAbove()) || IsTouchingClimbingCharacter()) {
    // It jumps off only on the way up, with a whole body's height free overhead. Otherwise it
    // stays where it is.
    if (direction < 0 || state_ == Jumping || !HasRoomAt({0, kFullBounds.height})) return;
    JumpOffObject();
    climbToJumpUp_ = true;
    velocity_.x = 0;
    return;
  }
  if (state_ != ClimbingObject) return;
  // Each step pulls it back to the middle of the ladder, so it can't drift off sideways.
  data_.Position.x = xCenterClimbableObject_;
  data_.HorizontalDirection = 0;
  velocity_.y += blueprint_.DefaultClimbingObjectSpeed * static_cast<float>(direction) * step;
}

// The push that a jump gives, after it has wound up.
void JCharacterController::Jump(float step) {
  // The remaining time counts down the push, not the flight.
  if (now_ - jumpStartedTime_ < blueprint_.JumpDelay || jumpRemaining_ <= 0) return;
  if (!jumpingUp_) {
    jumpingUpStarted_ = now_;
    jumpingUp_ = true;
  }
  // A hop over a step goes before the weaker or stronger jumps of water and air.
  Vector2 force = isMiniJump_  ? kMiniJumpForce
                  : isInWater_ ? blueprint_.JumpForceInWater
                               : blueprint_.JumpForce;
  force.x *= jumpsStraightUp_ ? 0 : static_cast<float>(facing_);
  // The last step gets only what is left, so the total doesn't depend on the frame rate: 0.05
  // seconds of a mini jump add 7.35 upwards.
  velocity_ += force * std::min(jumpRemaining_, step);
  // Clearing the start flag lets gravity act again, and clearing Foot gives it air drag in this
  // very step.
  usesCrouchingCollider_ = jumpStarted_ = false;
  collisionState_ &= ~Foot;
  jumpRemaining_ -= step;
}

// Never past standing still.
static float Slowed(float speed, float before, float drag) {
  // The drag is taken from the speed before gravity: 0.1 now and 1 before, at a drag of 0.2, would
  // give -0.1 and so becomes 0.
  float slowed = speed - before * drag;
  return (speed > 0 && slowed < 0) || (slowed > 0 && speed <= 0) ? 0 : slowed;
}

void JCharacterController::ApplyVelocityChanges(float step) {
  const bool hangs = IsClimbing() || jumpStarted_, slows = Has(Foot) || IsClimbing();
  // In a step of 0.02 the ground takes a fifth of the speed and the air 0.004 of it. Water makes
  // that 0.4 with footing and 0.024 when swimming freely.
  const float water = !isInWater_ ? 1 : Has(Foot) || hangs ? 2 : 6, drag = water * (slows ? 10 : 0.2f) * step;
  const Vector2 before = velocity_;
  // Climbing and winding up for a jump suspend gravity, or it would slide down or be pulled off.
  velocity_.y -= hangs ? 0 : kGravity * step * gravityMultiplier_;
  if (before.Length() > 0.0001f)
    velocity_ = {Slowed(velocity_.x, before.x, drag), Slowed(velocity_.y, before.y, drag)};
  const float most = kMostSpeed * gravityMultiplier_, speed = velocity_.Length();
  // Both parts shrink alike, so the direction is kept.
  if (speed > most) velocity_ = velocity_ * (most / speed);
}

// First what carries it, then its own way, of which it hears what it met.
void JCharacterController::Move() {
  if (!isActive_ || isHidden_) return;
  const float seconds = std::min(deltaTime_, MAX_POSITION_UPDATE);
  ignored_.clear();
  for (const TimedColliderIgnore& ignore : timedColliderIgnores_) ignored_.push_back(ignore.thing);
  CollisionBody body{Box(), data_.Position, ignored_};
  // Being carried is solved first and gives the old position that the collision tests start from.
  const Vector2 old = body.Position = realm_.collisions.Solve(body, externalVelocity_ * seconds);
  data_.Position = body.Position = realm_.collisions.Solve(body, velocity_ * seconds);
  // This is read before the loop, as OnCollide can change it. On a platform only its own speed
  // counts, so the platform's motion isn't taken for running into something.
  const bool isCarried = data_.IsOnMovingPlatform;
  steppedOnGrass_ = false;
  for (const Vector2 axis : {Vector2(1, 0), Vector2(0, 1)}) {
    // The speed is worked out anew for the second axis, since a contact at the side may have
    // changed it, for instance by a bounce.
    const float speed = Dot(axis, isCarried ? velocity_ : velocity_ + externalVelocity_);
    if (std::abs(speed) < 0.0001f) continue;
    const Vector2 direction = speed < 0 ? -axis : axis;
    for (const Collider& other : realm_.collisions.CollisionsInDirection(body, direction, old))
      OnCollide(other, direction);
  }
}

}  // namespace Jiggum
