#pragma once
// Makes an object touchable: it takes the fingers that it wins from those beside it, and tells its owner when
// it is picked, moved, held and let go.
#include <string>
#include <vector>

#include "modules/Hushwick/game/CBArea.h"
#include "modules/Hushwick/touch/VirtualTouch.h"

namespace Hushwick {

// How objects that lie over each other compete.
enum class DepthTestType { None, TransformDepth, TransformHeight };
enum class ParseType { Press, Move };

class TouchInputParser : public engine::Component {
 public:
  // (the finger, whether it is over the area); the finger is null when it was lost.
  using TouchDelegatePublic = engine::Delegate<void(VTouch*, bool)>;
  void Fields(engine::FieldVisitor& f) override;
  void OnEnable() override;
  void OnDisable() override;
  void OnStart() override;

  TouchDelegatePublic OnPick, OnMove, OnSwipeLeft, OnSwipeRight, OnHold, OnRelease, OnForceRelease;
  bool touchBusy = false;  // set by the owner: then it hears nothing

  std::string areaTestName = "TouchArea";
  engine::Ref<engine::SceneObject> externalTouchAreaHolder;
  DepthTestType DepthTest = DepthTestType::TransformDepth;
  ParseType TouchParseType = ParseType::Press;
  bool writeToDepth = true, pressDisableIfMove = false, pressDisableIfTimer = false;
  float touchTimeDelay = 0.2f, touchMoveThreshold = 0.2f;  // seconds, world units
  bool overrideOtherTouches = false, overrideable = false;
  int AllowedTouches = 1;

  void SetTouchArea(CBArea* area) { areaTest_ = area; }
  CBArea* GetTouchArea();
  bool IsTouching() const { return isPicked_; }
  void ForceRelease();
  // Takes the finger at the end of this frame: for a thing that was made under it.
  void MyTouchFunctionNextFrame(VTouch touch) { StartRoutine(TakeLater(touch)); }

 private:
  void MyTouchTest(VTouch* touch);
  void MyTouchFunction(VTouch* touch);
  engine::Routine TakeLater(VTouch touch);
  bool AreaTest(VTouch& touch);
  bool WinsDepth(VTouch& touch);
  bool WorldPoint(const VTouch& touch, engine::Vector2& point) const;
  bool IsInside(const VTouch& touch);
  void Begin(VTouch& touch);
  void Move(VTouch& touch);
  void Hold(VTouch& touch);
  void Finish(VTouch* touch);

  engine::Ref<CBArea> areaTest_;
  std::vector<int> slots_;  // the fingers that it holds; -1 is free
  float movedAmount_ = 0;
  double touchTime_ = 0;
  bool isPicked_ = false;
  engine::Vector2 previous_;
};

}  // namespace Hushwick
