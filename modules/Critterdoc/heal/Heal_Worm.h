/*
 * Declares a game of two drags, towards the knot and away from it, which share one start height
 * and one step count, while a few flags say who may act: the finger, the recovering worm or the
 * ending.
 */
#pragma once
// A worm in a knot. Its ends are pushed towards the knot; who pulls hurts it.
#include "engine/particles/ParticleSystem.h"
#include "modules/Critterdoc/heal/HealingGame.h"
#include "modules/Critterdoc/sounds/Sounds.h"

namespace Critterdoc {

class Heal_Worm : public Touchable_Abstract {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;

 protected:
  void OnTouchBegin(const VTouch& touch) override;
  void OnTouchMove(const VTouch& touch) override;
  void OnTouchFinish(const VTouch& touch) override;

 private:
  using Parts = std::vector<engine::Ref<SpriteAnimsHelper>>;
  // Goes by where the finger started, so the same end is worked for the whole drag even if the
  // finger crosses the middle.
  const Parts& WorkedEnd() const { return fingerStartHeight_ < knotMidHeight_ ? TailParts : HeadParts; }
  void SetEnd(const char* clip) const;
  void ShowEnd(float share) const;
  void Push();
  void Pull();
  void TightenKnot(float pulled);
  void SayStretch();
  void SayAt(const engine::Ref<engine::AudioClip>& clip, float pitch, float volume);
  void PlayBody(const std::string& clip) const;
  // True when a push has won a step, false when the finger just lifted.
  engine::Routine StopGrab(bool correctWay);
  engine::Routine Idle();
  engine::Routine Angry();
  engine::Routine FinishScene(float initWaitTime);

  // Open needs a sound for each of these steps.
  static constexpr int stepsToComplete = 3;
  static constexpr float kVolume = 0.6f;
  Parts HeadParts, TailParts, BasicParts;
  engine::Ref<SpriteAnimsHelper> Knot, Fullbody, Eyes;
  engine::Ref<engine::ParticleSystem> Hearticles;
  engine::Ref<engine::AudioSource> OuchSource;
  Sounds OuchSounds, Stretch, Open;
  engine::Ref<engine::AudioClip> Opened, Kiss;
  // In pixels.
  float fingerMoveDistForStep_ = 0, fingerMoveDistForInverse_ = 0, knotMidHeight_ = 0;
  float fingerStartHeight_ = 0, fingerCurHeight_ = 0, fingerPrevHeight_ = 0;
  // Runs from 0 to stepsToComplete, and one further when the ending starts. Pulling lowers it, but
  // not below 0.
  int currentStep_ = 0;
  bool grabbed_ = false, pushingReversed_ = false, wormBusy_ = false, saidOuch_ = false;
  // No new stretch sound starts before this time.
  double stretchAudioTime_ = 0;
};

}  // namespace Critterdoc
