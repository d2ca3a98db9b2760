/*
 * Declares a machine that moves an aim each frame, settles it with PlaceAim, and fires at it on a
 * press.
 */
#pragma once
// Stays where it is and shoots paint at blocks.
#include "modules/Gizmoro/characters/Character.h"

namespace engine {
class ParticleSystem;
}

namespace Gizmoro {

class PaintCharacter : public Character {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void willBecomeActive() override;
  void willDeactivateCharacter() override;
  void ButtonPressed(bool pressed) override;
  // Until OnStart has made followObject_, the machine itself is followed.
  engine::SceneObject& followObject() override { return followObject_ ? *followObject_ : Owner(); }

 private:
  void PlaceAim();
  engine::Ref<engine::ParticleSystem> shotParticleSystem;
  engine::Ref<engine::SceneObject> rotationX, rotationY, aim, muzzle, followObject_;
};

}  // namespace Gizmoro
