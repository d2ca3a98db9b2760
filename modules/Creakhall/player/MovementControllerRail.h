#pragma once
// The walk along the rails. A finger pulls the corridor past; a quick one lets it glide on. At a rail's end
// the view stretches a little and springs back, down low it sways, and on stairs it bounces.
#include "engine/animation/Curve.h"
#include "modules/Creakhall/player/Character.h"
#include "modules/Creakhall/player/Rail.h"
#include "toolkit/touch/STTouchProxy.h"

namespace Creakhall {

class MovementControllerRail : public MovementController {
 public:
  using Vector2 = engine::Vector2;
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void StartTouchFromElsewhere(Toolkit::STTouch& touch) override;

  float GetPlayerSplineTime() const { return _railMovementInfo.time; }
  engine::Ref<Toolkit::RudizazevaSpline> GetPlayerSpline() const;
  float GetMovementMagnitude() const { return _movementMagnitude; }
  void SetRailMovementInfo(float time, const Vector3& position, const engine::Quaternion& rotation);
  void SetFirstStepMovement(FirstStepMoveDirection direction) {
    _firstStepMoveDirection = direction;
    _firstStepCurrentTime = 0;
  }
  void SetWalkingStairsValue(float value) { _walkingStairsValue = value; }
  void SetMovementSpeedValue(float value) { _splineMovementSpeedValue = value; }

  bool canMove = true;

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  void OnTouchEnd(const Toolkit::STTouch& touch);
  void CalibrateSpeed();
  float TakeFirstStep();
  bool IsAtRailEnd() const;
  Vector2 FollowTouches(bool atRailEnd);
  Vector2 FollowTouch(const Toolkit::STTouch& touch, bool atRailEnd);
  static Vector2 WalkBySteepDrags(Vector2 way);
  engine::Quaternion Sway();
  engine::Quaternion WalkStairs();
  void Creak();
  void MoveOffsets();
  void PlaceRig(const engine::Quaternion& swaying, float lookGoal);

  float movementSensibility = 1, velocity = 1, runDampening = 4;
  engine::Curve movementMagnitudeCurve{"1"};
  uint32_t stairsLayer = 0;
  bool topFloorCorridorTest = false;  // steep drags walk, too
  engine::Curve firstStepMovementCurve;
  float firstStepMovementTime = 1, sfxCurveSplitDistance = 1;

  std::vector<engine::Ref<Toolkit::STTouch>> _activeTouches;
  RailMovementInfo _railMovementInfo;
  float _baseMovementSpeed = 0;  // units a pixel
  float _movementMagnitude = 0;  // 0..5
  Vector2 _previousMovement, _lastTouchDelta;
  float _verticalPositionOffset = 0, _horizontalPositionOffset = 0, _verticalPositionOffsetTarget = 0,
        _horizontalPositionOffsetTarget = 0;
  float _horizontalLookRotationAngle = 0, _headBobAngle = 0;
  Vector3 _posOnNotHeadbob;
  float _walkingStairsValue = 0, _verticalOffsetOnStairs = 0, _headBounceAngleOnStairs = 0,
        _headBounceAngleOnStairsSmoothed = 0;
  float timeInterval = 0, deltaStairsLength = 0, previousX = 0, sfxSplitCurrentPosition = 0;
  FirstStepMoveDirection _firstStepMoveDirection = FirstStepMoveDirection::None;
  float _firstStepCurrentTime = 0, _splineMovementSpeedValue = 1;
};

// Tells the walk what its place on the rail is like.
class SplineValuesToCharacter : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;

 private:
  engine::Ref<MovementControllerRail> characterMovement;                            // none: the player's
  engine::Ref<Toolkit::SplineExtensionValueCurve> stairsValue, movementSpeedValue;  // each may be none
};

}  // namespace Creakhall
