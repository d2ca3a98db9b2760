/*
 * Moves a plant by a small state machine that Tick runs each frame. The locomotion controller
 * gives the order, CheckForStateChange picks the state, and that state's update sets the velocity.
 * Unless the controller ignores collisions, UpdateCollisions then cuts the velocity down to a move
 * the room allows, before it is added to the position. The stages share the velocity and
 * floorInfo, so their order counts. Jumps and flights are asked for by a shouldStart flag, which a
 * later check takes up.
 */
#include "modules/Greenvat/character/CharacterMovement.h"

#include <algorithm>
#include <utility>

#include "engine/core/Time.h"
#include "modules/Greenvat/character/CharacterPlant.h"
#include "toolkit/motion/SoftClamp.h"

using namespace engine;

namespace Greenvat {

static constexpr float kHurtSpeed = 12;

static Vector3 Shortened(const Vector3& way, float most) {
  const float length = way.Length();
  return length > most ? way * (most / length) : way;
}

float CharacterMovement::NormalizedWeight() const { return plant_.NormalizedWeight(); }

// --- What others ask of it

void CharacterMovement::SetLocomotion(std::unique_ptr<CharacterLocomotionController> next) {
  // The controller that TakeOver returns is dropped here and so deleted at once. One that is
  // replaced from within its own Tick has to go through TakeOver, with the result kept until that
  // Tick is done.
  TakeOver(std::move(next));
}

std::unique_ptr<CharacterLocomotionController> CharacterMovement::TakeOver(
    std::unique_ptr<CharacterLocomotionController> next) {
  locomotion_->Destroy();
  std::swap(locomotion_, next);
  locomotion_->LocomotionSetup(plant_);
  return next;
}

void CharacterMovement::Place(const Vector3& place) {
  position = place;
  velocity = smoothVelocity = {};
  UpdateFloorData(place);
}

void CharacterMovement::ForceJumpState(bool playSound) {
  // The state is set directly, without TransitionToState, so EnterJump doesn't run: the velocity
  // stays as it is and OnJumpStart isn't called.
  state = State::Jumping;
  jumpState.isJumping = jumpState.jumpUsed = jumpState.isWeightedJump = true;
  jumpState.isFalling = jumpState.startedInMidAir = false;
  jumpState.startedTime = jumpState.fallTime = now_;
  jumpState.jumpForce = {};
  jumpState.hasPlayedSound = !playSound;
}

void CharacterMovement::CollisionPush(const Vector3& relativeVelocity) {
  if (followingTarget_) return;
  const Vector3 push = Shortened(Vector3(relativeVelocity.x, 0, relativeVelocity.z) / 10, 15);
  collisionImpactStartForce_ = push;
  applyingCollisionImpact_ = true;
  collisionStartTime_ = now_;
  // FindWalkingTarget divides the time by this, so a harder push plays the curve more slowly. It
  // runs from 0.5 to 1.5: a relative speed of 75 gives a push of 7.5 and a divisor of 1.
  collisionAnimationSpeed_ = std::min(push.Length() / 15, 1.0f) + 0.5f;
}

void CharacterMovement::Release(const Vector3& way) {
  if (way.SqrLength() < 1e-6f) {
    releaseForce_ = {};
    pendingFootsteps_ = 0;
    return;
  }
  releaseForce_ = releaseForce_ * 0.5f + Vector3(way.x, 0, way.z);
  // One to twelve steps: a way of 6 at a maxSpeed of 5 gives 4 * 3 = 12. OnFootstep counts them
  // down, and FindWalkingTarget drops the force when the count is below zero.
  const float steps =
      (1 + 3 * std::min(Vector3(way.x, 0, way.z).Length() / 6, 1.0f)) * (1 + 2 * Clamp01(maxSpeed / 5));
  pendingFootsteps_ = RoundToInt(steps);
}

void CharacterMovement::HopOff() {
  lockedByLedgeTimeZ = 10;
  jumpState.shouldStart = true;
  jumpState.jumpForce = {};
  jumpState.jumpStartVelocity =
      plant_.Room().IsBottomShelf(floorInfo.shelf)
          ? Vector3(0, floorInfo.shelf->isFull ? 10.0f : 20.0f, 4 * (floorInfo.bounds.Min().z - position.z))
          : Vector3(0, 10, -2);
  // UpdateFloorData passes over this shelf while the plant falls, or it could land again on the
  // one it leaves. TransitionToState clears it when the jump ends.
  jumpState.ignoreFloor = floorInfo.shelf;
}

// --- Each frame

void CharacterMovement::Tick() {
  seconds_ = Time::DeltaTime();
  now_ += seconds_;
  // The collision and flying steps divide by seconds_, so a frame without time ends here.
  if (seconds_ <= 0) return;
  const CharacterLocomotionController* leader = locomotion_.get();
  locomotion_->Tick();
  if (locomotion_.get() != leader) return;  // it has handed the plant over
  followingTarget_ = locomotion_->IsControllingPlant();
  CheckForStateChange();
  switch (state) {
    case State::None:
      break;
    case State::Idle:
      UpdateIdle();
      break;
    case State::Walking:
      UpdateWalking();
      break;
    case State::Jumping:
      UpdateJump();
      break;
    case State::Flying:
      UpdateFlying();
      break;
  }
  if (locomotion_->IgnoreCollisions())
    UpdateFloorData(position);
  else
    UpdateCollisions();
  // One NaN or infinity would get into the position and stay there. The sum shows it whichever
  // component has it, as infinity minus infinity is NaN too.
  if (!std::isfinite(velocity.x + velocity.y + velocity.z)) velocity = {};
  speed = velocity.Length();
  // prevVelocity_ changes only at a turn, so this compares with the heading at the last turn and
  // not with the last frame. A slow curve counts too, once it has come round by about a right
  // angle.
  if (speed > 0.2f && Dot(prevVelocity_, velocity) < 0.1f) {
    prevVelocity_ = velocity;
    plant_.OnHeadingChange();
  }
  smoothVelocity = Lerp(smoothVelocity, velocity, Clamp01((1 + 29 * Clamp01(maxSpeed / 5)) * seconds_));
  smoothSpeed = smoothVelocity.Length();
  UpdateRotation();
  // Who has no legs gets on by its humps.
  CharacterLegs& legs = plant_.Figure().Legs();
  const Vector3 step = legs.TakeStep();
  const bool humps = legs.WantsToUpdatePosition() && !IsInAirState() && !locomotion_->IgnoreCollisions();
  position += humps ? Vector3(step.x, velocity.y * seconds_, velocity.z * seconds_) : velocity * seconds_;
  if (humps) plant_.Room().ClampPositionToWalls(position, plant_.Extents());
}

// --- States

bool CharacterMovement::ShouldStartFollowing() const {
  return followingTarget_ && Distance(locomotion_->GetOrder().position, position) > 0.2f;
}

void CharacterMovement::CheckForStateChange() {
  const bool isOnFeet = state == State::Idle || state == State::Walking;
  if (state == State::Idle && ShouldStartFollowing()) {
    reachedTarget_ = false;
    return TransitionToState(State::Walking);
  }
  if (isOnFeet && jumpState.shouldStart) return TransitionToState(State::Jumping);
  if (isOnFeet && flyingState.shouldStart) return TransitionToState(State::Flying);
  if (state == State::Walking) {
    if (!reachedTarget_) {
      // Rest means a speed below about 0.045 with no order more than 0.2 away. The change to Idle
      // follows one frame later, if no jump or flight starts first.
      reachedTarget_ = velocity.SqrLength() < 0.002f && !ShouldStartFollowing();
      return;
    }
    // The order is moved to where the plant stands, so that the distance left over can't set it
    // walking again.
    locomotion_->SetOrderPosition(position);
    velocity = {};
    return TransitionToState(State::Idle);
  }
  if (state == State::Jumping) {
    if (flyingState.shouldStart && followingTarget_) return TransitionToState(State::Flying);
    CheckLanding();
    return;
  }
  if (state != State::Flying) return;
  // In flight UpdateFloorData looks only for the main floor, so a flight doesn't end on a shelf.
  // The half second keeps a plant that was just lifted off the floor from landing at once.
  const bool isDown = now_ - flyingState.startedTime >= 0.5f && !flyingState.simmulatingSwimming &&
                      floorInfo.IsMainFloor() && std::abs(position.y - floorInfo.point.y) < 0.001f;
  if (isDown) {
    const float force = std::min(velocity.y * plant_.weight, -plant_.weight);
    plant_.Push({velocity.x * plant_.weight, force, velocity.z * plant_.weight});
    TransitionToState(State::Walking);
    return plant_.StateSounds().Landed(-force, false);
  }
  if (followingTarget_) return;
  // Read before the change of state, as EnterJump replaces the velocity with jumpStartVelocity. 50
  // is a squared speed, so the limit is about 7.
  const bool isFast = velocity.SqrLength() > 50;
  TransitionToState(State::Jumping);
  if (isFast) plant_.StateSounds().Thrown();
}

bool CharacterMovement::CheckLanding() {
  if (jumpState.isFalling && velocity.y <= 0.1f)
    jumpState.isJumping = std::abs(position.y - floorInfo.point.y) >= 1e-4f;
  if (jumpState.isJumping) return false;
  plant_.OnJumpEnd();
  const float fall = std::abs(velocity.y);
  TransitionToState(State::Walking);
  plant_.StateSounds().Landed(fall * plant_.weight, fall > kHurtSpeed);
  if (fall > kHurtSpeed) plant_.Events().Receive("EyeReactWoozy");
  velocity = velocity * ((0.5f + 0.5f * Clamp01(legLengthModifier)) * (1 - 0.8f * Clamp01(weightModifier)));
  return true;
}

// EnterJump and EnterFlight run while state still holds the old one, because they read from it
// where the plant comes from. That is why the new state is set last.
void CharacterMovement::TransitionToState(State next) {
  plant_.Animator().SetMaskType(next == State::Idle ? CharacterMaskType::None : CharacterMaskType::BodyOnly);
  if (next == State::Idle) idleStartTime_ = now_;
  if (next == State::Jumping) EnterJump();
  if (next == State::Flying) EnterFlight();
  if (state == State::Flying) {
    // For a throw EnterJump has just set isJumping, so the flags are cleared only for the other
    // states.
    if (next != State::Jumping) jumpState.isFalling = jumpState.isJumping = false;
    plant_.OnFlyEnd();
  }
  if (state == State::Jumping) {
    jumpState.isFalling = false;
    jumpState.ignoreFloor = nullptr;
    if (next == State::Walking) plant_.Shake({});
  }
  if (state == State::Idle) plant_.StopIdling();
  reachedTarget_ = false;
  state = next;
}

void CharacterMovement::EnterJump() {
  jumpState.startedTime = jumpState.fallTime = now_;
  jumpState.hasPlayedSound = jumpState.isFalling = false;
  jumpState.isJumping = jumpState.jumpUsed = jumpState.isWeightedJump = true;
  jumpState.shouldStart = false;
  jumpState.startedInMidAir = state == State::Flying;
  // ThrowBoost changes jumpStartVelocity, so it has to run before that is copied to the velocity
  // below.
  if (jumpState.startedInMidAir && !flyingState.startedInMidAir && now_ - flyingState.startedTime < 0.5f)
    ThrowBoost();
  plant_.StateSounds().Jumped();
  velocity = jumpState.jumpStartVelocity;
  plant_.OnJumpStart();
}

// Who is flung right after it was lifted gets onto the shelf above.
void CharacterMovement::ThrowBoost() {
  Vector3& start = jumpState.jumpStartVelocity;
  const float w = NormalizedWeight();
  start = start * (1.3f - 0.9f * w);
  ignoreGravityTimer_ = 0.1f;
  if (start.y <= 0.1f) return;
  const Bounds& room = plant_.Room().sceneBounds;
  const FloorInfo above = plant_.Room().GetFloorInfoAbovePosition(
      {position.x, position.y - 0.5f, room.center.z + 0.8f * room.extents.z});
  if (!above.shelf || above.shelf->isFull) return;
  // A shelf 2 units away asks for 2 / 5 * 25 = 10 upwards; from 5 units on it stays at 25.
  const float needed = std::min(std::abs(position.y - above.bounds.Max().y) / 5, 1.0f) * 25;
  start.z = std::max(start.z, 10.0f);
  start.y = std::max(start.y, needed);
  start = start * Lerp(1, 1.2f, Clamp01((w - 0.75f) * 4));
  // UpdateJump now counts the weight as 0, so gravity pulls heavy and light plants alike on the
  // way up.
  jumpState.isWeightedJump = false;
}

void CharacterMovement::EnterFlight() {
  flyingState.startedTime = now_;
  flyingState.flyingUsed = true;
  flyingState.shouldStart = false;
  flyingState.startedInMidAir = jumpState.isJumping;
  flyingState.startedInMainFloor = OverMainFloor();
  plant_.StateSounds().PickedUp();
  plant_.OnFlyStart();
}

// --- On its feet

void CharacterMovement::UpdateIdle() { plant_.Idle(); }

// False when there is none: it comes to rest.
bool CharacterMovement::FindWalkingTarget(Vector3& target) {
  // An order comes first, then a release, then a push; the first two also end the push.
  if (followingTarget_) {
    applyingCollisionImpact_ = false;
    target = locomotion_->GetOrder().position;
    if (!std::isfinite(target.x + target.y + target.z)) target = {};
    return true;
  }
  if (releaseForce_.SqrLength() > 0) {
    applyingCollisionImpact_ = false;
    target = position + releaseForce_;
    if (pendingFootsteps_ < 0) releaseForce_ = {};
    return true;
  }
  if (!applyingCollisionImpact_) return false;
  const Curve& curve = plant_.Curves().characterCollisionCurve;
  const float t = (now_ - collisionStartTime_) / collisionAnimationSpeed_;
  target = position + collisionImpactStartForce_ * curve(t);
  applyingCollisionImpact_ = t <= curve.Duration();
  return true;
}

void CharacterMovement::UpdateWalking() {
  const CharacterAnimationCurvesBlueprint& curves = plant_.Curves();
  const float legs = Clamp01(legLengthModifier), heavy = Clamp01(weightModifier);
  Vector3 target;
  if (!FindWalkingTarget(target)) {
    // A negative start time means that it isn't slowing down yet. The velocity of that moment is
    // kept, because the curve scales it and not the velocity of the last frame. Full leg length
    // halves the clock, so the stop takes twice as long.
    if (decelerateStartTime_ < 0) {
      decelerateStartTime_ = now_;
      decelerateStartVelocity_ = velocity;
    }
    const float time = (now_ - decelerateStartTime_) * (1 - 0.5f * legs);
    velocity = decelerateStartVelocity_ * curves.decelerationCurve(time);
    return;
  }
  const Vector3 before = velocity;
  velocity = before * (1 - std::min(seconds_ * (1 - heavy) * damp * (1 - 0.5f * legs), 1.0f));
  const float pull = speedBoostModifier * toTargetFactor * (1 + 7 * legs) * (1 - 0.95f * heavy),
              far = Distance(target, position);
  velocity += Shortened((target - (position + before * seconds_)) * (pull * seconds_), far);
  velocity = Shortened(velocity, speedBoostModifier * maxSpeed * (1 - 0.5f * heavy));
  // A boost makes the target seem nearer to the curve: with 3, a distance of 6 is read as 4.
  velocity = velocity *
             curves.velocityDampeningAtTargetPosition(far * (0.5f + 0.5f * Clamp01(1 / speedBoostModifier)));
  decelerateStartTime_ = -1;
}

// --- In the air

void CharacterMovement::UpdateJump() {
  const float w = jumpState.isWeightedJump ? NormalizedWeight() : 0;
  // With the default gravity of 20 this is 10 for the lightest weight and 16 for the heaviest, and
  // it grows to double in the first half second of a fall.
  float g = ignoreGravityTimer_ > 0 ? 0 : (0.5f + 0.3f * w) * gravity;
  if (jumpState.isFalling) g *= 1 + Clamp01((now_ - jumpState.fallTime) * 2);
  ignoreGravityTimer_ = std::max(0.0f, ignoreGravityTimer_ - seconds_);
  jumpState.jumpForce.y *= 1 - Clamp01(g * seconds_ * 0.1f);
  jumpState.jumpForce.x *= 1 - Clamp01(seconds_ * 0.5f);
  velocity += (jumpState.jumpForce - Vector3(0, g, 0)) * seconds_;
  if (velocity.y <= 0 && !jumpState.isFalling) {
    jumpState.isFalling = true;
    jumpState.fallTime = now_;
  }
  if (jumpState.hasPlayedSound || now_ - jumpState.startedTime <= 0.06f) return;
  jumpState.hasPlayedSound = true;
  plant_.Voice().PlayVoice(VoiceEffect::JumpGrunt);
}

void CharacterMovement::UpdateFlying() {
  if (!followingTarget_) return;
  const CharacterAnimationCurvesBlueprint& curves = plant_.Curves();
  Vector3 target = locomotion_->GetOrder().position;
  const float time = now_ - flyingState.startedTime,
              arrives = curves.velocityDampeningAtTargetPosition(Distance(target, position));
  if (flyingState.simmulatingSwimming) {
    velocity = Lerp(velocity, (target - position) / seconds_, Clamp01(seconds_ * 20));
    if (time > 3 && plant_.Species().likesWater && plant_.Voice().Available(2))
      plant_.Voice().PlayVoice(VoiceEffect::Singing);
    return;
  }
  if (locomotion_->HasTouch()) target.y += FLYING_OFFSET;
  const float starts = flyingState.startedInMidAir ? 1 : curves.flyingStartSpeedFactor(time);
  const Vector3 before = velocity;
  // The brake is cut to the present speed, so at its strongest it stops the plant and doesn't
  // reverse it.
  velocity = before - Shortened(before * (seconds_ * flyingDamping), before.Length());
  flyingState.toTarget = target - (position + before * seconds_);
  if (time > 3 && plant_.Voice().Available(4) && velocity.SqrLength() > 100)
    plant_.Voice().PlayVoice(VoiceEffect::Anticipation);
  const float light = 1 - 0.5f * Clamp01(weightModifier);
  velocity = (velocity + flyingState.toTarget * (arrives * light * flyingToTargetFactor * seconds_)) * starts;
  velocity = Shortened(velocity, flyingMaxSpeed * light);
}

// --- Where it may go

void CharacterMovement::UpdateFloorData(const Vector3& at) {
  // The probe starts half a unit higher, so that a floor right at the feet is still below it. A
  // rising plant passes the shelves and asks only for the main floor. The old floor stays when the
  // answer is invalid or is the shelf to ignore.
  const Vector3 probe = at + Vector3(0, 0.5f, 0);
  const bool rises = state == State::Flying || (state == State::Jumping && !jumpState.isFalling);
  const FloorInfo below =
      rises ? plant_.Room().GetFloorInfoOnMainFloor(probe) : plant_.Room().GetFloorInfoBelowPosition(probe);
  if (below.isValid && (rises || !below.shelf || below.shelf != jumpState.ignoreFloor)) floorInfo = below;
}

void CharacterMovement::UpdateCollisions() {
  Vector3 next = position + velocity * seconds_;
  // Looks from no lower than the present floor, or a fast fall could skip it: with a shelf at 2
  // and a next height of 1.4 the probe is at 2.5 and not at 1.9.
  UpdateFloorData({next.x, std::max(floorInfo.point.y, next.y), next.z});
  if (state == State::Idle || state == State::Walking) {
    next.y = MoveTowards(next.y, floorInfo.point.y, gravity * seconds_);
    if (OverMainFloor()) next = plant_.Room().SolveShelfCollision(position, next, false);
  }
  // Kept before the floor and the walls correct the move, so that HitWall and Bounce can tell
  // which way was blocked.
  const Vector3 wanted = next;
  next.y = std::max(next.y, floorInfo.point.y);
  if (plant_.Room().ClampPositionToWalls(next, plant_.Extents()))
    HitWall(wanted, next);
  else if (!IsInAirState())
    impacts_ = 0;
  HoldBackAtLedges(next);
  const Vector3 before = velocity;
  // Tick adds velocity * seconds_ to the position, so this velocity leads exactly to next. Bounce
  // then overwrites parts of it and needs the one from before the hit.
  velocity = (next - position) / seconds_;
  if (state == State::Jumping) Bounce(wanted, next, before);
}

void CharacterMovement::HitWall(const Vector3& wanted, const Vector3& reached) {
  if (!IsInAirState()) {
    impacts_ = 0;
    return;
  }
  const float way = reached.y < wanted.y ? wanted.y - position.y : std::abs(wanted.x - position.x),
              impact = way / seconds_;
  if (impact <= 8 || now_ - lastImpactTime_ <= 0.2f) return;
  lastImpactTime_ = now_;
  if (impact > LabStateSoundController::MIN_FORCE_FOR_HARD_IMPACT) ++impacts_;
  plant_.StateSounds().Impacted(impact, impacts_ > 0 && impacts_ % 5 == 0);
}

void CharacterMovement::HoldBackAtLedges(Vector3& next) {
  if (state != State::Walking) {
    lockedByLedgeTime = lockedByLedgeTimeZ = 0;
    return;
  }
  const Vector3 free = next, half = plant_.Extents();
  // The limits lie a quarter of the plant's half width inside the edge: a half width of 1 on a
  // shelf with an extent of 4 gives 3.75 to each side.
  const float margin = 0.25f * half.x;
  const Vector3 center = floorInfo.bounds.center, room = floorInfo.bounds.extents;
  auto within = [&](float middle, float extent) {
    return Vector2(middle - (extent - margin), middle + (extent - margin));
  };
  next.x = Toolkit::SoftClamp(position.x, next.x, within(center.x, room.x), half.x);
  next.z = Toolkit::SoftClamp(position.z, next.z, within(center.z, room.z), half.x);
  const bool isHeldX = std::abs(next.x - free.x) > 0.001f,
             isHeldZ = std::abs(next.z - free.z) > 0.001f && !OverMainFloor();
  lockedByLedgeTime = isHeldX ? lockedByLedgeTime + seconds_ : 0;
  lockedByLedgeTimeZ = isHeldZ ? lockedByLedgeTimeZ + seconds_ : 0;
}

void CharacterMovement::Bounce(const Vector3& wanted, const Vector3& reached, const Vector3& before) {
  // The lightest weight gets back half its speed and keeps 0.9 along the surface, the heaviest 0.1
  // and 0.5.
  const float w = NormalizedWeight(), bounce = -(0.5f - 0.4f * w), keep = 0.9f - 0.4f * w;
  const bool hitsAbove = reached.y<wanted.y - 1e-5f, hitsSide = std::abs(reached.x - wanted.x)> 1e-5f;
  if (!hitsAbove && !hitsSide) return;
  Vector3& force = jumpState.jumpForce;
  if (hitsAbove) {
    if (!jumpState.isFalling && ignoreGravityTimer_ > 0 && now_ - smashHitTime_ < 0.5f) plant_.SmashCeiling();
    velocity.y = before.y * bounce;
    velocity.x *= keep;
    force = {force.x * keep, force.y * bounce, force.z};
  }
  if (hitsSide) {
    velocity.x = before.x * bounce;
    velocity.y *= keep;
    force = {force.x * bounce, force.y * keep, force.z};
    plant_.StateSounds().Impacted(before.Length() * plant_.weight, before.Length() > kHurtSpeed);
  }
  // A plant that begins to fall here gets a new fallTime, so the extra gravity in UpdateJump
  // builds up from zero. One that fell and now rises counts as jumping anew, with new times.
  const bool wasFalling = std::exchange(jumpState.isFalling, velocity.y <= 0);
  if (jumpState.isFalling && !wasFalling) jumpState.fallTime = now_;
  if (!wasFalling || jumpState.isFalling) return;
  jumpState.startedTime = jumpState.fallTime = now_;
  jumpState.jumpStartVelocity = velocity;
  plant_.OnJumpStart();
}

// --- Where it looks

// It never turns its back to the viewer.
void CharacterMovement::UpdateRotation() {
  if (speed <= 0.01f) return;
  if (state == State::Flying && plant_.IsSeedling() && locomotion_->IsCutScene()) return LookAhead();
  const Vector3 ahead = locomotion_->GetOrder().localMovementDirection;
  Vector3 heading =
      Quaternion::LookRotation({ahead.x, 0, ahead.z}) * Vector3(velocity.x, 0, velocity.z).Normalized();
  // The heading is pushed towards the viewer until its angle is within maxYRotation: at 42 degrees
  // and an x of 1, z is at most -1.11.
  heading.z =
      maxYRotation > 0 ? std::min(-std::abs(heading.x) / std::tan(maxYRotation * kDegToRad), heading.z) : -1;
  const bool isFlying = state == State::Flying;
  const float share = (isFlying ? 0.2f : 0.5f) * speed * seconds_;
  const float wanted = std::atan2(-heading.x, -heading.z) * kRadToDeg;
  turn += DeltaAngle(turn, wanted) * Clamp01(share);
  // The lean fades in between a fifth of maxSpeed and all of it. Level flight straight to the side
  // then gives atan2(0.1, 0.5), about 11 degrees.
  const float fast = Clamp01((smoothSpeed - 0.2f * maxSpeed) / (0.8f * maxSpeed));
  const float tilt = isFlying ? std::atan2(fast * Clamp(velocity.x / speed, -0.1f, 0.1f),
                                           Lerp(1, Clamp(velocity.y / speed, 0.5f, 1.0f), fast)) *
                                    kRadToDeg
                              : 0;
  lean = Lerp(lean, tilt, Clamp01(share));
}

// A little one that flies into its pot stays upright, and turns to where it looks.
void CharacterMovement::LookAhead() {
  const std::optional<Vector3> watched = plant_.LookAt().GetLookAtPosition();
  const Vector3 way = watched ? *watched - position : Vector3(0, 0, -1);
  // The slower it gets, the faster it turns to what it watches: the rate is 0.2 at full speed and
  // 2 at rest. With nothing to watch it turns to the viewer.
  const float share = (watched ? 0.2f + 1.8f * Clamp01(1 - NormalizedSpeed()) : 0.2f) * seconds_;
  turn += DeltaAngle(turn, std::atan2(-way.x, -way.z) * kRadToDeg) * Clamp01(share);
  lean = Lerp(lean, 0, Clamp01(share));
}

}  // namespace Greenvat
