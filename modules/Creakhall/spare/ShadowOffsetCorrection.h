#pragma once
// Turns its object with another one, from the way in which it was made.
#include "engine/core/Fields.h"
#include "toolkit/loop/MasterBehaviour.h"

namespace Creakhall {

class ShadowOffsetCorrection : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override { f("parentRotation", parentRotation); }
  void Setup() override { initRot_ = Owner().LocalRotation(); }
  void LateTick() override {
    if (parentRotation) Owner().SetRotation(initRot_ * parentRotation->Rotation());
  }

 private:
  engine::Ref<engine::SceneObject> parentRotation;
  engine::Quaternion initRot_;
};

}  // namespace Creakhall
