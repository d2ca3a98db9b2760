#pragma once
// One tune in two versions of the same length, which take turns without a break.
#include "engine/animation/Curve.h"
#include "engine/audio/AudioSource.h"
#include "toolkit/registry/SingleBehaviour.h"

namespace Simmerly {

class MusicPlayer : public Toolkit::SingleBehaviour<MusicPlayer, Toolkit::SinglePolicy::kHolderClears> {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnPause(bool paused) override;
  void FadeOut() { StartRoutine(FadeOutCO()); }
  void SwitchTrack();  // nothing without a second version

 private:
  engine::Routine FadeOutCO();
  engine::Routine SwitchTrackCO(engine::Ref<engine::AudioSource> next);
  void UpdateMusicState();

  engine::Ref<engine::AudioSource> source, source2, currentSource_;
  engine::Curve FadeOutCurve = engine::Curve::Ease(0, 1);
  float FadeOutTime = 1, SwitchTime = 1;  // seconds
  float switched_ = 1;                    // since the last switch, at most SwitchTime
  float orgVolume_ = 1;
  engine::Routine switching_;
  int pausePos_ = 0;
  bool playMusic_ = true, applicationPaused_ = false;
};

}  // namespace Simmerly
