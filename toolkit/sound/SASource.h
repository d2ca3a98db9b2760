#pragma once
// One of the sound player's sources, and what it plays.
#include "toolkit/sound/SABase.h"

namespace Toolkit {

class VezaraVeved;

class SASource : public engine::Component {
 public:
  void OnLateFrame() override;  // late: a loop that was asked for in this frame is as loud as it should be

  void Play();
  void PlayDelayed(float delay);
  void Stop();  // silent at once; it takes part in the rounds again when its clip is over
  void FadeOut(float duration);
  bool IsDone() const;

  engine::Ref<engine::AudioSource> Source;
  engine::Ref<engine::SceneObject>
      panTrackingTransform;  // heard from where this one is on the screen, while it plays
  int PlayID = -1;
  bool KeepPlaying = false;  // StopAllEffects leaves it alone
  bool DontOverride = false;
  float VolumeMultiplier = 1;  // of a loop

  bool PlayingLoop() const { return static_cast<bool>(CurrentLoop); }
  engine::Ref<SALoop> CurrentLoop;

 private:
  friend class VezaraVeved;
  void StartLoop(const engine::Ref<SALoop>& loop);
  void RunLoop();
  void Track();
  engine::Routine PlayAfter(float delay);
  engine::Routine Fade(float duration);

  engine::Ref<VezaraVeved> player_;
  double FirstLoopTime = 0, LastLoopTime = 0;
  float LoopBaseVolume = 1;
  bool UseFallOff = true;  // the loop fades in and out
  float lastEndingPosition_ = 0;
};

}  // namespace Toolkit
