#pragma once
// What a finger can hold: a piece of food, a bottle, a knife. Places are in the world.
#include "toolkit/loop/MasterBehaviour.h"

namespace Rollmira {

class Touchable : public Toolkit::MasterBehaviour {
 public:
  // Who holds the finger until it lifts; none when it is meant for somebody else.
  virtual engine::Ref<Touchable> TakeTouch(engine::Vector2 at) = 0;
  virtual void MoveTouch(engine::Vector2 /*from*/, engine::Vector2 /*to*/) {}
  virtual void EndTouch(engine::Vector2 /*at*/) {}
  virtual int TouchOrder() const { return 0; }  // who lies on top is asked first
};

}  // namespace Rollmira
