#pragma once
// A button that stands in the room. It is tapped when its finger lifts, wherever that is.
#include "modules/Greenvat/game/UpdateManager.h"
#include "modules/Greenvat/touch/TouchSystem.h"

namespace Greenvat {

class BasicButton : public UpdateManagedBehaviour,
                    public ISetuppable,
                    public ITickable,
                    public ITouchReceiver {
 public:
  void Fields(engine::FieldVisitor& f) override { f("radius", radius), f("priortyLevel", priortyLevel); }
  void Setup() override {}
  int GetPriortyLevel() const override { return priortyLevel; }
  void Tick() override;
  bool ShouldReceiveTouch(const Toolkit::STTouch& touch) override;
  void ReceiveTouch(Toolkit::STTouch& touch) override;
  int GetTouchPriority() const override { return 4; }

 protected:
  virtual void OnTap() {}

 private:
  HeldTouch panState_;
  float radius = 1, pressed_ = 0;
  int priortyLevel = 1;
};

}  // namespace Greenvat
