#pragma once
// One sound of the audio manager. Finished players go back to its pool.
#include "engine/audio/AudioSource.h"
#include "engine/core/Event.h"
#include "engine/scene/Component.h"

namespace MirelAudio {

class AudioPlayer;

// A volume that moves along a quadratic ease. It advances by frames at the target frame rate.
struct VolumeFadeParameters {
  float From = 0, To = 0, Duration = 0;
  engine::Delegate<void(AudioPlayer*)> Completion;
};
engine::Routine RunVolumeFade(VolumeFadeParameters parameters, engine::Delegate<void(float)> setVolume,
                              AudioPlayer* player);

class AudioPlayer : public engine::Component {
 public:
  using Delegate = engine::Delegate<void(AudioPlayer*)>;

  bool DontPool = false;              // stays where it is when its sound ends
  Delegate PlaybackCompleteDelegate;  // once, when the sound ends on its own
  bool ApplicationIsPaused = false;
  bool PlaybackCompleteEnabled = false;

  engine::AudioSource& Source();  // added when the object has none
  bool IsPlaying() { return Source().IsPlaying(); }
  float Volume() { return Source().Volume(); }
  void SetVolume(float volume) { Source().SetVolume(volume); }

  void Play();
  void Stop(bool cleanup);
  // From the current volume when `from` is below 0. Ignored while the object isn't active.
  void FadeVolume(float from, float to, float duration, Delegate completion = {});
  void ResetAudioSource();
  void Cleanup();  // back to the pool
  virtual void OnPlaybackComplete();

  void OnFrame() override;
  void OnPause(bool paused) override { ApplicationIsPaused = paused; }

 private:
  engine::Ref<engine::AudioSource> m_Source;
};

}  // namespace MirelAudio
