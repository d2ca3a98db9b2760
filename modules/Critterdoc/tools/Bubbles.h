/*
 * Declares three independent components that a scene object can carry. Bubble and
 * CollisionSoundEvent react to 2D contacts, while EggPiece just gathers its parts for others to
 * use.
 */
#pragma once
// Bubbles that drift about and burst under a finger; the pieces of an egg; sounds of hard knocks.
#include "engine/particles/ParticleSystem.h"
#include "engine/physics2d/Rigidbody2D.h"
#include "modules/Critterdoc/sounds/Sounds.h"
#include "modules/Critterdoc/touch/Touchable_Abstract.h"

namespace Critterdoc {

class Bubble : public Pickable, public engine::IContact2DHandler {
 public:
  // Raised with 1 as soon as a finger touches the bubble, before it is destroyed.
  engine::Event<float> CorrectCallback;
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnStart() override;
  void OnContactBegin(const engine::Contact2D& contact) override;

 protected:
  void OnTouchBegin(const VTouch& touch) override;

 private:
  engine::Routine Force();
  // Strength of each random push, and the seconds between two of them.
  float moveSpeed = 10, forceInterval = 0.25f;
  engine::Ref<engine::Rigidbody2D> myRB2D_;
  engine::Ref<engine::ParticleSystem> burstPS_;
};

class EggPiece : public engine::Component {
 public:
  void OnStart() override;
  // Looked up in OnStart, so not to be used earlier; MyMR alone is assigned through Fields.
  engine::Ref<engine::Collider2D> myCollider;
  engine::Ref<engine::Renderer> MyMR;  // the crack
  engine::Ref<engine::Rigidbody2D> MyRB2D;
  engine::Ref<engine::ParticleSystem> MyPS;
  void Fields(engine::FieldVisitor& f) override { f("Crack", MyMR); }
};

class CollisionSoundEvent : public engine::Component, public engine::IContact2DHandler {
 public:
  Sounds CollisionSounds;
  // Compared with the squared speed of the impact: 100 lets knocks faster than 10 sound.
  float collisionSoundThresholdSQR = 100;
  void Fields(engine::FieldVisitor& f) override;
  void OnContactBegin(const engine::Contact2D& contact) override;
};

}  // namespace Critterdoc
