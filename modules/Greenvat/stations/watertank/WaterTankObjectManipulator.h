#pragma once
// Whatever else floats in the tank can be drawn about, as on a spring.
#include "engine/physics3d/Joints3D.h"
#include "modules/Greenvat/game/UpdateManager.h"
#include "modules/Greenvat/touch/TouchSystem.h"

namespace Greenvat {

class WaterTankObjectManipulator : public UpdateManagedBehaviour,
                                   public ISetuppable,
                                   public IFixedTickable,
                                   public ITouchReceiver {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override {}
  int GetPriortyLevel() const override { return 1; }
  void FixedTick() override;
  bool ShouldReceiveTouch(const Toolkit::STTouch& touch) override;
  void ReceiveTouch(Toolkit::STTouch& touch) override;
  int GetTouchPriority() const override { return 2; }

 private:
  engine::Ref<engine::SpringJoint3D> springJoint;  // on a body of its own, which follows the finger
  std::vector<engine::Ref<engine::Rigidbody3D>> waterObjects;
  engine::Ref<engine::Rigidbody3D> rigidbody_;
  HeldTouch panState_;
};

}  // namespace Greenvat
