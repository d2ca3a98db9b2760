#pragma once
// The monster's trunk: its bones hang as a soft rope between the hole in the wall and the nozzle.
#include "toolkit/loop/MasterBehaviour.h"
#include "toolkit/ropes/VerletRope.h"

namespace Creakhall {

class KitchenHoseRope : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void LateTick() override;

 private:
  Toolkit::VerletRope rope_;
  engine::Ref<engine::SceneObject> targetTransform;
  engine::Vector3 localPosition_;  // of the rope's end
};

}  // namespace Creakhall
