#include "modules/Creakhall/player/MovementControllerRail.h"

#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/physics3d/Physics3D.h"
#include "modules/Creakhall/house/LevelManager.h"
#include "modules/Creakhall/house/STTouchPriority.h"
#include "modules/Creakhall/sounds/AudioHub.h"
#include "modules/Creakhall/utils/Utils.h"
#include "toolkit/touch/RoradeVoriz.h"

using namespace engine;
using Toolkit::STTouch;
using Toolkit::STTouchState;

namespace Creakhall {

static constexpr float kLongestFling = 30, kLongestMovement = 100;  // pixels a frame

static Vector2 Shortened(Vector2 v, float longest) {
  return v.Length() > longest ? v.Normalized() * longest : v;
}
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
  _railMovementInfo.position = _posOnNotHeadbob = Owner().Position();
  if (Ref<Corridor> corridor = Game::RoomAs<Corridor>()) {
    _railMovementInfo.railProgressionIsHorizontalPositive = corridor->railProgressionIsHorizontalPositive;
    CalibrateSpeed();
  }
}

// Five units in front of the player, the corridor keeps up with the finger.
void MovementControllerRail::CalibrateSpeed() {
  const Camera& camera = *Game::Instance()->mainCamera;
  const Vector3 ahead = camera.Owner().Position() + camera.Owner().Forward() * 5;
  const float pixels =
      std::abs(camera.WorldToScreen(ahead + camera.Owner().Right()).x - camera.WorldToScreen(ahead).x);
  _baseMovementSpeed = pixels > 0 ? movementSensibility / pixels : 0;
}

Ref<Toolkit::RudizazevaSpline> MovementControllerRail::GetPlayerSpline() const {
  return _railMovementInfo.rail ? Ref<Toolkit::RudizazevaSpline>(&_railMovementInfo.rail->GetSpline())
                                : nullptr;
}

void MovementControllerRail::SetRailMovementInfo(float time, const Vector3& position,
                                                 const Quaternion& rotation) {
  _railMovementInfo.time = time;
  _railMovementInfo.position = position;
  _railMovementInfo.rotation = rotation;
}

// --- Fingers

void MovementControllerRail::OnTouch(const Toolkit::TouchList& touches) {
  for (STTouch* touch : touches)
    if (touch->State == STTouchState::Press && !touch->Used) {
      touch->Used = true;
      StartTouchFromElsewhere(*touch);
      break;
    }
  std::erase_if(_activeTouches, [this](const Ref<STTouch>& touch) {
    if (!touch->Ended()) return false;
    OnTouchEnd(*touch);
    return true;
  });
}

void MovementControllerRail::StartTouchFromElsewhere(STTouch& touch) {
  _activeTouches.push_back(&touch);
  sfxSplitCurrentPosition = 0;
}

void MovementControllerRail::OnTouchEnd(const STTouch& touch) {
  _lastTouchDelta = Shortened(touch.PrevPosition - touch.Position, kLongestFling);
}

MovementControllerRail::Vector2 MovementControllerRail::FollowTouches(bool atRailEnd) {
  if (_activeTouches.empty()) {
    _verticalPositionOffsetTarget = _horizontalPositionOffsetTarget = 0;
    return {};
  }
  Vector2 way;
  for (const Ref<STTouch>& touch : _activeTouches) way = FollowTouch(*touch, atRailEnd);
  return _previousMovement = way;
}

MovementControllerRail::Vector2 MovementControllerRail::WalkBySteepDrags(Vector2 way) {
  if (way == Vector2()) return way;
  const float steep = way.x == 0 ? 1 : Clamp01((std::abs(way.y / way.x) - 0.5f) * 2),
              backwards = way.y > 0 ? 1 : 1 + 0.5f * std::min(-way.y, 1.0f);
  return {way.x - 2 * steep * way.y * backwards, way.y * (1 - steep)};
}

// A finger that stops or turns round ends the glide.
MovementControllerRail::Vector2 MovementControllerRail::FollowTouch(const STTouch& touch, bool atRailEnd) {
  if (std::abs(Utils::ScreenShare(touch.Position - touch.StartPosition).x) > 0.1f)
    _firstStepMoveDirection = FirstStepMoveDirection::None;
  Vector2 way = touch.PrevPosition - touch.Position;
  if (topFloorCorridorTest && _railMovementInfo.time > 0.2f) way = WalkBySteepDrags(way);
  const Vector2 share = Utils::ScreenShare(way);
  _verticalPositionOffsetTarget = Clamp(_verticalPositionOffsetTarget - 2 * share.y, -0.4f, 1.7f);
  if (atRailEnd || std::abs(_horizontalPositionOffsetTarget) < 0.01f)
    _horizontalPositionOffsetTarget = Clamp(_horizontalPositionOffsetTarget - share.x, -1.0f, 1.0f);
  if (std::abs(way.x) > 1)
    _movementMagnitude = std::min(5.0f, _movementMagnitude + std::abs(way.x) * Time::DeltaTime() * 0.5f);
  if (!atRailEnd && (Approximately(way.x, 0) || way.x * _previousMovement.x < 0)) {
    _movementMagnitude = 0;
    _lastTouchDelta = {};
  }
  return way;
}

// --- Every frame

// Out of the door that he came through.
float MovementControllerRail::TakeFirstStep() {
  if (_firstStepMoveDirection == FirstStepMoveDirection::None || LevelManager::Instance()->IsLoadingScene())
    return 0;
  const float side = _firstStepMoveDirection == FirstStepMoveDirection::Right ? 1 : -1;
  _firstStepCurrentTime += Time::DeltaTime() / firstStepMovementTime;
  if (_firstStepCurrentTime > firstStepMovementTime) {
    _firstStepMoveDirection = FirstStepMoveDirection::None;
    _firstStepCurrentTime = 1;
  }
  return side * firstStepMovementCurve(_firstStepCurrentTime);
}

bool MovementControllerRail::IsAtRailEnd() const {
  return !_railMovementInfo.railIsLoop && (_railMovementInfo.time < 0.01f || _railMovementInfo.time > 0.99f);
}

void MovementControllerRail::Tick() {
  if (!canMove) {
    _lastTouchDelta = {};
    return;
  }
  float firstStep = TakeFirstStep();
  const bool atRailEnd = IsAtRailEnd();
  Vector2 way = FollowTouches(atRailEnd);
  if (LevelManager::Instance()->IsPreparingToLoadLevel()) way.x = firstStep = 0;
  const Quaternion sway = Sway();
  const Vector2 movement = Shortened(way + _lastTouchDelta + Vector2(firstStep, 0), kLongestMovement);
  _lastTouchDelta = Lerp(_lastTouchDelta, Vector2(), runDampening * Time::DeltaTime());
  const float lookGoal = atRailEnd ? 0 : Clamp(-50 * Utils::ScreenShare(movement).x, -5.0f, 5.0f);
  _movementMagnitude = Approach(_movementMagnitude, 0, 2);
  const float duration = movementMagnitudeCurve.Duration(), low = _verticalPositionOffset;
  const float run =
      movementMagnitudeCurve(Clamp01(0.5f * _movementMagnitude)) / (duration > 0 ? duration : 1);
  const float slowDown = Clamp(1 - 0.5f * low, 0.2f, 1.0f) * Clamp(1 + 2 * low, 0.6f, 1.0f);
  _railMovementInfo = RailManager::Instance()->ResolveRailMovement(
      _railMovementInfo, movement * (run * slowDown * _splineMovementSpeedValue * _baseMovementSpeed),
      Owner().Forward());
  Creak();
  const Quaternion stairs = WalkStairs();
  MoveOffsets();
  PlaceRig(sway * stairs, lookGoal);
}

// Who looks at the floor while he walks sways like a small child.
Quaternion MovementControllerRail::Sway() {
  const float reach = 1.5f * _verticalPositionOffset;
  if (0.5f * _verticalPositionOffset > 0.01f) {
    const float gone = Distance(_posOnNotHeadbob, Owner().Position());
    _headBobAngle = Approach(_headBobAngle, PingPong(reach * gone, reach) - reach / 2, 4);
  } else {
    _posOnNotHeadbob = Owner().Position();
    _headBobAngle = Approach(_headBobAngle, 0, 8);
  }
  return Quaternion::AngleAxis(_headBobAngle, {0, 0, 1});
}

void MovementControllerRail::Creak() {
  timeInterval += Time::DeltaTime();
  if (_movementMagnitude < sfxCurveSplitDistance + sfxSplitCurrentPosition ||
      timeInterval <= Random::Range(2.5f, 6.0f))
    return;
  AudioManager::PlayEffect(Sound(&AudioHub::floorSqueakGroup));
  timeInterval = 0;
  sfxSplitCurrentPosition = _movementMagnitude;
}

Quaternion MovementControllerRail::WalkStairs() {
  const Vector3& place = _railMovementInfo.position;
  float goal = 0;
  if (_walkingStairsValue > 0) {
    if (RaycastHit3D step =
            Physics3D::Raycast({place + Vector3(0, 1, 0), {0, -1, 0}}, 10, {.layers = stairsLayer}))
      goal = place.y - step.point.y - 0.3f;
    deltaStairsLength += std::abs(place.x - previousX);
    if (deltaStairsLength > Random::Range(7.0f, 10.0f)) {
      AudioManager::PlayEffect(Sound(&AudioHub::stairsCreakingGroup));
      deltaStairsLength = 0;
    }
    previousX = place.x;
  }
  _verticalOffsetOnStairs =
      MoveTowards(_verticalOffsetOnStairs, goal, Time::DeltaTime() * (2 * _movementMagnitude + 5));
  if (std::abs(_verticalOffsetOnStairs - goal) > 0.1f)
    _headBounceAngleOnStairs = _verticalOffsetOnStairs >= goal ? 1.6f : -1.6f;
  _headBounceAngleOnStairsSmoothed = Approach(_headBounceAngleOnStairsSmoothed, _headBounceAngleOnStairs, 12);
  _headBounceAngleOnStairs = Approach(_headBounceAngleOnStairs, 0, 10 * (_movementMagnitude + 1));
  return Quaternion::AngleAxis(_headBounceAngleOnStairsSmoothed, {1, 0, 0});
}

void MovementControllerRail::MoveOffsets() {
  float& low = _verticalPositionOffset;
  low = _activeTouches.empty()
            ? MoveTowards(low, _verticalPositionOffsetTarget, Time::DeltaTime() * (low < 0 ? 4 : 5))
            : Approach(low, _verticalPositionOffsetTarget, 14);
  _horizontalPositionOffset = Approach(_horizontalPositionOffset, _horizontalPositionOffsetTarget, 14);
}

void MovementControllerRail::PlaceRig(const Quaternion& swaying, float lookGoal) {
  const LevelManager& levels = *LevelManager::Instance();
  const Vector3 offset =
      Quaternion::LookRotation(Owner().Forward(), Owner().Up()) *
      Vector3(-_horizontalPositionOffset, -_verticalPositionOffset - _verticalOffsetOnStairs, 0);
  Vector3 place = Lerp(Owner().Position(), _railMovementInfo.position + offset, velocity * Time::DeltaTime());
  if (levels.IsPreparingToLoadLevel() && levels.ShouldUseTargetPosition())
    place = Lerp(place, levels.GetTargetPosition(), levels.GetTransitionAmount() * 0.05f);
  Owner().SetPosition(place);
  _horizontalLookRotationAngle = Approach(_horizontalLookRotationAngle, lookGoal, 10);
  const Quaternion goal = _railMovementInfo.rotation *
                          Quaternion::AngleAxis(-_horizontalLookRotationAngle, {0, 1, 0}) *
                          Quaternion::AngleAxis(-2 * _verticalPositionOffset, {1, 0, 0}) * swaying;
  Owner().SetRotation(Slerp(Owner().Rotation(), goal, velocity * Time::DeltaTime()));
}

// --- What the place is like

void SplineValuesToCharacter::Fields(FieldVisitor& f) {
  f("characterMovement", characterMovement), f("stairsValue", stairsValue);
  f("movementSpeedValue", movementSpeedValue);
}

void SplineValuesToCharacter::Setup() {
  const Ref<Character>& character = Game::Instance()->character;
  if (!characterMovement && character) characterMovement = character->movement.As<MovementControllerRail>();
}

void SplineValuesToCharacter::Tick() {
  if (!characterMovement) return;
  const float t = characterMovement->GetPlayerSplineTime();
  if (stairsValue) characterMovement->SetWalkingStairsValue(stairsValue->Evaluate(t));
  if (movementSpeedValue) characterMovement->SetMovementSpeedValue(movementSpeedValue->Evaluate(t));
}

}  // namespace Creakhall
