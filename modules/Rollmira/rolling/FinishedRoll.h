#pragma once
// A roll that has just been finished leaps to where it comes to rest, and turns on the way.
#include "modules/Rollmira/rolling/RollingData.h"

namespace Rollmira {

class FinishedRoll {
 public:
  void Leap(const engine::Ref<Food>& roll, const TransformState& start, const TransformState& target);
  void Tick();
  void End();  // from here on it is food like any other
  bool IsLeaping() const { return time_ >= 0; }
  engine::Ref<Food> Lying() const { return roll_ && !roll_->Destroyed() ? roll_ : engine::Ref<Food>(); }

 private:
  void PlaceAt(float time);
  engine::Ref<Food> roll_;
  TransformState start_, target_;
  float time_ = -1;
};

}  // namespace Rollmira
