/*
 * Turns its object away from the target in each frame; the target must be set.
 */
#pragma once
// Turns its back to another object.
#include "engine/core/Fields.h"
#include "engine/scene/SceneObject.h"

namespace Creakhall {

class LookAtTransform : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("targetTransform", targetTransform); }
  void OnFrame() override {
    // From 0 with the target at z 5, the direction is z -5.
    Owner().SetRotation(engine::Quaternion::LookRotation(Owner().Position() - targetTransform->Position()));
  }

 private:
  engine::Ref<engine::SceneObject> targetTransform;
};

}  // namespace Creakhall
