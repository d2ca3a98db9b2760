#pragma once
// Lets a finger carry a food.
#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "toolkit/physics2d/B2D.h"
#include "toolkit/touch/STTouch.h"

namespace Simmerly {

class FoodGameObject;

class FoodDrag : public engine::Component {
 public:
  engine::Event<> OnFoodPickup, OnFoodDroped;
  void OnStart() override;
  void OnFrame() override;
  void OnDestroy() override;

  void OnTouchPress(Toolkit::STTouch& touch);
  // One that is down already. It holds the food in the middle, or where it is.
  void TakeTouch(Toolkit::STTouch& touch, bool connectToCenter);
  void ReleaseTouch(bool forget = false);  // forgotten, the touch is anybody's again
  void Disable();                          // for good
  void Unhook();                           // while the food floats
  void Hook();
  bool Dragging() const { return static_cast<bool>(touch); }
  bool Lifted() const { return Dragging() && lifted_; }
  engine::Vector2 Position() const;  // of the finger, where the food is
  Toolkit::STTouch* Touch() const { return touch.Get(); }

 private:
  void Lift();
  void CreateJoint(engine::Vector2 target);
  void FeedPatiently();
  engine::Ref<FoodGameObject> foodGo;
  engine::Ref<Toolkit::STTouch> touch;
  Toolkit::JointHandle jointPtr;
  float timeSinceTouch = 0, currentLiftOffset = 0, firstAnticipateTime = 0;
  bool lifted_ = false, attachToCenter = false;
};

}  // namespace Simmerly
