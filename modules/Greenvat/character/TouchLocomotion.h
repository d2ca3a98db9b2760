#pragma once
// A finger on a plant leads it over its floor. Stations lead it, too, one frame at a time.
#include "modules/Greenvat/character/Locomotion.h"
#include "modules/Greenvat/touch/TouchSystem.h"

namespace Greenvat {

class TouchLocomotion : public CharacterLocomotionController, public ITouchReceiver {
 public:
  using Vector3 = engine::Vector3;
  using STTouch = Toolkit::STTouch;
  void Setup() override;
  void Destroy() override;
  void Tick() override;
  bool IsControllingPlant() const override {
    return setTargetControllsPlant_ || (panState && !waitingToDecideIfPanOrFloorControl_);
  }
  bool HasTouch() const override { return panState && !panState->IsEnded(); }

  bool ShouldReceiveTouch(const STTouch& touch) override;
  void ReceiveTouch(STTouch& touch) override;
  int GetTouchPriority() const override { return 4; }

  bool CanReceiveTouch() const;
  bool IsTouchHittingCharacter(const STTouch& touch) const;
  virtual bool IsTouchFloorControl(const STTouch&) const { return false; }
  bool isProxied = false;  // somebody else chooses its fingers

  // For the next tick. A finger on the plant goes first, unless this overrides it.
  void SetTarget(const Vector3& target, const Vector3& targetMovementDirection, bool overrideTouch);

 protected:
  virtual void OnTouchStart() {}
  virtual void OnTouchEnd() {}
  virtual void HandToCamera(STTouch&) {}
  virtual engine::Ray PickingRay(const STTouch& touch) const { return touch.ToRay(); }
  Vector3 TouchToPosition(const STTouch& touch);
  Vector3 TouchOffset(const Vector3& position);

  HeldTouch panState;
  bool touchStartedOnCharacter_ = false, waitingToDecideIfPanOrFloorControl_ = false;

 private:
  float TouchDistanceToCharacter(const STTouch& touch) const;  // squared; 0 on it
  Vector3 PositionOnGround(const engine::Ray& ray) const;
  void Decide();
  void FollowFinger();
  void BeginTouch();
  void EndTouch();
  bool setTarget_ = false, setTargetHasPriorityOverTouch_ = false, setTargetControllsPlant_ = false;
  Vector3 targetPosition_, targetMovementDirection_;
};

}  // namespace Greenvat
