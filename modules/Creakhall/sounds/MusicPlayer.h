#pragma once
// The house's music: a song's layers run together, each as loud as the room wants it, through one filter for
// all. It goes on while the rooms change, and is gone with the visit.
#include "engine/audio/AudioMixer.h"
#include "engine/audio/AudioSource.h"
#include "toolkit/registry/SingleBehaviour.h"
#include "toolkit/sound/AudioMarkerData.h"

namespace Creakhall {

struct MusicLoop {
  engine::Ref<engine::AudioClip> clip;  // none: free for another one
  engine::Ref<engine::AudioSource> source;
  float volume = 0, pan = 0;  // where it is going
};

class MusicPlayer : public Toolkit::SingleBehaviour<MusicPlayer, Toolkit::SinglePolicy::kHolderClears> {
 public:
  using Clip = engine::Ref<engine::AudioClip>;
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void OnPause(bool paused) override;

  // Tracks that aren't to play at once begin together, when all are loaded. One that plays already goes on.
  void SetMusicTrack(const Clip& clip, bool playImmediately);
  void StopCurrentSong(bool unloadAudioData);
  bool IsPlaying() const { return GetMusicSource() != nullptr; }
  float GetMusicTime() const;
  MusicLoop* GetMusicLoopWithAudioClip(const Clip& clip);

  // Shares of the whole; cut-offs of all that can be heard. They glide there unless it is to be at once.
  void SetMasterVolume(float volume, float smoothSpeed);
  void SetMasterPan(float pan);
  void SetClipVolumeImmediately(float volume);
  void SetLowpassCutoff(float normalizedFreq, bool setImmediate = false) {
    lowpass_.Set(*this, normalizedFreq, setImmediate);
  }
  void SetHighpassCutoff(float normalizedFreq, bool setImmediate = false) {
    highpass_.Set(*this, normalizedFreq, setImmediate);
  }
  void SetReverb(float normalizedReverb, bool setImmediate = false) {
    reverb_.Set(*this, normalizedReverb, setImmediate);
  }
  void SetAudioMarkerData(const engine::Ref<Toolkit::AudioMarkerData>& markerData);

  // Between two corridors, while it is dark.
  void StartTransitioningLoop(bool doFastFade);
  void StopTransitioningLoop() { _playTransitioningLoop = false; }

 private:
  // One of the mixer's parameters, between its values for 0 and for 1.
  struct Parameter {
    const char* name;
    float low, high, target, current;
    void Set(const MusicPlayer& player, float value, bool now);
    void Step(const MusicPlayer& player, float most);
    void Write(const MusicPlayer& player) const;
  };
  static void ClearRefs();
  void ApplyMusicSwitch();
  const MusicLoop* GetMusicSource() const;
  MusicLoop& FreeLoop();
  void RunTransitioningLoop();
  void StartWhenLoaded();
  void Step(MusicLoop& loop);

  engine::Ref<engine::AudioMixer> audioMixer;
  engine::Ref<engine::AudioGroup> mixerGroup;
  std::vector<Clip> doorTransitioningLoop;

  std::vector<MusicLoop> _currentMusicLoops;
  engine::Ref<Toolkit::AudioMarkerData> _audioMarkerData;
  Parameter lowpass_{"lowpassfreq", 0, 22000, 1, 1}, highpass_{"highpassfreq", 0, 22000, 0, 0},
      reverb_{"reverb", -10000, 2000, 0, 0};
  bool _isReadyToPlayTracksInSync = true;
  float _volumeSmoothSpeed = 10, _currentMusicLevelMultiplier = 1;

  engine::Ref<engine::AudioSource> _transitionLoopAudioSource;
  size_t _doorTransitioningLoopIndex = 0;
  bool _playTransitioningLoop = false, _transitionLoopFastFadeOut = false;
  float _transitioningLoopVolume = 0;
};

}  // namespace Creakhall
