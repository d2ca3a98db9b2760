#pragma once
// A worm in a knot. Its ends are pushed towards the knot; who pulls hurts it.
#include "engine/particles/ParticleSystem.h"
#include "modules/Critterdoc/heal/HealingGame.h"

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
  const Parts& WorkedEnd() const { return fingerStartHeight < knotMidHeight ? TailParts : HeadParts; }
  void SetEnd(const char* clip) const;
  void ShowEnd(float share) const;
  void Push();
  void Pull();
  void TightenKnot(float pulled);
  void SayStretch();
  void SayAt(const engine::Ref<engine::AudioClip>& clip, float pitch, float volume);
  void PlayBody(const std::string& clip) const;
  engine::Routine StopGrab(bool correctWay);
  engine::Routine Idle();
  engine::Routine Angry();
  engine::Routine FinishScene(float initWaitTime);

  static constexpr int stepsToComplete = 3;
  static constexpr float kVolume = 0.6f;
  Parts HeadParts, TailParts, BasicParts;
  engine::Ref<SpriteAnimsHelper> Knot, Fullbody, Eyes;
  engine::Ref<engine::ParticleSystem> Hearticles;
  engine::Ref<engine::AudioSource> OuchSource;
  Sounds OuchSounds, Stretch, Open;
  engine::Ref<engine::AudioClip> Opened, Kiss;
  // In pixels.
  float fingerMoveDistForStep = 0, fingerMoveDistForInverse = 0, knotMidHeight = 0;
  float fingerStartHeight = 0, fingerCurHeight = 0, fingerPrevHeight = 0;
  int currentStep = 0;
  bool grabbed = false, pushingReversed = false, wormBusy = false, saidOuch = false;
  double stretchAudioTime = 0;
};

}  // namespace Critterdoc
