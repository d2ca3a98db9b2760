#pragma once
// The cup beside the plate. It rattles when a customer takes chopsticks, and when it's touched.
#include "engine/physics3d/Collider3D.h"
#include "toolkit/loop/MasterBehaviour.h"
#include "toolkit/motion/Spring.h"
#include "toolkit/touch/STTouch.h"
#include "toolkit/touch/STTouchProxy.h"

namespace Rollmira {

class ChopstickHolder final : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override { f("touchCollider", touchCollider); }
  void Setup() override;
  void Tick() override;
  void Rattle();

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  engine::Ref<engine::Collider3D> touchCollider;
  Toolkit::SpringOf<float> swing_, hop_;
};

}  // namespace Rollmira
