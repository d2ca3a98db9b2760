#pragma once
// Goes to and fro through the place where it belongs. Where it is follows from the world's play time, so that
// all platforms keep in step.
#include "engine/core/Math.h"
#include "modules/Jiggum/jellies/Jelly.h"

namespace Jiggum {

class MovingPlatform {
 public:
  static constexpr uint8_t DefaultMovementGridPosition = 18;
  // The two saved bytes: where in its cycle it is, in steps of two seconds, and its farthest point.
  uint8_t Timeslot = 0, MovementGridPosition = DefaultMovementGridPosition;

  void Begin(float playTime) { UpdateTimeslotForProgress(0.25f, playTime); }  // in the middle of its way
  void CalculateVelocity(float playTime, float seconds);                      // of this frame
  void Move() { currentPosition_ += step_; }                                  // at the end of it
  void UpdateNewExtremePoint(Cell offset, float playTime);  // somebody put it there, as seen from its place
  void Delay(float playTime);                               // it stops for two seconds

  // In somebody's hand it stands out of the clock and carries nobody. Let go, it glides to a cell, which is
  // the end of its way from then on.
  void TakePan();
  void DragTo(Cell offset, float seconds);
  void StartLerpIntoPlace(Cell offset, float playTime);
  bool IsHeld() const { return isHeld_; }

  // The middle of its foot, as seen from the corner of its cell.
  engine::Vector2 Position() const { return currentPosition_; }
  engine::Vector2 Velocity() const { return velocity_; }
  engine::Vector2 HalfWay() const;  // from the middle of its way to the farthest point
  engine::Vector2 ShownHalfWay() const { return isHeld_ ? draggedWay_ : HalfWay(); }
  engine::Vector2 PlatformPositionAtProgress(float progress) const;
  float CurrentProgress(float playTime) const;
  float CycleDuration() const;

 private:
  static constexpr float NO_PROGRESS_SYNC = -2;
  float SyncProgress(float progress, float seconds);
  void LerpIntoPlace(float playTime, float seconds);
  void UpdateTimeslotForProgress(float progress, float playTime);
  engine::Vector2 currentPosition_{0.5f, 0}, step_, velocity_;
  bool isFirstFrame_ = true, isHeld_ = false;
  engine::Vector2 lerpStartPosition_, lerpTargetPosition_, draggedWay_;
  float lerpTime_ = -1, lerpIntoPlaceDuration_ = 0;               // below 0: it doesn't glide
  float syncProgress_ = NO_PROGRESS_SYNC, previousProgress_ = 0;  // where it is shown while it catches up
};

}  // namespace Jiggum
