#pragma once
// What a finger can hold: a piece of food, a bottle, a knife. Places are in the world.
#include "toolkit/loop/MasterBehaviour.h"

namespace RollmiraFlat {

// What is drawn above what. A finger that comes down asks in the same order, from the top.
namespace Order {
constexpr int kRoom = -1, kCounter = 20, kTool = 60, kFood = 100, kLifted = 1 << 16, kTray = 1 << 17,
              kTrayFood = kTray + 1000, kTrayEnds = (1 << 18) - 1000, kHeld = 1 << 18, kBottle = 1 << 19,
              kSparks = 1 << 20;
}

class Touchable : public Toolkit::MasterBehaviour {
 public:
  // Who holds the finger until it lifts; none when it is meant for somebody else.
  virtual engine::Ref<Touchable> TakeTouch(engine::Vector2 at) = 0;
  virtual void MoveTouch(engine::Vector2 /*from*/, engine::Vector2 /*to*/) {}  // each frame
  virtual void EndTouch(engine::Vector2 /*at*/) {}
  virtual int TouchOrder() const { return Order::kTool; }

  // A second finger anywhere turns and resizes what the first one holds.
  virtual bool CanTurn() const { return false; }
  virtual void Turn(float /*degrees*/, float /*growth*/) {}
};

}  // namespace RollmiraFlat
