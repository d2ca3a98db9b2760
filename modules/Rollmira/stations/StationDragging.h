/*
 * Keeps the state of a sliding view: one pivot, the target it follows, and flags that tell waiting
 * for a decision, dragging and moving apart.
 */
#pragma once
// Slides the view along the main stations: with a finger that draws the counter, and by itself.
#include "engine/scene/SceneObject.h"
#include "toolkit/loop/SubComponent.h"
#include "toolkit/touch/STTouch.h"

namespace Rollmira {

class Station;
class StationManager;

class StationDragging final : public Toolkit::SubComponent {
 public:
  using Vector3 = engine::Vector3;
  using STTouch = Toolkit::STTouch;
  void Setup() override;
  void Tick() override;

  bool IsInterestedInTouch(const STTouch& touch) const;
  void StartDeciding(STTouch& touch, bool decreaseSensitivityToStartDrag);
  void OnTouchUpdate(STTouch& touch);
  void OnTouchEnd(STTouch& touch);
  void PassedTouchToStation();
  void SetDraggingTargetFromStation(const Station& station, bool animate);
  bool IsDragging() const { return isDragging_; }
  // True as well while the view glides on after the finger has gone.
  bool IsMovingTowardsTargetStation() const { return isDragging_ || isMoving_; }
  const Vector3& Velocity() const { return velocity_; }

  engine::Ref<engine::SceneObject> slidingPivotTransform;  // carries the view
  float speedFactor = 1;
  // StartDeciding sets it back to true for each new touch.
  bool slideCanStartDragging = true;

 private:
  void StartMoving();
  void Follow(const STTouch& touch);
  StationManager& Manager() const;
  // isMoving_ starts true, so the first arrival starts the station without ending one before.
  bool isMoving_ = true, isWaitingToDecide_ = false, decreaseSensitivity_ = false, isDragging_ = false,
       hasTouch_ = false;
  Vector3 target_, movementDirection_{1, 0, 0}, velocity_;
  engine::Quaternion targetRotation_;
};

}  // namespace Rollmira
