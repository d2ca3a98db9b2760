#pragma once
// Each finger that comes down goes to the first who wants it. A pan state follows it from then on, as a place
// in the world.
#include "modules/Greenvat/touch/PanState.h"
#include "toolkit/registry/SingleBehaviour.h"
#include "toolkit/touch/RoradeVoriz.h"

namespace Greenvat {

class ITouchReceiver {
 public:
  virtual ~ITouchReceiver() = default;
  virtual bool ShouldReceiveTouch(const Toolkit::STTouch& touch) = 0;
  virtual void ReceiveTouch(Toolkit::STTouch& touch) = 0;
  virtual int GetTouchPriority() const = 0;  // those with a higher one are asked first
};

class TouchSystem : public Toolkit::SingleBehaviour<TouchSystem, Toolkit::SinglePolicy::kHolderClears> {
 public:
  void OnStart() override;
  void OnDestroy() override;
  void OnFrame() override;
  // From the next touch on.
  static void AddTouchReceiver(ITouchReceiver& receiver);
  static void RemoveTouchReceiver(ITouchReceiver& receiver);
  // Whoever gets it owes an Unretain().
  static PanState& AcquireRetainedTouchState();

 private:
  void OnTouches(const Toolkit::TouchList& touches);
  void ApplyChanges();
  Toolkit::ReusePool<PanState> statePool_{2};
  std::vector<ITouchReceiver*> touchReceivers_, touchReceiversToAdd_;
};

}  // namespace Greenvat
