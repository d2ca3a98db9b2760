/*
 * Declares a touchable that takes the fingers left over by the bubbles and ends its game when the
 * count of bubbles has run down.
 */
#pragma once
// A mouse in a bath: all bubbles have to burst.
#include "engine/particles/ParticleSystem.h"
#include "modules/Critterdoc/heal/HealingGame.h"
#include "modules/Critterdoc/sounds/Sounds.h"
#include "modules/Critterdoc/tools/Bubbles.h"

namespace Critterdoc {

class Heal_Mus : public Touchable_Abstract {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;

 protected:
  void OnTouchBegin(const VTouch& touch) override;
  float DistanceSqr(const VTouch& touch) const override;

 private:
  void BubblesCorrect(float);
  engine::Routine FinishMouse();
  // A size in the scene; OnStart turns it into pixels at the test depth.
  float hitSize = 3.5f;
  engine::Ref<engine::ParticleSystem> missPS;
  engine::Ref<engine::Animation> ostAnim;
  engine::Ref<engine::AudioClip> MissBubbleClip, OstClip, EatCrisp;
  Sounds HitBubbleClips;
  // How many are still to burst.
  int bubblesAmount_ = 0;
  // Set when the ending starts; a miss is silent from then on.
  bool busy_ = false;
  engine::Ref<engine::AudioSource> MyAudio;
};

}  // namespace Critterdoc
