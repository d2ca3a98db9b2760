#pragma once
// Something in the kitchen that can be carried about, and flies back to its place when it is let go. Near the
// guest's mouth it is smaller; nobody eats it.
#include "modules/Critterdoc/touch/Touchable_Abstract.h"

namespace Critterdoc {

class Food_oldstyle : public Pickable {
 public:
  void OnStart() override;

 protected:
  void OnTouchBegin(const VTouch& touch) override;
  void OnTouchMove(const VTouch& touch) override;
  void OnTouchFinish(const VTouch&) override { StartRoutine(FlyBack(), "FlyBack"); }

 private:
  engine::Routine FlyBack();
  engine::Vector3 startPos_, startScale_;
  engine::Quaternion startRot_;
};

}  // namespace Critterdoc
