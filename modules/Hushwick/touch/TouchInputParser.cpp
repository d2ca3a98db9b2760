/*
 * Decides whether a finger belongs to this object and tells the owner of its pick, move, hold and
 * release. MyTouchTest leaves marks on the shared VTouch: nearest circle, depth, height,
 * overridden. MyTouchFunction asks again against those marks and takes a slot if it still wins, so
 * the tests of all rivals have to run before the first function does. From then on, the slot's
 * touch index leads later phases to the owner's delegates.
 */
#include "modules/Hushwick/touch/TouchInputParser.h"

#include <cmath>

#include "engine/core/Time.h"
#include "engine/render/Camera.h"
#include "modules/Hushwick/game/Container.h"

using namespace engine;

namespace Hushwick {

void TouchInputParser::Fields(FieldVisitor& f) {
  f("areaTestName", areaTestName), f("externalTouchAreaHolder", externalTouchAreaHolder),
      f("DepthTest", DepthTest);
  f("writeToDepth", writeToDepth), f("TouchParseType", TouchParseType),
      f("pressDisableIfMove", pressDisableIfMove);
  f("pressDisableIfTimer", pressDisableIfTimer), f("touchTimeDelay", touchTimeDelay);
  f("touchMoveThreshold", touchMoveThreshold), f("overrideOtherTouches", overrideOtherTouches);
  f("overrideable", overrideable), f("AllowedTouches", AllowedTouches);
}

void TouchInputParser::OnEnable() {
  // -1 marks a free slot. There is at least one, even if AllowedTouches is 0 or less.
  slots_.assign(static_cast<size_t>(std::max(AllowedTouches, 1)), -1);
  VirtualTouch::AddDelegates({this, &TouchInputParser::MyTouchTest},
                             {this, &TouchInputParser::MyTouchFunction});
}
void TouchInputParser::OnDisable() {
  VirtualTouch::RemoveDelegates({this, &TouchInputParser::MyTouchTest},
                                {this, &TouchInputParser::MyTouchFunction});
}
void TouchInputParser::OnStart() { GetTouchArea(); }

CBArea* TouchInputParser::GetTouchArea() {
  // Looked up again on each call until an area is found, then kept.
  if (!areaTest_)
    areaTest_ = Container::GetCBAreaForTransform(
        areaTestName, externalTouchAreaHolder ? *externalTouchAreaHolder : Owner());
  return areaTest_.Get();
}

// --- Who gets the finger

bool TouchInputParser::WorldPoint(const VTouch& touch, Vector2& point) const {
  Ref<Camera> camera = Camera::Main();
  if (camera) point = camera->ScreenToWorld(touch.position).XY();
  return static_cast<bool>(camera);
}

static constexpr float kLevel = 0.01f;  // closer than this counts as equal

// Of circles, the one with the nearest middle wins.
bool TouchInputParser::AreaTest(VTouch& touch) {
  Vector2 point;
  if (!areaTest_ || !WorldPoint(touch, point)) return false;
  if (areaTest_->TestType != AreaTestType::Radius) return areaTest_->Contains(point.x, point.y);
  // Squared distances: if two circles hold the point at 4 and 1, the touch ends up with 1. Asked
  // again, the first fails, as 1 is below 4, and the second passes on equality. Other shapes
  // ignore this mark.
  float distance = (point - areaTest_->CircleCenter()).SqrLength();
  bool nearest = touch.testDistSqr >= distance && areaTest_->Contains(point.x, point.y);
  if (!nearest && !(std::abs(touch.testDistSqr - distance) < kLevel)) return false;
  touch.testDistSqr = distance;
  return true;
}

// The smaller value wins, in y for TransformHeight and otherwise in z. Against a stored depth of
// 2, a z of 2.005 still counts as equal and 2.5 loses. Without writeToDepth an object can win but
// doesn't shut out those behind it.
bool TouchInputParser::WinsDepth(VTouch& touch) {
  Vector3 at = Owner().Position();
  if (DepthTest == DepthTestType::TransformHeight) {
    if (touch.testHeight < at.y) return false;
    touch.testHeight = at.y;
    return true;
  }
  if (DepthTest == DepthTestType::None) return true;
  if (touch.testDepth < at.z && !(std::abs(touch.testDepth - at.z) < kLevel)) return false;
  if (writeToDepth) touch.testDepth = at.z;
  return true;
}

void TouchInputParser::MyTouchTest(VTouch* touch) {
  for (int slot : slots_) {
    // The finger vanished without a closing phase. ForceRelease empties all slots, but this copy
    // keeps the old index, so the turn ends at the next line.
    if (slot >= 0 && !VirtualTouch::HasTouchIndex(slot)) ForceRelease();
    if (slot >= 0 || touch->phase != TouchPhase::kBegan || !AreaTest(*touch)) continue;
    if (overrideOtherTouches)
      touch->touchOverridden = true;
    else if (overrideable && touch->touchOverridden)
      continue;
    // Called for the mark it leaves; the answer counts only in MyTouchFunction.
    WinsDepth(*touch);
  }
}

void TouchInputParser::MyTouchFunction(VTouch* touch) {
  for (size_t i = 0; i < slots_.size(); ++i) {
    bool free = slots_[i] < 0 && touch->phase == TouchPhase::kBegan;
    // WinsDepth stands last because it writes to the touch: a parser that was overridden must not
    // leave its depth there.
    if (free && AreaTest(*touch) && !(overrideable && touch->touchOverridden) && WinsDepth(*touch))
      slots_[i] = touch->touchIndex;
    if (slots_[i] != touch->touchIndex) continue;
    switch (touch->phase) {
      case TouchPhase::kBegan:
        Begin(*touch);
        break;
      case TouchPhase::kMoved:
        Move(*touch);
        break;
      case TouchPhase::kStationary:
        Hold(*touch);
        break;
      default:
        Finish(touch);
        slots_[i] = -1;
    }
  }
}

// The touch is taken by value because the routine outlives the call that made it.
Routine TouchInputParser::TakeLater(VTouch touch) {
  co_await EndOfFrame();
  GetTouchArea();  // it may have been made in this frame
  MyTouchFunction(&touch);
}

// With no touch to pass on, Finish only clears the pick. The owner hears OnForceRelease with a
// null touch instead of OnRelease.
void TouchInputParser::ForceRelease() {
  Finish(nullptr);
  std::fill(slots_.begin(), slots_.end(), -1);
  if (OnForceRelease) OnForceRelease(nullptr, false);
}

// --- What the owner hears

bool TouchInputParser::IsInside(const VTouch& touch) {
  Vector2 point;
  // Without an area or a camera there is nothing to be outside of, so the touch counts as inside.
  if (!areaTest_ || areaTest_->TestType == AreaTestType::None || !WorldPoint(touch, point)) return true;
  return areaTest_->Contains(point.x, point.y);
}

void TouchInputParser::Begin(VTouch& touch) {
  bool hasPoint = WorldPoint(touch, previous_);
  // A touch refused here may still hold its slot, but it doesn't set isPicked_, on which Move,
  // Hold and Finish depend.
  if (touchBusy || (TouchParseType == ParseType::Move && !hasPoint)) return;
  movedAmount_ = 0;
  isPicked_ = true;
  touchTime_ = Time::Now() + touchTimeDelay;
  if (OnPick) OnPick(&touch, true);
}

void TouchInputParser::Move(VTouch& touch) {
  if (!isPicked_ || touchBusy) return;
  Vector2 point = previous_, before = previous_;
  // Sums the path, not the distance from the start: 3 to the right and 3 back make 6.
  if (WorldPoint(touch, point)) movedAmount_ += (point - previous_).Length();
  previous_ = point;
  if (TouchParseType == ParseType::Press) {
    if (OnMove) OnMove(&touch, IsInside(touch));
    return;
  }
  bool far = movedAmount_ > touchMoveThreshold;
  if (OnMove && (far || Time::Now() >= touchTime_)) OnMove(&touch, true);
  // The last step alone gives the side. With a threshold of 1 and steps of 0.4, the third step
  // (1.2) swipes and the sum starts again, so one long drag can swipe repeatedly. If nobody
  // listens on that side, the sum is kept.
  const TouchDelegatePublic& swipe = point.x < before.x ? OnSwipeLeft : OnSwipeRight;
  if (!far || point.x == before.x || !swipe) return;
  movedAmount_ = 0;
  swipe(&touch, true);
}

void TouchInputParser::Hold(VTouch& touch) {
  if (!isPicked_ || touchBusy || !OnHold) return;
  if (TouchParseType == ParseType::Press)
    OnHold(&touch, IsInside(touch));
  else if (Time::Now() >= touchTime_)
    OnHold(&touch, true);
}

void TouchInputParser::Finish(VTouch* touch) {
  // The exchange comes first so that the pick ends on every path, even when the owner is told
  // nothing.
  if (!std::exchange(isPicked_, false) || !touch || touchBusy || !OnRelease) return;
  bool isPress = TouchParseType == ParseType::Press;
  // For a press touchTime_ is a deadline; for a move it is the moment from which holding still is
  // reported.
  if (isPress && pressDisableIfTimer && Time::Now() >= touchTime_) return;
  if (isPress && pressDisableIfMove && movedAmount_ > touchMoveThreshold) return;
  OnRelease(touch, !isPress || IsInside(*touch));
}

}  // namespace Hushwick
