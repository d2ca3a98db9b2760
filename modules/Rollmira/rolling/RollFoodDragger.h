#pragma once
// A finger that holds food at the roll mat: it lifts and tilts it, and keeps it on the mat.
#include "modules/Rollmira/food/FoodDragger.h"

namespace Rollmira {

class RollToolPhysics2DFoodDragger final : public Physics2DFoodDragger {
 public:
  void OnFrame() override;

 protected:
  void GrabFood(const Instance& food, STTouch& touch, FoodDragger* dragger) override;
  void LetGoOf(const Instance& food, bool isIntentionalReleaseByPlayer) override;
  Vector3 TargetOf(const STTouch& touch) const override;

 private:
  static engine::Quaternion CalculateMaxQuaternion(const Food& food);
  engine::Quaternion Lean() const;
  float liftTime_ = 0, linearDrag_ = 0;
  engine::Quaternion liftQuaternion_;
  Vector3 touchOffset_;
};

}  // namespace Rollmira
