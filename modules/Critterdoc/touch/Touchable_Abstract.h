#pragma once
// Whatever a finger can hold. Classes that override OnStart call it first; afterwards they may choose other
// tests. Without tests an object takes every finger, beside whoever else takes it.
#include <vector>

#include "engine/core/Fields.h"
#include "engine/physics2d/Collider2D.h"
#include "modules/Critterdoc/touch/VirtualTouch.h"

namespace Critterdoc {

enum class TouchTest {
  kNone,
  kDepth,       // the nearest to the camera
  kProximity,   // the nearest to the finger, within TestDistSqr
  kBox,         // the finger lies in TestPos +- TestSize
  kCollider2D,  // in TestCollider
  kHeight,      // the lowest on the screen
};

class Touchable_Abstract : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnEnable() override;
  void OnDisable() override { heard_.End(); }

 protected:
  virtual void OnTouchBegin(const VTouch&) {}
  virtual void OnTouchMove(const VTouch&) {}
  virtual void OnTouchHold(const VTouch&) {}
  virtual void OnTouchFinish(const VTouch&) {}
  virtual void MyTouchTest(VTouch& touch);      // what moves refreshes TestPos first
  virtual void MyTouchFunction(VTouch& touch);  // takes fingers, and tells what they do
  virtual float DistanceSqr(const VTouch& touch) const { return (touch.position - TestPos).SqrLength(); }

  int AllowedTouches = 1;           // fingers at once
  std::vector<int> MyTouchIndexes;  // -1: free
  float TestDepth = 0;              // z in the world
  engine::Vector2 TestPos;          // these three in pixels
  float TestDistSqr = 0;
  engine::Vector2 TestSize;
  engine::Ref<engine::Collider2D> TestCollider;
  TouchTest TouchPosTest = TouchTest::kNone, TouchDepthTest = TouchTest::kNone;

 private:
  bool Passes(TouchTest test, VTouch& touch) const;
  engine::Listening heard_;
};

// Can be taken within a radius around where it is now.
class Pickable : public Touchable_Abstract {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;

 protected:
  explicit Pickable(float size = 1) : sizeToPick(size) {}
  void MyTouchTest(VTouch& touch) override;
  virtual engine::Vector3 TouchPoint() const { return Owner().Position(); }
  float sizeToPick;  // in the world
};

}  // namespace Critterdoc
