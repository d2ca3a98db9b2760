#pragma once
// A roll that has just been finished leaps from the mat's rim to its middle, and turns on the way.
#include "modules/Rollmira/food/Food.h"

namespace Rollmira {

class FinishedRoll {
 public:
  using Vector3 = engine::Vector3;
  void Leap(const engine::Ref<Food>& roll, const Vector3& from, const Vector3& to);
  void Tick();
  void End();  // from here on it is food like any other

 private:
  bool IsFree() const { return roll_ && !roll_->Destroyed() && !roll_->dragger; }
  engine::Ref<Food> roll_;
  Vector3 from_, to_;
  engine::Quaternion rotation_;
  float time_ = 0;
};

}  // namespace Rollmira
