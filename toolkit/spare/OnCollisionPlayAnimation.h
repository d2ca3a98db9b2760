/*
 * Forwards the start of a contact to an animation component, which is told the clip to play by its
 * name.
 */
#pragma once
// Plays a clip whenever something bumps into its collider.
#include <string>

#include "engine/animation/Animation.h"
#include "engine/physics3d/Contact3D.h"

namespace Toolkit {

class OnCollisionPlayAnimation : public engine::Component, public engine::IContact3DHandler {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("targetAnimation", targetAnimation), f("onCollisionAnimation", onCollisionAnimation);
  }
  void OnContactBegin(const engine::Contact3D&) override { PlayAnimation(); }
  // Public, so other code can start the clip without a contact. targetAnimation must be set by
  // then.
  void PlayAnimation() { targetAnimation->Play(onCollisionAnimation); }

  engine::Ref<engine::Animation> targetAnimation;
  std::string onCollisionAnimation;
};

}  // namespace Toolkit
