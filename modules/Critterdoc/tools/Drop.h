#pragma once
// Medicine that falls, and what it falls on: an eye or a wound.
#include "engine/physics2d/Rigidbody2D.h"
#include "modules/Critterdoc/faces/SpriteAnimsHelper.h"
#include "modules/Critterdoc/sounds/Sounds.h"

namespace Critterdoc {

class Drop : public engine::Component, public engine::IContact2DHandler {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void OnContactBegin(const engine::Contact2D& contact) override;

 private:
  float outForce = 250, lastSoundVolume = 0.75f;
  Sounds dropSounds;
  engine::Ref<engine::AudioClip> lastDropSound;
  engine::Ref<SpriteAnimsHelper> dropAnim_;
  engine::Ref<engine::Rigidbody2D> myRB2D_;
};

// Heals in stages, a drop each.
class Wound : public engine::Component {
 public:
  engine::Delegate<bool()> CorrectCallback;  // it has closed
  engine::Event<> FirstHitCallback;
  void Fields(engine::FieldVisitor& f) override { f("Wounds", Wounds); }
  bool HitMe();

 private:
  std::vector<engine::Ref<engine::SceneObject>> Wounds;  // the worst first
  size_t curIndex_ = 0;
  bool firstHit_ = false;
};

}  // namespace Critterdoc
