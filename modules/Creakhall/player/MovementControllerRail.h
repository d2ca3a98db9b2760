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

  // Of the corridor's own rail, which says what each place sounds and looks like; on others the nearest one.
  float GetPlayerSplineTime() const;
  engine::Ref<Toolkit::RudizazevaSpline> GetPlayerSpline() const;
  float GetMovementMagnitude() const { return movementMagnitude_; }
  void SetRailMovementInfo(float time, const Vector3& position, const engine::Quaternion& rotation);
  void SetFirstStepMovement(FirstStepMoveDirection direction) {
    firstStepMoveDirection_ = direction;
    firstStepCurrentTime_ = 0;
  }
  void SetWalkingStairsValue(float value) { walkingStairsValue_ = value; }
  void SetMovementSpeedValue(float value) { splineMovementSpeedValue_ = value; }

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

  std::vector<engine::Ref<Toolkit::STTouch>> activeTouches_;
  engine::Ref<Toolkit::RudizazevaSpline> corridorSpline_;
  RailMovementInfo railMovementInfo_;
  float baseMovementSpeed_ = 0;  // units a pixel
  float movementMagnitude_ = 0;  // 0..5
  Vector2 previousMovement_, lastTouchDelta_;
  float verticalPositionOffset_ = 0, horizontalPositionOffset_ = 0, verticalPositionOffsetTarget_ = 0,
        horizontalPositionOffsetTarget_ = 0;
  float horizontalLookRotationAngle_ = 0, headBobAngle_ = 0;
  Vector3 posOnNotHeadbob_;
  float walkingStairsValue_ = 0, verticalOffsetOnStairs_ = 0, headBounceAngleOnStairs_ = 0,
        headBounceAngleOnStairsSmoothed_ = 0;
  float timeInterval_ = 0, deltaStairsLength_ = 0, previousX_ = 0, sfxSplitCurrentPosition_ = 0;
  FirstStepMoveDirection firstStepMoveDirection_ = FirstStepMoveDirection::None;
  float firstStepCurrentTime_ = 0, splineMovementSpeedValue_ = 1;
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
