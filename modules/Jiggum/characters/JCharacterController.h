/*
 * Keeps one character going around a borrowed JCharacter record: position, realm and platform flag
 * live in the record and outlast the controller, while state, velocity and contact flags live here
 * and start afresh with a new one. Requests are noted as times and ground contact as a frame
 * number, and helpers such as IsAsked and ShouldStartJump compare these with now_ and frame_, so
 * that a request slightly out of step with the ground still counts. What came of it goes out
 * through OnEvent. Record and realm are held by reference, so both must outlive the controller.
 */
#pragma once
// Moves a character: walking, jumping, swimming, flying, punching, climbing walls, ceilings and ladders,
// riding platforms, and hiding in transport jellies. It is asked for actions, decides by what it touches, and
// says what it did.
#include <vector>

#include "modules/Jiggum/characters/JCharacter.h"
#include "modules/Jiggum/characters/JCharacterTransporter.h"
#include "modules/Jiggum/world/Realm.h"

namespace Jiggum {

// Swimming has no state of its own: being in water, stuck, hidden or dancing is kept in flags
// beside the state, so a check for Normal doesn't rule them out.
enum class CharacterState {
  Normal,
  Jumping,
  Falling,
  Flying,
  Crouching,
  Punching,
  ClimbingWall,
  ClimbingCeiling,
  SwingingUp,
  Teleporting,
  ClimbingObject,
};

// Moments, not conditions that last. The view takes PulledUp and TransportEnd as leaps to a new
// place and lets the camera follow with an animation.
enum class CharacterEvent {
  Jump,
  SwimStroke,
  Land,
  Surprise,
  Bounce,
  SuperBounce,
  Punch,
  Stuck,
  StuckMove,  // it tries to get away
  Released,
  EnterWater,
  LeaveWater,
  Climb,
  ClimbJump,
  Transport,
  TransportBounce,
  TransportEnd,
  PulledUp,
};

class JCharacterController {
 public:
  JCharacterController(JCharacter& data, Realm& realm);
  // A copy would share data_, and two controllers would then move the same record.
  JCharacterController(const JCharacterController&) = delete;
  engine::Delegate<void(const JCharacterController&, CharacterEvent)> OnEvent;

  void Tick(float seconds);
  void Move();  // at the end of each frame
  void PerformAction(
      const CharacterAction& action);  // in the next tick, unless something more important is asked for
  // A finger pulls its middle there, in each frame; `mayJumpAgain` while it is below the middle of the view.
  void Drag(engine::Vector2 to, double touchTime, bool mayJumpAgain);
  // The view calls this in each frame without a pan, so it must stay harmless when no drag is
  // going on.
  void EndDrag() { panStarted_ = isBeingDragged_ = false; }
  bool IsBeingDragged() const { return isBeingDragged_; }
  // Far from the view it stands still. When it comes back, it is on its platform.
  void SetActive(bool active);
  void SetVisible(bool visible) { isVisible_ = visible; }
  bool IsInView() const { return isVisible_; }  // its place, also while it is in a pipe
  bool IsVisible() const { return isVisible_ && !isHidden_; }
  // Moves the last stroke 0.4 s into the past, so the next one doesn't have to wait for it. At 60
  // frames per second IsAsked accepts about 0.117 s, so the old request lapses at the same time
  // and SwimJumpValid turns false.
  void OnContextActionStopped() { lastPerformedSwimTime_ -= kBetweenSwimStrokes; }
  void JellyWasRemovedNearby() { jellyWasRemovedNearby_ = 2; }
  CharacterActionType AvailableContextualActionType() const { return availableContextualActionType_; }

  const JCharacter& Data() const { return data_; }
  int Id() const { return data_.CharacterID; }
  engine::Vector2 Position() const { return data_.Position; }
  // Sets the place without a collision test and leaves velocity and the platform flag as they are.
  void SetPosition(engine::Vector2 position) { data_.Position = position; }
  // Changes the record, not realm_: this controller still works with its old realm until
  // JCharacterManager::UpdateLoadedCharactersForRealm drops it or builds another. The platform
  // flag is cleared because a platform of the old realm can't carry it in the new one.
  void MoveToRealm(int32_t realm, engine::Vector2 position) {
    data_.CurrentRealm = realm;
    data_.IsOnMovingPlatform = false;
    data_.Position = position;
  }
  engine::Vector2 Velocity() const { return velocity_; }
  // What its figure shows: it also steps where it can't get away, and ends the leap that it began.
  engine::Vector2 ShownVelocity() const;
  void SetSkipWalkLanded(bool landed) { isSkipWalkLanded_ = landed; }
  int Facing() const { return facing_; }
  CharacterState State() const { return state_; }
  bool IsHidden() const { return isHidden_; }
  bool IsDancing() const { return isDancing_; }
  bool IsStuck() const { return wasStuck_; }
  bool IsInWater() const { return wasInWater_; }
  // Two frames without ground still count, which bridges short gaps in the contact.
  // lastGroundedFrame_ starts at -3, so at frame 0 the difference is 3 and it isn't grounded yet.
  bool IsGrounded() const { return frame_ - lastGroundedFrame_ <= 2; }
  bool IsClimbingDown() const { return isClimbingDown_; }
  // In water the swing runs at half speed: 0.6 s after its start this gives 0.3.
  double SwingTime() const { return (now_ - stateStarted_) * (swingsInWater_ ? 0.5 : 1); }
  // Subtracts as double and narrows afterwards; two large times turned into float first would lose
  // the small difference.
  float StateTime() const { return static_cast<float>(now_ - stateStarted_); }
  // The position is the middle of its feet: standing at (2, 0) it covers x from 1.65 to 2.35 and y
  // from 0 to 1.8. The choice follows state_, whereas Box follows usesCrouchingCollider_, so the
  // two can differ.
  engine::Rect Bounds() const {
    return Moved(state_ == CharacterState::Crouching ? kCrouchingBounds : kFullBounds, data_.Position);
  }
  bool SteppedOnGrass() const { return steppedOnGrass_; }
  bool WantsDanceMusic() const { return wantsDanceMusic_ && IsVisible(); }
  engine::Vector2 ConveyorPush() const { return shownConveyor_; }

  // Relative to the feet. Crouching, at 0.85, fits under a ceiling one cell high. The head box
  // ends at 1.3 + 0.5 = 1.8, level with the full one, so a change of height has to be made in
  // both.
  static constexpr engine::Rect kFullBounds{-0.35f, 0, 0.7f, 1.8f}, kCrouchingBounds{-0.35f, 0, 0.7f, 0.85f},
      kHeadBounds{-0.35f, 1.3f, 0.7f, 0.5f};

 private:
  // Single bits, so that several contacts fit into collisionState_ at once.
  enum CollisionState { Foot = 1, Head = 2, FootSide = 4, HeadSide = 8 };
  static constexpr float kBetweenSwimStrokes = 0.4f;
  // Well before now_ starts at 0, so a time with this value reads as not asked for: 0 - (-50) is
  // far beyond the window of IsAsked.
  static constexpr double kLongAgo = -50;

  // --- States (JCharacterController.cpp)
  void UpdateStates();
  void UpdateCollisionState();
  void UpdateCommonState();
  CharacterState NextState() const;
  CharacterState NextOnWall() const;
  CharacterState NextOnObject() const;
  void TransitionToState(CharacterState next);
  void Enter(CharacterState next);
  void StartJump();
  void StopJump();
  void ResetStates();
  CharacterActionType GetContextualActionType() const;
  void Report();

  // --- Movement (CharacterMovement.cpp)
  void UpdateVelocity();
  void UpdateExternalVelocity();
  void PerformPendingAction(float step);
  void MoveHorizontalDirection(int direction, float step);
  void ClimbObject(float step, int direction);
  void JumpOffObject();
  float MovementAcceleration() const;
  void Jump(float step);
  void ApplyVelocityChanges(float step);

  // --- What it touches (CharacterContacts.cpp)
  bool HitTest(const engine::Rect& local, engine::Vector2 offset, engine::Vector2 direction);
  // Asks the collision system about the box at an offset from the present position and notes
  // nothing about the contact, so it can be used to try out places.
  bool IsFree(const engine::Rect& local, engine::Vector2 offset) const {
    return !realm_.collisions.HitTest(Moved(local, data_.Position + offset));
  }
  void OnCollide(const Collider& other, engine::Vector2 direction);
  void ProcessCollisionWithJellyBehaviour(const Collider& other, JellyBehaviour behaviour,
                                          engine::Vector2 direction);
  JellyBehaviour SideOf(const Collider& thing, engine::Vector2 direction) const;
  void ShineOn(Cell dance);
  void BounceHorizontal(bool super, engine::Vector2 thing);
  void FireBounce(bool super, engine::Vector2 at);
  void FinishBounce(bool super);
  void BounceVertical(bool up, bool super);
  void CheckClimbCollisions(engine::Vector2 offset);
  void UpdateWorldInteractions();
  void EmergencyBreakJellies();
  void UpdateMiniJump();
  void HandleSquishedByMovingPlatform();
  const Collider* MovingPlatform() const;
  std::optional<float> ClimbableAt(const engine::Rect& area) const;  // its middle
  bool IsClimbableAbove() const;
  bool IsTransportAbove() const;
  bool HitTestMiniJump() const;
  bool ClimbWallHitTest() const;
  bool ShouldClimbWallFromGround() const;
  bool ShouldClimbWallFromAir() const;
  bool ShouldClimbRoof() const;
  bool HasRoomAt(engine::Vector2 offset) const;
  // Nearly a cell forward and a full body height up: from (3, 0), facing left, it ends at (2.05,
  // 1.8).
  engine::Vector2 SwingUpOffset() const { return {static_cast<float>(facing_) * 0.95f, kFullBounds.height}; }
  void StartTransport();
  void TeleportTo(engine::Vector2 position, engine::Vector2 direction);
  // Fits the transporter's OnBounce, which has no arguments, and adds the character and the event
  // that listeners need.
  void OnTransportBounce() { OnEvent(*this, CharacterEvent::TransportBounce); }
  bool IsTouchingClimbingCharacter() const;

  // True when all the given flags are set, not just one of them: Has(Foot | Head) needs both
  // contacts.
  bool Has(int flags) const { return (collisionState_ & flags) == flags; }
  bool Can(CharacterAbility ability) const { return blueprint_.Ability == ability; }
  bool IsClimbing() const;
  bool IsMovingForward() const;
  // The window is one tick plus 0.1 s, so a slow frame can't swallow a request. At 60 frames per
  // second one made 0.11 s ago still counts and one made 0.12 s ago doesn't.
  bool IsAsked(double time) const { return now_ - time < deltaTime_ + 0.1; }
  bool ShouldStartJumpOffGround() const {
    return !Has(Head) && (IsAsked(lastJumpTime_) || IsAsked(lastMiniJumpTime_));
  }
  // Gives one frame more than IsGrounded, so a jump still starts just after it has walked off an
  // edge.
  bool ShouldStartJump() const { return ShouldStartJumpOffGround() && frame_ - lastGroundedFrame_ <= 3; }
  // The jump must be older than the request window plus its delay, so the request that began it
  // has lapsed and can't count as a stroke, too. With a delay of 0.2 s at 60 frames per second
  // that is about 0.317 s.
  bool SwimJumpValid() const {
    return now_ - jumpStartedTime_ > deltaTime_ + 0.1 + blueprint_.JumpDelay &&
           IsAsked(lastPerformedSwimTime_);
  }
  bool ShouldStartPunching() const;
  void Face(int direction);
  const engine::Rect& Box() const { return usesCrouchingCollider_ ? kCrouchingBounds : kFullBounds; }

  // Members are initialised in the order of their declaration, so keep data_ and realm_ ahead of
  // whatever is built from them.
  JCharacter& data_;
  const JCharacterBlueprint& blueprint_;
  Realm& realm_;
  JCharacterTransporter transporter_;

  CharacterState state_ = CharacterState::Normal, previousState_ = CharacterState::Normal;
  int collisionState_ = Foot, facing_ = 1;
  engine::Vector2 velocity_, externalVelocity_;
  bool usesCrouchingCollider_ = false, isHidden_ = false;
  double now_ = 0, stateStarted_ = 0;
  float deltaTime_ = 1 / 60.0f;
  int64_t frame_ = 0, lastGroundedFrame_ = -3;

  // Room for one request, not a queue, though Stroll may ask for a swim and a walk within the same
  // tick.
  CharacterAction pendingAction_, lastAction_;
  CharacterActionType availableContextualActionType_ = CharacterActionType::None;
  bool panStarted_ = false, jumpPanAlreadyActivated_ = false, isBeingDragged_ = false, isVisible_ = false,
       isActive_ = true;

  // The swim time starts one kBetweenSwimStrokes before zero, so the gap between strokes has
  // already passed when the clock starts.
  double lastJumpTime_ = kLongAgo, lastMiniJumpTime_ = kLongAgo, jumpStartedTime_ = kLongAgo,
         jumpingUpStarted_ = 0, lastPerformedSwimTime_ = -0.4;
  float jumpRemaining_ = 0;
  bool jumpStarted_ = false, jumpingUp_ = false, isMiniJump_ = false, skipFlight_ = false,
       climbToJumpUp_ = false, jumpSounds_ = false, isSkipWalkLanded_ = false;
  float gravityMultiplier_ = 1;
  double disableAirControlUntil_ = kLongAgo, disableExternalForcesUntil_ = kLongAgo;

  bool reachedWallTop_ = false, isClimbingDown_ = false, swingingUpSecondPhase_ = false,
       swingsInWater_ = false;
  bool isOverClimbable_ = false;
  float xCenterClimbableObject_ = 0;

  // Of the last contacts; gone after the next tick.
  bool didBounce_ = false, superBounce_ = false, isStuck_ = false, touchingDance_ = false,
       touchingMagic_ = false, shouldTeleport_ = false, hitBouncy_ = false, hitObject_ = false;
  Cell magicJellyPosition_;
  struct Spotlight {
    Cell at;
    double since = kLongAgo;
  };
  std::array<Spotlight, 2> spotlights_;  // it may stand on two
  engine::Vector2 conveyorVector_, teleportPosition_, teleportDirection_;
  bool bounceIsThing_ = false, wantsDanceMusic_ = false;
  bool steppedOnGrass_ = false, jumpsStraightUp_ = false;
  engine::Vector2 shownConveyor_;
  // Negative starts keep frame 0 from looking as if an exit or a bounce had just happened.
  int64_t exitTeleportUpFrame_ = -3, lastBounceFrame_ = -9;
  // Callers get wasInWater_ and wasStuck_ through IsInWater and IsStuck, while isDancing_ is
  // handed out directly.
  bool isInWater_ = false, isDancing_ = false, wasInWater_ = false, wasStuck_ = false,
       wasTouchingMagic_ = false, wasDancing_ = false, wasTeleported_ = false;
  int jellyWasRemovedNearby_ = 0;

  double lastOnMovingPlatform_ = kLongAgo;
  // Names the thing by its cell and not by a pointer, so an entry can't dangle when that thing is
  // removed.
  struct TimedColliderIgnore {
    Cell thing;
    double LiftIgnoreTime;
  };
  std::vector<TimedColliderIgnore> timedColliderIgnores_;
  std::vector<Cell> ignored_;
};

}  // namespace Jiggum
