/*
 * Turns fingers into steps along a rail and places the player there. Touches come in through
 * OnTouch or StartTouchFromElsewhere and are kept until they end; Tick then reads how far they
 * went, adds the glide and the first step, and scales the sum by a pace. RailManager turns that
 * into a new place and rotation, which PlaceRig approaches together with the offsets for
 * stretching, crouching, stairs and swaying. The offsets have targets that the fingers set and
 * current values that follow them, so nothing jumps.
 */
#include "modules/Creakhall/player/MovementControllerRail.h"

#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/physics3d/Physics3D.h"
#include "modules/Creakhall/game/LevelManager.h"
#include "modules/Creakhall/game/Utils.h"
#include "modules/Creakhall/sounds/AudioHub.h"
#include "modules/Creakhall/touch/STTouchPriority.h"
#include "toolkit/touch/RoradeVoriz.h"

using namespace engine;
using Toolkit::STTouch;
using Toolkit::STTouchState;

namespace Creakhall {

static constexpr float kLongestFling = 30, kLongestMovement = 100;  // pixels a frame

static Vector2 Shortened(Vector2 v, float longest) {
  return v.Length() > longest ? v.Normalized() * longest : v;
}
// Covers a share of what is left, not a fixed distance: at speed 10 and 0.02 seconds a frame, a
// fifth of the way.
static float Approach(float from, float to, float speed) { return Lerp(from, to, speed * Time::DeltaTime()); }

void MovementControllerRail::Fields(FieldVisitor& f) {
  f("movementSensibility", movementSensibility), f("velocity", velocity), f("runDampening", runDampening);
  f("movementMagnitudeCurve", movementMagnitudeCurve);
  f("stairsLayer", stairsLayer), f("topFloorCorridorTest", topFloorCorridorTest), f("canMove", canMove);
  f("firstStepMovementCurve", firstStepMovementCurve);
  f("firstStepMovementTime", firstStepMovementTime), f("sfxCurveSplitDistance", sfxCurveSplitDistance);
}

void MovementControllerRail::Setup() {
  Toolkit::RoradeVoriz::Instance()->AddTouchDelegate({this, &MovementControllerRail::OnTouch},
                                                     STTouchPriority::PLAYER);
  // As long as no rail is set, RailManager looks for the one closest to this position.
  railMovementInfo_.position = posOnNotHeadbob_ = Owner().Position();
  if (Ref<Corridor> corridor = Game::RoomAs<Corridor>()) {
    railMovementInfo_.railProgressionIsHorizontalPositive = corridor->railProgressionIsHorizontalPositive;
    corridorSpline_ = corridor->navigationSpline;
    CalibrateSpeed();
  }
}

// Five units in front of the player, the corridor keeps up with the finger.
void MovementControllerRail::CalibrateSpeed() {
  const Camera& camera = *Game::Instance()->mainCamera;
  const Vector3 ahead = camera.Owner().Position() + camera.Owner().Forward() * 5;
  const float pixels =
      std::abs(camera.WorldToScreen(ahead + camera.Owner().Right()).x - camera.WorldToScreen(ahead).x);
  // If one unit to the side covers 200 pixels and the sensibility is 1, a pixel is worth 0.005
  // units. Setup measures this only where there is a corridor; elsewhere the factor stays 0 and
  // movement has no effect on the rail.
  baseMovementSpeed_ = pixels > 0 ? movementSensibility / pixels : 0;
}

float MovementControllerRail::GetPlayerSplineTime() const {
  const Ref<Toolkit::RudizazevaSpline> spline = GetPlayerSpline();
  return !spline || !corridorSpline_ || spline == corridorSpline_
             ? railMovementInfo_.time
             : corridorSpline_->ClosestTimeFromPoint(railMovementInfo_.position);
}

Ref<Toolkit::RudizazevaSpline> MovementControllerRail::GetPlayerSpline() const {
  return railMovementInfo_.rail ? Ref<Toolkit::RudizazevaSpline>(&railMovementInfo_.rail->GetSpline())
                                : nullptr;
}

void MovementControllerRail::SetRailMovementInfo(float time, const Vector3& position,
                                                 const Quaternion& rotation) {
  railMovementInfo_.time = time;
  railMovementInfo_.position = position;
  railMovementInfo_.rotation = rotation;
}

// --- Fingers

void MovementControllerRail::OnTouch(const Toolkit::TouchList& touches) {
  // While he is led, fingers are forgotten at once, so none of them takes over afterwards.
  if (Room::movePlayerAutomatically) return activeTouches_.clear();
  for (STTouch* touch : touches)
    if (touch->State == STTouchState::Press && !touch->Used) {
      // Marked as used so that others who heed the mark leave it alone. One call takes in one new
      // finger at most.
      touch->Used = true;
      StartTouchFromElsewhere(*touch);
      break;
    }
  // The end of a touch must be handled before it is dropped, as its last step becomes the glide.
  std::erase_if(activeTouches_, [this](const Ref<STTouch>& touch) {
    if (!touch->Ended()) return false;
    OnTouchEnd(*touch);
    return true;
  });
}

void MovementControllerRail::StartTouchFromElsewhere(STTouch& touch) {
  if (Room::movePlayerAutomatically) return;
  activeTouches_.push_back(&touch);
  // A new finger lets the floor creak again from a lower magnitude, see Creak.
  sfxSplitCurrentPosition_ = 0;
}

void MovementControllerRail::OnTouchEnd(const STTouch& touch) {
  // Old minus new position, as in FollowTouch: he moves against the finger, because it pulls the
  // corridor and not him.
  lastTouchDelta_ = Shortened(touch.PrevPosition - touch.Position, kLongestFling);
}

MovementControllerRail::Vector2 MovementControllerRail::FollowTouches(bool atRailEnd) {
  if (activeTouches_.empty()) {
    // With no finger left the targets return to 0, which makes the stretched or lowered view
    // spring back.
    verticalPositionOffsetTarget_ = horizontalPositionOffsetTarget_ = 0;
    return {};
  }
  Vector2 way;
  // Each finger changes the offsets and the magnitude, but only the way of the last one is walked.
  for (const Ref<STTouch>& touch : activeTouches_) way = FollowTouch(*touch, atRailEnd);
  return previousMovement_ = way;
}

MovementControllerRail::Vector2 MovementControllerRail::WalkBySteepDrags(Vector2 way) {
  if (way == Vector2()) return way;
  // Steepness is 0 up to half as high as wide and 1 from equal height on. A way of (10, 7.5) has
  // 0.5 and becomes (10 - 7.5, 3.75) = (2.5, 3.75). With (0, -4) steepness is 1 and backwards 1.5,
  // which gives (12, 0).
  const float steep = way.x == 0 ? 1 : Clamp01((std::abs(way.y / way.x) - 0.5f) * 2),
              backwards = way.y > 0 ? 1 : 1 + 0.5f * std::min(-way.y, 1.0f);
  return {way.x - 2 * steep * way.y * backwards, way.y * (1 - steep)};
}

// A finger that stops or turns round ends the glide.
MovementControllerRail::Vector2 MovementControllerRail::FollowTouch(const STTouch& touch, bool atRailEnd) {
  // A drag that gets this far sideways takes over from the first step.
  if (std::abs(Utils::ScreenShare(touch.Position - touch.StartPosition).x) > 0.1f)
    firstStepMoveDirection_ = FirstStepMoveDirection::None;
  Vector2 way = touch.PrevPosition - touch.Position;
  if (topFloorCorridorTest && railMovementInfo_.time > 0.2f) way = WalkBySteepDrags(way);
  const Vector2 share = Utils::ScreenShare(way);
  // A bigger value is lower, as PlaceRig subtracts it: from 0.4 above the rail to 1.7 below it.
  verticalPositionOffsetTarget_ = Clamp(verticalPositionOffsetTarget_ - 2 * share.y, -0.4f, 1.7f);
  // Away from an end, a target that has left the zone around 0 stays where it is until the fingers
  // are gone; at an end it follows all the way.
  if (atRailEnd || std::abs(horizontalPositionOffsetTarget_) < 0.01f)
    horizontalPositionOffsetTarget_ = Clamp(horizontalPositionOffsetTarget_ - share.x, -1.0f, 1.0f);
  // A way of 40 pixels in a frame of 0.02 seconds adds 0.4. Tick lets the magnitude fade, so only
  // steady pulling keeps it up.
  if (std::abs(way.x) > 1)
    movementMagnitude_ = std::min(5.0f, movementMagnitude_ + std::abs(way.x) * Time::DeltaTime() * 0.5f);
  // previousMovement_ still holds the way of the last frame here, since FollowTouches writes it
  // after its loop. A change of sign gives a negative product. At a rail's end the finger may rest
  // without losing the magnitude.
  if (!atRailEnd && (Approximately(way.x, 0) || way.x * previousMovement_.x < 0)) {
    movementMagnitude_ = 0;
    lastTouchDelta_ = {};
  }
  return way;
}

// --- Every frame

// Out of the door that he came through.
float MovementControllerRail::TakeFirstStep() {
  // While a scene loads the clock of the step stands still, so that none of it is lost unseen.
  if (firstStepMoveDirection_ == FirstStepMoveDirection::None || LevelManager::Instance()->IsLoadingScene())
    return 0;
  const float side = firstStepMoveDirection_ == FirstStepMoveDirection::Right ? 1 : -1;
  firstStepCurrentTime_ += Time::DeltaTime() / firstStepMovementTime;
  if (firstStepCurrentTime_ > firstStepMovementTime) {
    firstStepMoveDirection_ = FirstStepMoveDirection::None;
    firstStepCurrentTime_ = 1;
  }
  return side * firstStepMovementCurve(firstStepCurrentTime_);
}

bool MovementControllerRail::IsAtRailEnd() const {
  // A loop has no end, whatever its time.
  return !railMovementInfo_.railIsLoop && (railMovementInfo_.time < 0.01f || railMovementInfo_.time > 0.99f);
}

// The order matters: the fingers set targets and magnitude, from which the pace is made; the rail
// then gives the new place, which WalkStairs measures against the steps; PlaceRig comes last
// because it uses all of it.
void MovementControllerRail::Tick() {
  if (!canMove) {
    // Without this, an old glide would carry him off as soon as he may move again.
    lastTouchDelta_ = {};
    return;
  }
  float firstStep = TakeFirstStep();
  const bool atRailEnd = IsAtRailEnd();
  Vector2 way = FollowTouches(atRailEnd);
  if (LevelManager::Instance()->IsPreparingToLoadLevel()) way.x = firstStep = 0;
  const Quaternion sway = Sway();
  // The glide counts in full in this frame and shrinks afterwards, by 8 percent at a dampening of
  // 4 and 0.02 seconds.
  Vector2 movement = Shortened(way + lastTouchDelta_ + Vector2(firstStep, 0), kLongestMovement);
  lastTouchDelta_ = Lerp(lastTouchDelta_, Vector2(), runDampening * Time::DeltaTime());
  // A share of 0.04 asks for -2 degrees; from 0.1 on it stays at 5 to either side.
  const float lookGoal = atRailEnd ? 0 : Clamp(-50 * Utils::ScreenShare(movement).x, -5.0f, 5.0f);
  movementMagnitude_ = Approach(movementMagnitude_, 0, 2);
  const float duration = movementMagnitudeCurve.Duration(), low = verticalPositionOffset_;
  const float run =
      movementMagnitudeCurve(Clamp01(0.5f * movementMagnitude_)) / (duration > 0 ? duration : 1);
  // Full pace at offset 0. At 1.7 the first factor would be 0.15 and is held at 0.2; at -0.4 the
  // second one would be 0.2 and is held at 0.6. So both crouching and stretching slow him down.
  float pace = run * (Clamp(1 - 0.5f * low, 0.2f, 1.0f) * Clamp(1 + 2 * low, 0.6f, 1.0f));
  // Being led replaces the pace worked out above, so neither height nor curve slows it.
  if (Room::movePlayerAutomatically) {
    movement.x += 1000 * Room::movePlayerAutomaticallySpeed * Time::DeltaTime();
    pace = movementMagnitude_ = 1;
    horizontalPositionOffsetTarget_ = 0;
  }
  // baseMovementSpeed_ turns pixels into units here; up to this point movement is in pixels.
  railMovementInfo_ = RailManager::Instance()->ResolveRailMovement(
      railMovementInfo_, movement * (pace * splineMovementSpeedValue_ * baseMovementSpeed_),
      Owner().Forward());
  Creak();
  const Quaternion stairs = WalkStairs();
  MoveOffsets();
  PlaceRig(sway * stairs, lookGoal);
}

// Who looks at the floor while he walks sways like a small child.
Quaternion MovementControllerRail::Sway() {
  const float reach = 1.5f * verticalPositionOffset_;
  // The distance is counted from where he last stood upright. Each unit walked swings the head
  // from one side to the other, however low he is; only the width grows: at offset 1 reach is 1.5,
  // so the angle runs from -0.75 to 0.75.
  if (0.5f * verticalPositionOffset_ > 0.01f) {
    const float gone = Distance(posOnNotHeadbob_, Owner().Position());
    headBobAngle_ = Approach(headBobAngle_, PingPong(reach * gone, reach) - reach / 2, 4);
  } else {
    posOnNotHeadbob_ = Owner().Position();
    headBobAngle_ = Approach(headBobAngle_, 0, 8);
  }
  return Quaternion::AngleAxis(headBobAngle_, {0, 0, 1});
}

void MovementControllerRail::Creak() {
  timeInterval_ += Time::DeltaTime();
  // Two things must hold: the magnitude has risen by the split distance since the last creak or
  // new finger, and enough time has passed. After a creak at 1.5 with a distance of 1, the next
  // one needs 2.5. The time limit is drawn anew at each check, which keeps the creaks irregular.
  if (movementMagnitude_ < sfxCurveSplitDistance + sfxSplitCurrentPosition_ ||
      timeInterval_ <= Random::Range(2.5f, 6.0f))
    return;
  AudioManager::PlayEffect(Sound(&AudioHub::floorSqueakGroup));
  timeInterval_ = 0;
  sfxSplitCurrentPosition_ = movementMagnitude_;
}

Quaternion MovementControllerRail::WalkStairs() {
  const Vector3& place = railMovementInfo_.position;
  float goal = 0;
  if (walkingStairsValue_ > 0) {
    // The ray starts one unit above the rail so that a step slightly higher than it is found too.
    // With the rail at 2 and the step at 1.5 the goal is 0.2 lower. If nothing is hit, the goal
    // stays 0.
    if (RaycastHit3D step =
            Physics3D::Raycast({place + Vector3(0, 1, 0), {0, -1, 0}}, 10, {.layers = stairsLayer}))
      goal = place.y - step.point.y - 0.3f;
    deltaStairsLength_ += std::abs(place.x - previousX_);
    if (deltaStairsLength_ > Random::Range(7.0f, 10.0f)) {
      AudioManager::PlayEffect(Sound(&AudioHub::stairsCreakingGroup));
      deltaStairsLength_ = 0;
    }
    previousX_ = place.x;
  }
  // From 5 units a second when he stands up to 15 at magnitude 5, so that the height keeps up with
  // a quick walk.
  verticalOffsetOnStairs_ =
      MoveTowards(verticalOffsetOnStairs_, goal, Time::DeltaTime() * (2 * movementMagnitude_ + 5));
  // Each step that is still more than 0.1 away kicks the angle; the lines below smooth the kick
  // and let it die out, which makes one nod for each step.
  if (std::abs(verticalOffsetOnStairs_ - goal) > 0.1f)
    headBounceAngleOnStairs_ = verticalOffsetOnStairs_ >= goal ? 1.6f : -1.6f;
  headBounceAngleOnStairsSmoothed_ = Approach(headBounceAngleOnStairsSmoothed_, headBounceAngleOnStairs_, 12);
  headBounceAngleOnStairs_ = Approach(headBounceAngleOnStairs_, 0, 10 * (movementMagnitude_ + 1));
  return Quaternion::AngleAxis(headBounceAngleOnStairsSmoothed_, {1, 0, 0});
}

void MovementControllerRail::MoveOffsets() {
  float& low = verticalPositionOffset_;
  // Under a finger the height follows closely; without one it returns at an even rate, from 1 to 0
  // in 0.2 seconds.
  low = activeTouches_.empty()
            ? MoveTowards(low, verticalPositionOffsetTarget_, Time::DeltaTime() * (low < 0 ? 4 : 5))
            : Approach(low, verticalPositionOffsetTarget_, 14);
  horizontalPositionOffset_ = Approach(horizontalPositionOffset_, horizontalPositionOffsetTarget_, 14);
}

void MovementControllerRail::PlaceRig(const Quaternion& swaying, float lookGoal) {
  const LevelManager& levels = *LevelManager::Instance();
  // The offsets are meant as seen by the player, so they are turned with him before they are added
  // to the rail's place.
  const Vector3 offset =
      Quaternion::LookRotation(Owner().Forward(), Owner().Up()) *
      Vector3(-horizontalPositionOffset_, -verticalPositionOffset_ - verticalOffsetOnStairs_, 0);
  Vector3 place = Lerp(Owner().Position(), railMovementInfo_.position + offset, velocity * Time::DeltaTime());
  // Before a change of level he is drawn towards its target a little more in each frame, as the
  // transition grows.
  if (levels.IsPreparingToLoadLevel() && levels.ShouldUseTargetPosition())
    place = Lerp(place, levels.GetTargetPosition(), levels.GetTransitionAmount() * 0.05f);
  Owner().SetPosition(place);
  horizontalLookRotationAngle_ = Approach(horizontalLookRotationAngle_, lookGoal, 10);
  // From left to right each turn works within the one before it: the rail's view, the sideways
  // look, the tilt from the height, and last the sway and the bounce.
  const Quaternion goal = railMovementInfo_.rotation *
                          Quaternion::AngleAxis(-horizontalLookRotationAngle_, {0, 1, 0}) *
                          Quaternion::AngleAxis(-2 * verticalPositionOffset_, {1, 0, 0}) * swaying;
  Owner().SetRotation(Slerp(Owner().Rotation(), goal, velocity * Time::DeltaTime()));
}

// --- What the place is like

void SplineValuesToCharacter::Fields(FieldVisitor& f) {
  f("characterMovement", characterMovement), f("stairsValue", stairsValue);
  f("movementSpeedValue", movementSpeedValue);
}

void SplineValuesToCharacter::Setup() {
  const Ref<Character>& character = Game::Instance()->character;
  // One that was set in the fields wins; otherwise the player's walk is taken, if it runs on
  // rails.
  if (!characterMovement && character) characterMovement = character->movement.As<MovementControllerRail>();
}

void SplineValuesToCharacter::Tick() {
  if (!characterMovement) return;
  const float t = characterMovement->GetPlayerSplineTime();
  // Without a curve the walk keeps the value that it has.
  if (stairsValue) characterMovement->SetWalkingStairsValue(stairsValue->Evaluate(t));
  if (movementSpeedValue) characterMovement->SetMovementSpeedValue(movementSpeedValue->Evaluate(t));
}

}  // namespace Creakhall
