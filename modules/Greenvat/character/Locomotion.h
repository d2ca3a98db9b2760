#pragma once
// Who says where a plant goes. It has exactly one of these at a time; how it gets there is its own business.
#include <memory>

#include "engine/core/Math.h"

namespace Greenvat {

class CharacterPlant;

struct LocomotionOrder {
  engine::Vector3 position;
  engine::Vector3 localMovementDirection{0, 0, 1};  // backwards for who retreats with its face ahead
};

// What a plant is asked to do, and what became of it.
struct JumpState {
  float startedTime = 0, fallTime = 0;
  bool isFalling = false, isJumping = false, jumpUsed = false, shouldStart = false, hasPlayedSound = false,
       startedInMidAir = false, isWeightedJump = true;
  const void* ignoreFloor = nullptr;  // the shelf that it hops off
  engine::Vector3 jumpForce, jumpStartVelocity;
};
struct FlyingState {
  bool flyingUsed = false, shouldStart = false, startedInMidAir = false, startedInMainFloor = false;
  float shouldStartTime = 0, startedTime = 0;
  engine::Vector3 toTarget;
  bool simmulatingSwimming = false;  // the water carries it
  float underWater = 0;              // 0 to 1
};

class CharacterLocomotionController {
 public:
  virtual ~CharacterLocomotionController() = default;
  void LocomotionSetup(CharacterPlant& owner);
  virtual void Setup() {}
  virtual void Tick() {}
  virtual void Destroy() {}
  virtual bool IsControllingPlant() const { return false; }
  virtual bool IgnoreCollisions() const { return false; }
  virtual bool HasTouch() const { return false; }
  virtual bool IsCutScene() const { return false; }
  virtual void UpdateShouldStartJump(JumpState&) {}
  virtual void UpdateShouldStartFlying(FlyingState&) {}
  const LocomotionOrder& GetOrder() const { return locomotionOrder_; }
  void SetOrderPosition(const engine::Vector3& position) { locomotionOrder_.position = position; }

 protected:
  // It flies once it has wished to for more than a moment, and once for each wish.
  void UpdateFlyingState(FlyingState& flyingState, bool shouldFly) const;
  bool ShouldFlyBasedOnOrder() const;
  CharacterPlant* plant = nullptr;
  LocomotionOrder locomotionOrder_;
};

class LocomotionIdle final : public CharacterLocomotionController {};

class FollowPositionLocomotion final : public CharacterLocomotionController {
 public:
  explicit FollowPositionLocomotion(bool collides = true) : shouldCollide(collides) {}
  bool IsControllingPlant() const override { return true; }
  bool IgnoreCollisions() const override { return !shouldCollide; }
  void SetTarget(const engine::Vector3& position) { locomotionOrder_.position = position; }
  const bool shouldCollide;
};

}  // namespace Greenvat
