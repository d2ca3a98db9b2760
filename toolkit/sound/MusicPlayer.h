#pragma once
// A toy's music: a song's layers run together, each as loud as the scene wants it, through one filter for
// all. It goes on from scene to scene, is gone with the visit, and heeds what parents have chosen.
//
//   MusicPlayer::Instance()->CrossFadeTo(nightSong, 2);       // a song at a time
//
//   for (const auto& layer : layers) music->SetMusicTrack(layer, false);   // all begin together
//   music->GetMusicLoopWithAudioClip(drums)->volume = 0.5f;                // it glides there
#include <list>

#include "engine/audio/AudioMixer.h"
#include "engine/audio/AudioSource.h"
#include "toolkit/registry/SingleBehaviour.h"
#include "toolkit/sound/AudioMarkerData.h"

namespace Toolkit {

struct MusicLoop {
  engine::Ref<engine::AudioClip> clip;  // none: free for another one
  engine::Ref<engine::AudioSource> source;
  float volume = 0, pan = 0;  // where it is going
  float clipTime = 0;         // seconds into the clip at which it begins
  // Silent after so many seconds, and free for another clip then.
  void FadeOut(float seconds);

  float heard = 0;                       // its volume now, apart from a fade-out and the music switch
  float fadeOutTime = 1, fadeOutT = -1;  // below 0: it doesn't
};

class MusicPlayer : public SingleBehaviour<MusicPlayer, SinglePolicy::kHolderClears> {
 public:
  using Clip = engine::Ref<engine::AudioClip>;
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void OnPause(bool paused) override;  // parents may have changed their mind meanwhile

  // A layer more, silent until somebody gives it a volume. Those that aren't to play at once begin together,
  // when all are loaded. One that plays already goes on.
  MusicLoop& SetMusicTrack(const Clip& clip, bool playImmediately = false);
  // The only song from then on. With `keepsPosition` it goes on where the one before is, for tunes of the
  // same length.
  void CrossFadeTo(const Clip& clip, float seconds, bool keepsPosition = false);
  void FadeOutAndStopCurrentSong(float seconds);
  void StopCurrentSong(bool unloadAudioData = true);
  bool IsPlaying() const { return GetMusicSource() != nullptr; }
  bool IsAllTracksLoaded() const;
  float GetMusicTime() const;
  MusicLoop* GetMusicLoopWithAudioClip(const Clip& clip);  // null when it isn't there

  // Shares of the whole; cut-offs of all that can be heard. They glide there unless it is to be at once.
  void SetMasterVolume(float volume, float smoothSpeed = 10);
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
  float GetCurrentLowpassCutoff() const { return lowpass_.current; }
  float GetCurrentHighpassCutoff() const { return highpass_.current; }
  // Told of the beats that the song passes.
  void SetAudioMarkerData(const engine::Ref<AudioMarkerData>& markerData);
  // 1, or next to nothing when parents want no music: layers go on unheard, and are still together later.
  float SwitchVolume() const { return currentMusicLevelMultiplier_; }
  // Until the toy comes back from the background.
  void DebugSetMusicVolume(float level) { currentMusicLevelMultiplier_ = level; }

 private:
  // One of the mixer's parameters, between its values for 0 and for 1.
  struct Parameter {
    const char* name;
    float low, high, target, current;
    void Set(const MusicPlayer& player, float value, bool now);
    void Step(const MusicPlayer& player, float most);
    void Write(const MusicPlayer& player) const;
  };
  void ApplyMusicSwitch();
  const MusicLoop* GetMusicSource() const;
  MusicLoop& FreeLoop();
  void Free(MusicLoop& loop, bool unloadAudioData);
  void StartWhenLoaded();
  void Start(const MusicLoop& loop);
  void Step(MusicLoop& loop);

  engine::Ref<engine::AudioMixer> audioMixer;  // with "lowpassfreq", "highpassfreq" and "reverb"
  engine::Ref<engine::AudioGroup> mixerGroup;
  bool staysForVisit = true;  // else it goes with its scene
  Clip song;                  // plays from the start
  float songVolume = 1;

  std::list<MusicLoop> currentMusicLoops_;
  engine::Ref<AudioMarkerData> audioMarkerData_;
  Parameter lowpass_{"lowpassfreq", 0, 22000, 1, 1}, highpass_{"highpassfreq", 0, 22000, 0, 0},
      reverb_{"reverb", -10000, 2000, 0, 0};
  bool isReadyToPlayTracksInSync_ = true;
  float volumeSmoothSpeed_ = 10, currentMusicLevelMultiplier_ = 1, masterVolume_ = 1;
};

}  // namespace Toolkit
