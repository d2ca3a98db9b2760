#pragma once
// Customers come through it; a bell tells.
#include "engine/animation/Curve.h"
#include "toolkit/loop/MasterBehaviour.h"
#include "toolkit/motion/Spring.h"

namespace Rollmira {

class BackgroundDoor final : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;
  void OpenCloseDoor(bool open, bool animate = true);
  bool IsDoorOpen() const { return doorOpen_; }
  float GetDoorOpenAmount() const { return doorOpenAmount_; }

 private:
  struct Move {
    engine::Curve curve;
    float duration = 1;
  };
  void SetLeaf(float share);
  engine::Ref<engine::SceneObject> door, bell;
  Move open_, close_;
  float openAngle = 100;  // degrees
  bool doorOpen_ = false, doorInMotion_ = false;
  float doorOpenAmount_ = 0, time_ = 0;  // time: a share of the move's duration
  engine::Quaternion from_;
  Toolkit::Spring ring_;
};

}  // namespace Rollmira
