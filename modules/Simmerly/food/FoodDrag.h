#pragma once
// Lets a finger carry a food. Where the tool allows it, a second finger pulls joined food apart, and food
// that is let go where it lies on another one is joined with it.
#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "toolkit/physics2d/B2D.h"
#include "toolkit/touch/STTouch.h"

namespace Simmerly {

class FoodGameObject;
class FoodInstance;

class FoodDrag : public engine::Component {
 public:
  engine::Event<> OnFoodPickup, OnFoodDroped;
  void OnCreate() override;
  void OnFrame() override;
  void OnDestroy() override;

  void OnTouchPress(Toolkit::STTouch& touch);  // the second one pinches
  void OnTouchRelease();
  // One that is down already. It holds the food in the middle, or where it is, without lifting it.
  void TakeTouch(Toolkit::STTouch& touch, bool connectToCenter);
  void ReleaseTouch(bool forget = false);  // forgotten, the touch is anybody's again
  void Disable();                          // for good
  void Unhook();                           // while the food floats
  void Hook();
  bool Dragging() const { return static_cast<bool>(touch); }
  bool LookingForAttachment() const { return touch && !pinchTouch_; }
  bool Lifted() const { return Dragging() && lifted_; }
  engine::Vector2 Position() const;  // of the finger, where the food is
  Toolkit::STTouch* Touch() const { return touch.Get(); }

 private:
  void Hold(Toolkit::STTouch& touch);
  void Pinch(Toolkit::STTouch& touch);
  void PullApart();
  void FindPartner();
  void Join();
  void OnPinch() { ignoreAttaching_ = true; }  // until the finger is lifted
  void Lift();
  void CreateJoint(engine::Vector2 target);
  void FeedPatiently();
  engine::Ref<FoodGameObject> foodGo_;
  engine::Ref<Toolkit::STTouch> touch, pinchTouch_;
  engine::Ref<FoodInstance> firstTouchFoodInstance_;  // below the first finger
  engine::Ref<FoodGameObject> partner_;               // on which it lies
  engine::Vector2 prevMouseTouch_;
  float prevMouseMovement_ = 0, touchToPinchBaseDistance_ = 0;
  int attachFrames_ = 0;
  Toolkit::JointHandle jointPtr_;
  float timeSinceTouch_ = 0, currentLiftOffset_ = 0, firstAnticipateTime_ = 0;
  bool lifted_ = false, attachToCenter_ = false, ignoreAttaching_ = false, ignoreLifting_ = false;
};

}  // namespace Simmerly
