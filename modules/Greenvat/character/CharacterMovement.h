#pragma once
// How a plant gets about: it stands, walks to where it is sent, hops and falls, and hangs from a finger. Its
// weight counts in all of it.
#include "modules/Greenvat/character/Locomotion.h"
#include "modules/Greenvat/room/CollisionManager.h"

namespace Greenvat {

class CharacterMovement {
 public:
  using Vector3 = engine::Vector3;
  enum class State { None, Idle, Walking, Jumping, Flying };
  static constexpr float FLYING_OFFSET = 1;  // above its feet is where a finger holds it

  explicit CharacterMovement(CharacterPlant& plant) : plant_(plant) {}
  // In this order: what it wants, where it may go, how fast it is, where it looks.
  void Tick();
  void ForceJumpState(bool playSound = true);  // it is in the air already
  void SetLocomotion(std::unique_ptr<CharacterLocomotionController> next);
  // Gives the one before back: it may be at work.
  std::unique_ptr<CharacterLocomotionController> TakeOver(
      std::unique_ptr<CharacterLocomotionController> next);
  CharacterLocomotionController& Locomotion() const { return *locomotion_; }
  void IgnoreGravity(float seconds) { ignoreGravityTimer_ = seconds; }
  void SmashJumpYiey() { smashHitTime_ = now_; }
  void CollisionPush(const Vector3& relativeVelocity);
  // A finger that slides off it pushes it on for some steps.
  void Release(const Vector3& way);
  void HopOff();
  void OnFootstep() { --pendingFootsteps_; }
  void Place(const Vector3& place);  // at once

  bool IsInAirState() const { return state == State::Jumping || state == State::Flying; }
  bool IsFalling() const { return state == State::Jumping && jumpState.isFalling; }
  bool OverMainFloor() const { return !IsInAirState() && floorInfo.IsMainFloor(); }
  float NormalizedSpeed() const { return speed / (maxSpeed * speedBoostModifier); }
  bool IsFollowing() const { return followingTarget_; }
  float Now() const { return now_; }
  float IdleTime() const { return state == State::Idle ? now_ - idleStartTime_ : 0; }

  State state = State::Idle;
  JumpState jumpState;
  FlyingState flyingState;
  FloorInfo floorInfo;
  Vector3 position, velocity, smoothVelocity;
  float speed = 0, smoothSpeed = 0;
  float turn = 0, lean = 0;  // degrees, from facing the viewer; to the side

  float maxSpeed = 5, maxYRotation = 42, toTargetFactor = 10, damp = 0.8f, speedBoostModifier = 1;
  float flyingDamping = 20, flyingToTargetFactor = 300, flyingMaxSpeed = 30, gravity = 20;
  engine::Vector2 jumpMinMaxHorizontalForce{20, 40}, jumpMinMaxVerticalForce{20, 40};
  float weightModifier = 0, legLengthModifier = 0;      // 0 to 1
  float lockedByLedgeTime = 0, lockedByLedgeTimeZ = 0;  // seconds that an edge has held it back
  float waterLevel = -1000;                             // in the tank: what is below is in water
  bool ignoreMovementAndCollision = false;

 private:
  bool ShouldStartFollowing() const;
  void CheckForStateChange();
  bool CheckLanding();
  void TransitionToState(State next);
  void EnterJump();
  void EnterFlight();
  void ThrowBoost();
  void UpdateIdle();
  void UpdateWalking();
  bool FindWalkingTarget(Vector3& target);
  void UpdateJump();
  void UpdateFlying();
  void UpdateFloorData(const Vector3& at);
  void UpdateCollisions();
  void HitWall(const Vector3& wanted, const Vector3& reached);
  void HoldBackAtLedges(Vector3& next);
  void Bounce(const Vector3& wanted, const Vector3& reached, const Vector3& before);
  void UpdateRotation();
  void LookAhead();
  float NormalizedWeight() const;

  CharacterPlant& plant_;
  std::unique_ptr<CharacterLocomotionController> locomotion_ = std::make_unique<LocomotionIdle>();
  bool reachedTarget_ = true, followingTarget_ = false;
  float now_ = 0, seconds_ = 0;
  float idleStartTime_ = 0, smashHitTime_ = -100, decelerateStartTime_ = -1, ignoreGravityTimer_ = 0;
  Vector3 decelerateStartVelocity_, releaseForce_, prevVelocity_;
  int pendingFootsteps_ = 0, impacts_ = 0;
  bool applyingCollisionImpact_ = false;
  Vector3 collisionImpactStartForce_;
  float collisionStartTime_ = 0, collisionAnimationSpeed_ = 1, lastImpactTime_ = -100;
};

}  // namespace Greenvat
