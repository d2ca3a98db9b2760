#pragma once
// Each finger gets a plant of its own: the one at hand first, then whoever is in front. The view stays with
// the plant that is touched.
#include "modules/Greenvat/character/LabLocomotion.h"

namespace Greenvat {

class PlantsTouchProxy : public ITouchReceiver {
 public:
  using Plants = std::vector<engine::Ref<CharacterPlant>>;
  explicit PlantsTouchProxy(const Plants& plants) : plants_(plants) { TouchSystem::AddTouchReceiver(*this); }
  ~PlantsTouchProxy() override { TouchSystem::RemoveTouchReceiver(*this); }
  bool ShouldReceiveTouch(const Toolkit::STTouch& touch) override;
  void ReceiveTouch(Toolkit::STTouch& touch) override { nextLocomotorToReceiveTouch_->ReceiveTouch(touch); }
  int GetTouchPriority() const override { return 4; }
  void Tick() const;

 private:
  TouchLocomotion* LocomotorToReceiveTouch(const Toolkit::STTouch& touch) const;
  const Plants& plants_;
  TouchLocomotion* nextLocomotorToReceiveTouch_ = nullptr;
};

}  // namespace Greenvat
