#pragma once
// Whoever touches it is back in the scene before at once.
#include "modules/Greenvat/game/UpdateManager.h"
#include "modules/Greenvat/touch/TouchSystem.h"

namespace Greenvat {

class OnTapReturn : public UpdateManagedBehaviour, public ITouchReceiver {
 public:
  void Fields(engine::FieldVisitor& f) override { f("radius", radius); }
  bool ShouldReceiveTouch(const Toolkit::STTouch& touch) override;
  void ReceiveTouch(Toolkit::STTouch& touch) override;
  int GetTouchPriority() const override { return 7; }

 private:
  float radius = 0;  // 0: wherever the finger is
};

}  // namespace Greenvat
