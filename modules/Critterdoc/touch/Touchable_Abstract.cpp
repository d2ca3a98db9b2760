/*
 * Settles which object gets a finger and then reports that finger to it until it lifts.
 * MyTouchTest writes this object's values into the touch, which all listeners share;
 * MyTouchFunction repeats the same tests once everybody has done so, and only values that still
 * match the best pass. The finger's index then stays in MyTouchIndexes, so later phases need no
 * test. Pickable adds a round reach that moves with the object.
 */
#include "modules/Critterdoc/touch/Touchable_Abstract.h"

#include <cmath>

#include "modules/Critterdoc/touch/ViewPlane.h"

using namespace engine;

namespace Critterdoc {

constexpr float kTie = 0.01f;

void Touchable_Abstract::Fields(FieldVisitor& f) {
  f("AllowedTouches", AllowedTouches), f("TestDistSqr", TestDistSqr), f("TestSize", TestSize),
      f("TestCollider", TestCollider);
}

void Touchable_Abstract::OnStart() {
  // A negative number of touches gives an empty list, and the object takes no finger.
  MyTouchIndexes.assign(std::max(AllowedTouches, 0), -1);
  TestDepth = Owner().Position().z;
  TestPos = ScreenPoint(Owner().Position());
  TouchPosTest = TouchTest::kProximity;
  TouchDepthTest = TouchTest::kDepth;
}

void Touchable_Abstract::OnEnable() {
  heard_.To(VirtualTouch::VTDepthTestCallback, this, &Touchable_Abstract::MyTouchTest);
  heard_.To(VirtualTouch::VirtualTouchCallback, this, &Touchable_Abstract::MyTouchFunction);
}

static bool Beats(float& record, float own) {
  // Lower is better, and a tie passes: against a record of 5, 5.005 is accepted and 5.02 is not.
  // The tolerance lets the holder of the record pass again in the second round. The first to come
  // always passes, as records start at infinity.
  if (record < own && own - record >= kTie) return false;
  record = own;
  return true;
}

bool Touchable_Abstract::Passes(TouchTest test, VTouch& touch) const {
  Vector2 way = touch.position - TestPos;
  switch (test) {
    case TouchTest::kDepth:
      return Beats(touch.testDepth, TestDepth);
    case TouchTest::kProximity:
      // Of those that the lowest is chosen from, all within reach may have the finger, not just the nearest.
      return DistanceSqr(touch) <= TestDistSqr &&
             (TouchDepthTest == TouchTest::kHeight || Beats(touch.testDistSqr, DistanceSqr(touch)));
    case TouchTest::kBox:
      return std::abs(way.x) < TestSize.x && std::abs(way.y) < TestSize.y;
    case TouchTest::kCollider2D:
      // The finger is projected to the collider's own depth, which need not be TestDepth.
      return TestCollider &&
             TestCollider->OverlapPoint(WorldPoint(touch.position, TestCollider->Owner().Position().z).XY());
    case TouchTest::kHeight:
      return Beats(touch.testHeight, TestPos.y);
    default:
      return true;
  }
}

// A finger that comes down was lifted before, even if nobody has told: a busy clinic hears nothing.
void Touchable_Abstract::MyTouchTest(VTouch& touch) {
  if (touch.phase != TouchPhase::kBegan) return;
  for (int& index : MyTouchIndexes) {
    if (index == touch.touchIndex) index = -1;
    if (index != -1) continue;
    // Kept because Passes may lower the record, and the old value tells whether this object is
    // nearer than all before it.
    float before = touch.testDistSqr;
    if (!Passes(TouchPosTest, touch)) continue;
    // Who is nearer to the finger makes the depth of those farther off count for nothing.
    if (touch.testDistSqr < before - kTie) touch.testDepth = touch.otherDepth;
    Passes(TouchDepthTest, touch);
    // Objects without a proximity test leave their depth here too, so that it survives such a
    // reset.
    if (TouchPosTest != TouchTest::kProximity && TouchDepthTest == TouchTest::kDepth)
      touch.otherDepth = std::min(touch.otherDepth, TestDepth);
  }
}

void Touchable_Abstract::MyTouchFunction(VTouch& touch) {
  for (size_t i = 0; i < MyTouchIndexes.size(); ++i) {
    bool begins = touch.phase == TouchPhase::kBegan;
    // By now the records are final, so passing means being the best or tied with it. A finger
    // taken here gets its OnTouchBegin in the same round.
    if (MyTouchIndexes[i] == -1 && begins && Passes(TouchPosTest, touch) && Passes(TouchDepthTest, touch))
      MyTouchIndexes[i] = touch.touchIndex;
    if (MyTouchIndexes[i] != touch.touchIndex) continue;
    switch (touch.phase) {
      case TouchPhase::kBegan:
        OnTouchBegin(touch);
        break;
      case TouchPhase::kMoved:
        OnTouchMove(touch);
        break;
      case TouchPhase::kStationary:
        OnTouchHold(touch);
        break;
      default:
        OnTouchFinish(touch);
        // Lifted and cancelled fingers both end here. The place is freed after the handler has
        // run.
        MyTouchIndexes[i] = -1;
    }
  }
}

// --- Pickable

void Pickable::Fields(FieldVisitor& f) {
  Touchable_Abstract::Fields(f);
  f("sizeToPick", sizeToPick);
}

void Pickable::OnStart() {
  Touchable_Abstract::OnStart();
  // Converted once, at the starting depth. A tool that later comes nearer to the camera looks
  // larger but keeps this reach in pixels.
  float radius = PixelsOf(sizeToPick, Owner().Position().z);
  TestDistSqr = radius * radius;
}

void Pickable::MyTouchTest(VTouch& touch) {
  TestPos = ScreenPoint(TouchPoint());
  Touchable_Abstract::MyTouchTest(touch);
}

}  // namespace Critterdoc
