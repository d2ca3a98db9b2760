#pragma once
// Swims to and fro in its tank, faster when somebody knocks.
#include "engine/physics3d/Collider3D.h"
#include "toolkit/loop/MasterBehaviour.h"
#include "toolkit/touch/STTouch.h"
#include "toolkit/touch/STTouchProxy.h"

namespace Rollmira {

class Goldfish final : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  engine::Ref<engine::Collider3D> tank;
  float reach = 0.5f, speed = 0.15f;
  engine::Vector3 home_;
  float way_ = -1, turned_ = 0, fright_ = 0, time_ = 0;  // -1: to the left, where its head is
};

}  // namespace Rollmira
