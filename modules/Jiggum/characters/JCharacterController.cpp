/*
 * Runs a character as a state machine, advanced once a frame by Tick. Touches become a pending
 * action through Drag and PerformAction; UpdateStates gathers contacts and surroundings, lets
 * NextState choose, and TransitionToState carries out the change. Movement and the reports to
 * listeners follow, and ResetStates then keeps this frame's facts as the last frame's and clears
 * the rest. So whatever the state rules should see, such as a bounce or a teleport, has to be set
 * anew before the next UpdateStates.
 */
#include "modules/Jiggum/characters/JCharacterController.h"

using namespace engine;

namespace Jiggum {

using enum CharacterState;
using Action = CharacterActionType;

// A jump must rise for 0.35 before it turns into flight, and flight lasts up to 0.55. A punch ends
// after 0.65. A swing moves onto the ledge past 0.72 and ends at 1.7.
static constexpr double kPunch = 0.65, kFlyingJumpUp = 0.35, kFlying = 0.55, kSwingingUp = 1.7,
                        kSwingOver = 0.72;
static constexpr float kJumpDuration = 0.08f;

JCharacterController::JCharacterController(JCharacter& data, Realm& realm)
    : data_(data),
      blueprint_(JCharacterBlueprint::Of(data.CharacterID)),
      realm_(realm),
      transporter_(realm.jellies, realm.collisions) {
  transporter_.OnBounce = {this, &JCharacterController::OnTransportBounce};
  facing_ = data.HorizontalDirection < 0 ? -1 : 1;
  // A saved direction of 0 means it was climbing an object, so it resumes there; facing_ itself
  // becomes 1, as it has to give a side.
  if (data.HorizontalDirection == 0) state_ = previousState_ = ClimbingObject;
}

void JCharacterController::Tick(float seconds) {
  // A transport under way goes on even when the character is inactive.
  if (!isActive_ && !isHidden_) return;
  now_ += seconds;
  deltaTime_ = seconds;
  ++frame_;
  if (isHidden_) {
    availableContextualActionType_ = Action::None;
    // Until the transporter reports the end of the trip, the position just follows it.
    if (transporter_.Tick(seconds))
      TeleportTo(transporter_.Position(), transporter_.Direction());
    else
      data_.Position = transporter_.Position();
    return;
  }
  EmergencyBreakJellies();
  UpdateStates();
  // The state change above may have hidden it; then it must not move or report this frame, but the
  // flags of the frame still have to be cleared.
  if (isHidden_) return ResetStates();
  UpdateWorldInteractions();
  UpdateVelocity();
  Report();
  availableContextualActionType_ = GetContextualActionType();
  ResetStates();
}

void JCharacterController::SetActive(bool active) {
  // Only a switch from inactive to active goes on from here, and only for a character that was
  // riding a platform.
  if (std::exchange(isActive_, active) == active || !active || !data_.IsOnMovingPlatform) return;
  const JellyObject* platform = realm_.objects.ObjectAt(MiddleOf(data_.MovingObjectPosition));
  if (!platform || !platform->Is(JObjectType::MovingObject)) return;
  const Rect bounds = ObjectManager::PlatformBounds(*platform);
  // The platform may be elsewhere by now, so the feet are put on the middle of its top.
  data_.Position = {bounds.Center().x, bounds.YMax()};
  velocity_ = externalVelocity_ = {};
  // Counts as contact now; otherwise ResetStates could drop the platform flag before the ride is
  // noticed again.
  lastOnMovingPlatform_ = now_;
}

void JCharacterController::PerformAction(const CharacterAction& action) {
  // A tie replaces what is pending, and so does any touch with a time of 0 or more when nothing is
  // pending yet.
  if (!pendingAction_.IsHigherPriorityThan(action)) pendingAction_ = action;
}

void JCharacterController::Face(int direction) {
  facing_ = direction;
  data_.HorizontalDirection = static_cast<float>(direction);
}

bool JCharacterController::IsClimbing() const {
  // In the second phase of a swing it is already on the ledge, so that no longer counts as
  // climbing.
  return state_ == ClimbingWall || state_ == ClimbingCeiling || state_ == ClimbingObject ||
         (state_ == SwingingUp && !swingingUpSecondPhase_);
}
bool JCharacterController::IsMovingForward() const {
  return pendingAction_.Type == (facing_ < 0 ? Action::MoveLeft : Action::MoveRight);
}

Vector2 JCharacterController::ShownVelocity() const {
  // Pushing forward while stuck shows as walking although nothing moves. The values of the last
  // frame are used because Tick has cleared the current ones by the time it ends.
  const bool tries = wasStuck_ && lastAction_.Type == (facing_ < 0 ? Action::MoveLeft : Action::MoveRight);
  return tries || isSkipWalkLanded_ ? Vector2(static_cast<float>(facing_), 0) : velocity_;
}

void JCharacterController::ResetStates() {
  // These copies must come before the clearing below, or the next frame would compare against
  // empty values.
  wasInWater_ = isInWater_;
  wasStuck_ = isStuck_;
  wasTouchingMagic_ = touchingMagic_;
  wasDancing_ = isDancing_;
  lastAction_ = pendingAction_;
  previousState_ = state_;
  shouldTeleport_ = didBounce_ = isStuck_ = wasTeleported_ = touchingMagic_ = touchingDance_ = false;
  pendingAction_ = {};
  shownConveyor_ = std::exchange(conveyorVector_, Vector2());
  collisionState_ = 0;
  // Counts down in frames: a fall that begins before it reaches zero is a surprise.
  if (jellyWasRemovedNearby_ > 0) --jellyWasRemovedNearby_;
  // Short losses of contact, up to 0.2, do not end the ride.
  if (now_ - lastOnMovingPlatform_ > 0.2) data_.IsOnMovingPlatform = false;
}

// --- Its states

void JCharacterController::UpdateStates() {
  // These two come first because NextState reads the contacts and surroundings they work out.
  UpdateCollisionState();
  UpdateCommonState();
  const Vector2 ahead{static_cast<float>(facing_) * 0.5f, 0};
  if (state_ == ClimbingCeiling) CheckClimbCollisions({0, 0.5f});
  if (state_ == ClimbingWall) {
    // Blocked 0.2 lower but free just above: the head has come level with the upper edge of the
    // wall.
    reachedWallTop_ = !IsFree(kHeadBounds, {static_cast<float>(facing_) * 0.001f, -0.2f}) &&
                      IsFree(kHeadBounds, {static_cast<float>(facing_) * 0.001f, 0.001f});
    CheckClimbCollisions(ahead);
  }
  if (state_ == SwingingUp && !swingingUpSecondPhase_) CheckClimbCollisions(ahead);
  TransitionToState(NextState());
  // A stroke during a jump does not change the state, so TransitionToState would do nothing; the
  // jump is renewed here instead. A jump that has just begun in water gets its values here too.
  if (state_ == Jumping && !Has(Head) && SwimJumpValid()) {
    isMiniJump_ = false;
    skipFlight_ = true;
    jumpRemaining_ = kJumpDuration;
    // Sets the start just beyond the delay, so the stroke pushes at once: with a delay of 0.07 it
    // began 0.071 ago.
    jumpStartedTime_ = now_ - blueprint_.JumpDelay - 0.001;
    OnEvent(*this, CharacterEvent::SwimStroke);
  }
  // Multiplies what UpdateCommonState set afresh this frame, so it does not pile up.
  if (state_ == Flying) gravityMultiplier_ *= 0.1f;
  // Half way it is on the ledge already, and only has to stand up.
  if (state_ == SwingingUp && !swingingUpSecondPhase_ && SwingTime() > kSwingOver) {
    swingingUpSecondPhase_ = true;
    OnEvent(*this, CharacterEvent::PulledUp);
    data_.Position += SwingUpOffset();
  }
}

void JCharacterController::UpdateCollisionState() {
  const float ahead = static_cast<float>(facing_) * 0.001f;
  const Vector2 way =
      std::abs(velocity_.x) > std::abs(velocity_.y) ? Vector2(static_cast<float>(facing_), 0) : Vector2(0, 1);
  // The boxes are shifted by 0.001 so that a surface merely touched counts. Bits are added to
  // those already there, and Foot is not among the ones found here.
  if (HitTest(kFullBounds, {0, 0.001f}, state_ == Crouching ? Vector2(0, 1) : way)) collisionState_ |= Head;
  if (HitTest(kHeadBounds, {ahead, 0}, way)) collisionState_ |= HeadSide;
  if (HitTest(kCrouchingBounds, {ahead, 0}, way)) collisionState_ |= FootSide;
}

void JCharacterController::UpdateCommonState() {
  isDancing_ = touchingDance_ && isVisible_;
  // A jump off a dance floor keeps the music.
  wantsDanceMusic_ = touchingDance_ || (wantsDanceMusic_ && !Has(Foot) && !IsClimbing());
  const Rect box = Bounds();
  isInWater_ = false;
  const auto visit = [&](const Collider& jelly) {
    isInWater_ |= jelly.ItsJelly.IsWater();
    // Touching water anywhere is enough to be in it, but magic needs the centre of the box inside
    // the jelly.
    if ((!touchingMagic_ && jelly.ItsJelly.IsWater()) || !jelly.Bounds.Contains(box.Center())) return;
    touchingMagic_ = true;
    magicJellyPosition_ = jelly.Position;
  };
  realm_.collisions.VisitCollidersWithinRect(box, CollisionLayer::JellyPassthrough, visit);
  const std::optional<float> climbable = ClimbableAt(box);
  isOverClimbable_ = climbable.has_value();
  if (climbable) xCenterClimbableObject_ = *climbable;
  // Stays set after leaving the water, so that a jump out of it does not become flight; StartJump
  // clears it for an ordinary jump.
  skipFlight_ |= isInWater_;
  gravityMultiplier_ = isInWater_ ? 0.2f : 1;
  // In the air with something overhead neither branch applies and the collider stays as it was, so
  // it does not grow into the ceiling.
  if (IsClimbing())
    usesCrouchingCollider_ = false;
  else if (Has(Foot))
    usesCrouchingCollider_ = true;
  else if (!Has(Head))
    usesCrouchingCollider_ = false;
  UpdateMiniJump();
  HandleSquishedByMovingPlatform();
  std::erase_if(timedColliderIgnores_,
                [&](const TimedColliderIgnore& ignore) { return ignore.LiftIgnoreTime <= now_; });
  if (Has(Foot)) lastGroundedFrame_ = frame_;
}

bool JCharacterController::ShouldStartPunching() const {
  return Can(CharacterAbility::Punch) && IsMovingForward() && Has(Foot | FootSide) && !hitObject_ &&
         !hitBouncy_ && (Has(HeadSide) || !HitTestMiniJump());
}

// The first rule that holds decides.
CharacterState JCharacterController::NextState() const {
  // This only chooses and changes nothing. The order of the tests is their priority: with
  // something overhead, Normal becomes Crouching even if a jump is asked for.
  const bool grounded = Has(Foot), head = Has(Head),
             startsClimbing = isOverClimbable_ && pendingAction_.Type == Action::ClimbUp;
  switch (state_) {
    case Normal:
      if (shouldTeleport_) return Teleporting;
      if (head) return Crouching;
      if (!grounded) return Falling;
      if (startsClimbing) return ClimbingObject;
      if (ShouldStartJump()) return Jumping;
      if (ShouldStartPunching()) return Punching;
      return ShouldClimbWallFromGround() ? ClimbingWall : Normal;
    case Jumping:
      if (shouldTeleport_) return Teleporting;
      if (didBounce_) return Falling;
      // Flight needs a full jump with the head free and dry, that has been rising for more than
      // 0.35.
      if (!skipFlight_ && Can(CharacterAbility::Fly) && !head && !isInWater_ && !isMiniJump_ && jumpingUp_ &&
          now_ - jumpingUpStarted_ > kFlyingJumpUp)
        return Flying;
      if (ShouldClimbRoof()) return ClimbingCeiling;
      if (ShouldClimbWallFromAir()) return ClimbingWall;
      if (startsClimbing && !head) return ClimbingObject;
      return velocity_.y < -0.01f || (!jumpStarted_ && grounded) ? Falling : Jumping;
    case Falling:
      if (ShouldClimbRoof() && !didBounce_) return ClimbingCeiling;
      if (ShouldStartJump() || (!head && SwimJumpValid())) return Jumping;
      if (startsClimbing && !head) return ClimbingObject;
      if (shouldTeleport_) return Teleporting;
      if (head && IsTransportAbove()) return Crouching;
      // A bounce keeps it falling although it touches the ground, so Report does not announce a
      // landing.
      if (grounded && !didBounce_) return Normal;
      return ShouldClimbWallFromAir() ? ClimbingWall : Falling;
    case Flying:
      if (shouldTeleport_) return Teleporting;
      if (!head && SwimJumpValid()) return Jumping;
      if (grounded) return Normal;
      return now_ - stateStarted_ >= kFlying || didBounce_ ? Falling : Flying;
    case Crouching:
      // A target level with the feet or below takes it at once. One above waits for a jump or a
      // bounce, except in the first three frames counted from exitTeleportUpFrame_.
      if (shouldTeleport_ && (teleportPosition_.y <= data_.Position.y || frame_ - exitTeleportUpFrame_ < 3 ||
                              IsAsked(lastJumpTime_) || didBounce_))
        return Teleporting;
      return head ? Crouching : grounded ? Normal : Falling;
    case Punching:
      return grounded && now_ - stateStarted_ < kPunch ? Punching : grounded ? Normal : Falling;
    case ClimbingWall:
      return NextOnWall();
    case ClimbingCeiling:
      return shouldTeleport_ ? Teleporting : ShouldClimbRoof() ? ClimbingCeiling : Falling;
    case SwingingUp:
      // Once on the ledge only time ends the swing; before that, losing the wall or the room above
      // lets it fall.
      if (SwingTime() >= kSwingingUp) return Normal;
      if (swingingUpSecondPhase_) return SwingingUp;
      return (ShouldClimbWallFromAir() || ShouldClimbWallFromGround()) && HasRoomAt(SwingUpOffset())
                 ? SwingingUp
                 : Falling;
    case Teleporting:
      return !wasTeleported_ ? Teleporting : head ? Crouching : Normal;
    case ClimbingObject:
      return NextOnObject();
  }
  return state_;
}

CharacterState JCharacterController::NextOnWall() const {
  if (shouldTeleport_) return Teleporting;
  if (ShouldClimbRoof()) return ClimbingCeiling;
  const bool holds = ShouldClimbWallFromAir() || ShouldClimbWallFromGround();
  // At the top the wall may no longer hold it; it stays on so that it can still swing up.
  if (!holds && !Has(Foot) && !reachedWallTop_) return Falling;
  if (!holds && Has(Foot)) return Normal;
  // Swinging up takes a push forward or a belt carrying it upwards, and room on the ledge; without
  // them it just hangs on.
  return (IsMovingForward() || conveyorVector_.y > 0) && HasRoomAt(SwingUpOffset()) ? SwingingUp
                                                                                    : ClimbingWall;
}

CharacterState JCharacterController::NextOnObject() const {
  if (shouldTeleport_) return Teleporting;
  if (ShouldClimbRoof()) return ClimbingCeiling;
  if (ShouldStartJumpOffGround()) return Jumping;
  // A jump that could not start above still makes it let go.
  if (!isOverClimbable_ || IsAsked(lastJumpTime_) || IsAsked(lastMiniJumpTime_)) return Falling;
  return isClimbingDown_ && Has(Foot) ? Normal : ClimbingObject;
}

void JCharacterController::TransitionToState(CharacterState next) {
  if (next == state_) return;
  // Has to run before state_ changes, since Enter and StartJump look at the state being left.
  Enter(next);
  const CharacterState left = std::exchange(state_, next);
  stateStarted_ = now_;
  if (left == Jumping) StopJump();
  if (left == Teleporting) {
    // On arrival, outside forces are held off for 0.63 and an action asked for before is
    // forgotten.
    disableExternalForcesUntil_ = now_ + 0.63;
    pendingAction_ = {};
  }
  // Puts a side back into the saved direction, where 0 stands for climbing an object.
  if (left == ClimbingObject) Face(facing_);
}

void JCharacterController::Enter(CharacterState next) {
  switch (next) {
    case Jumping:
      return StartJump();
    case Falling:
      // For a moment after letting go of a wall, steering cannot push it straight back.
      if (state_ == ClimbingWall) disableAirControlUntil_ = now_ + 0.14;
      // A finger held high through the fall must not jump on landing; Drag arms the jump again
      // once the finger is lower.
      jumpPanAlreadyActivated_ = true;
      break;
    case Flying:
      // Drops the speed left from the jump, so flight starts level.
      velocity_.y = 0;
      break;
    case Punching:
      OnEvent(*this, CharacterEvent::Punch);
      break;
    case SwingingUp:
      swingingUpSecondPhase_ = false;
      swingsInWater_ = isInWater_;
      velocity_ = {};
      break;
    case ClimbingWall:
    case ClimbingCeiling:
    case ClimbingObject:
      velocity_ = conveyorVector_ = {};
      if (next != ClimbingObject) break;
      // Forgets old jump requests too, which NextOnObject would otherwise take as a wish to let
      // go.
      StopJump();
      OnEvent(*this, CharacterEvent::Climb);
      break;
    case Teleporting:
      StartTransport();
      break;
    default:
      break;
  }
}

void JCharacterController::StartJump() {
  jumpStarted_ = true;
  jumpingUp_ = false;
  velocity_.y = 0;
  // The wish to jump straight up is used up only when leaving a climbed object.
  jumpsStraightUp_ = state_ == ClimbingObject && std::exchange(climbToJumpUp_, false);
  if (state_ == ClimbingObject) {
    skipFlight_ = true;
    isMiniJump_ = false;
    // Such a jump has no delay, as its start is moved back by it. From the top it pushes for 0.08
    // * 1.5 = 0.12. The return also skips the Jump event.
    jumpStartedTime_ = lastJumpTime_ - blueprint_.JumpDelay;
    jumpRemaining_ = kJumpDuration * (jumpsStraightUp_ ? blueprint_.JumpFromClimbableTopMultiplier : 1);
    return;
  }
  // For a stroke in water these are left to UpdateStates, which sets them right after this
  // transition.
  if (Has(Head) || !SwimJumpValid()) {
    jumpStartedTime_ = now_;
    jumpRemaining_ = kJumpDuration;
    skipFlight_ = false;
    // The later of the two requests decides which jump it is.
    isMiniJump_ = lastMiniJumpTime_ > lastJumpTime_;
  }
  OnEvent(*this, CharacterEvent::Jump);
}

void JCharacterController::StopJump() {
  jumpStarted_ = false;
  jumpRemaining_ = 0;
  // Old requests are moved far into the past, so that they cannot start another jump.
  jumpStartedTime_ = lastJumpTime_ = lastMiniJumpTime_ = kLongAgo;
}

// What others hear and see of it.
void JCharacterController::Report() {
  if (state_ == Normal && previousState_ == Falling) OnEvent(*this, CharacterEvent::Land);
  // The count is read and zeroed only as a fall begins, so one removed jelly surprises once.
  if (state_ == Falling && previousState_ != Falling && std::exchange(jellyWasRemovedNearby_, 0) > 0)
    OnEvent(*this, CharacterEvent::Surprise);
  if (isInWater_ != wasInWater_)
    OnEvent(*this, isInWater_ ? CharacterEvent::EnterWater : CharacterEvent::LeaveWater);
  if (isStuck_ != wasStuck_) OnEvent(*this, isStuck_ ? CharacterEvent::Stuck : CharacterEvent::Released);
  // Holding one direction counts once; pressing again after a pause or turning round counts anew.
  const bool triesAnew =
      pendingAction_.Type != lastAction_.Type &&
      (pendingAction_.Type == Action::MoveLeft || pendingAction_.Type == Action::MoveRight);
  if (isStuck_ && triesAnew) OnEvent(*this, CharacterEvent::StuckMove);
}

// --- Steered by a finger

CharacterActionType JCharacterController::GetContextualActionType() const {
  // Worked out at the end of Tick and used by Drag until the next one. The first match wins, so
  // climbing on is offered before dropping.
  if (state_ == Punching || state_ == SwingingUp || wasTeleported_) return Action::None;
  if (isOverClimbable_ && IsClimbableAbove() && !ShouldClimbRoof() && !IsTouchingClimbingCharacter())
    return Action::ClimbUp;
  if (state_ == ClimbingWall || state_ == ClimbingCeiling) return Action::Drop;
  if (isInWater_) return now_ - lastPerformedSwimTime_ > kBetweenSwimStrokes ? Action::Swim : Action::None;
  // Shortly after leaving the ground a jump is still offered: last grounded in frame 100, it is
  // there in 103 and gone in 104.
  return state_ == Falling && frame_ - lastGroundedFrame_ > 3 ? Action::None : Action::Jump;
}

void JCharacterController::Drag(Vector2 to, double touchTime, bool mayJumpAgain) {
  isBeingDragged_ = true;
  const Vector2 d = to - data_.Position;
  // All actions of one call share a touch time, so their type decides between them: a MoveRight
  // asked for first gives way to ClimbUp.
  auto perform = [&](Action type) { PerformAction({type, touchTime}); };
  const Action context = availableContextualActionType_,
               forward = facing_ < 0 ? Action::MoveLeft : Action::MoveRight,
               back = facing_ < 0 ? Action::MoveRight : Action::MoveLeft;
  // On something climbable the finger must go further sideways, so that climbing does not drift
  // into walking.
  const float side = context == Action::ClimbUp ? 2 : 0.3f;
  if (state_ == ClimbingWall) {
    // On a wall, up and down are asked for as forward and back: facing right, a finger 2 below the
    // feet gives MoveLeft.
    if (d.y < -1)
      perform(back);
    else if (d.x * static_cast<float>(facing_) > side || d.y > 1)
      perform(forward);
  } else if (d.y > -1 && std::abs(d.x) > side) {
    perform(d.x < 0 ? Action::MoveLeft : Action::MoveRight);
  }
  if (context == Action::Swim) {
    if (d.y > 2) perform(Action::Swim);
  } else if (context == Action::ClimbUp) {
    // Between 1 below and 2 above the feet it asks for no climbing.
    if (d.y > 2 || d.y < -1) perform(d.y > 2 ? Action::ClimbUp : Action::ClimbDown);
  } else if (context == Action::Drop) {
    bool away = state_ == ClimbingCeiling ? d.y < -1 : d.x * static_cast<float>(facing_) < -2;
    if (away) perform(Action::Drop);
  } else if (state_ != ClimbingWall) {
    // A drag that starts high does not jump: the first at 3 does nothing, going down to 1 arms it
    // if mayJumpAgain is set, and going back to 3 jumps once.
    if (!std::exchange(panStarted_, true)) jumpPanAlreadyActivated_ = true;
    if (d.y > 2 && state_ == Normal && !std::exchange(jumpPanAlreadyActivated_, true)) perform(Action::Jump);
    if (d.y < 2 && mayJumpAgain && state_ == Normal) jumpPanAlreadyActivated_ = false;
  }
}

}  // namespace Jiggum
