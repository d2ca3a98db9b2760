#pragma once
// How the child leads a plant through a room with shelves: it walks to what was tapped, comes after the view,
// hangs from a finger that pulls it up, and is thrown.
#include "modules/Greenvat/character/TouchLocomotion.h"

namespace Greenvat {

class LabController;

class LabLocomotion : public TouchLocomotion {
 public:
  void Setup() override;
  void Tick() override;
  void UpdateShouldStartJump(JumpState& jumpState) override;
  void UpdateShouldStartFlying(FlyingState& flyingState) override;
  void WalkTo(const Vector3& target);  // once
  bool IsTouchFloorControl(const STTouch& touch) const override;
  bool shouldFollowCamera = true;

 protected:
  void OnTouchStart() override;
  void OnTouchEnd() override;
  void HandToCamera(STTouch& touch) override;
  engine::Ray PickingRay(const STTouch& touch) const override;

 private:
  struct Pull {
    Vector3 aim, grab, swipe;  // where it is drawn to; the swipe in inches a second
    float time = 0;
  };
  Pull PullNow() const;
  Vector3 JumpVector(const Pull& pull, bool isAtLedge, bool isQuickThrow, bool& isWeak) const;
  void FollowTarget();
  void FollowCamera();
  void StayOnShelf();

  LabController* labController_ = nullptr;  // none outside of the lab
  bool followingCam_ = false, followingTarget_ = false;
  float reachedTargetTime_ = 0, reachedShelfTargetTime_ = 0, followCamRandomWidth_ = 0;
  Vector3 targetPos_;
};

}  // namespace Greenvat
