#pragma once
// The basement's music. A song is a handful of loops that run together, each as loud as the monster's parts
// want it; a spin of the brain leads to the next song. Where the loops are is the clock for all that dances.
#include "engine/animation/Curve.h"
#include "engine/audio/AudioMixer.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Event.h"
#include "toolkit/loop/MasterBehaviour.h"

namespace Creakhall {

class InteractionInstrumentSpin;

// Shown for some bars, then the next one.
struct BeatProgressionEffect {
  engine::Curve effectCurve{"0:1 0.5:0.2 1:1"};  // how large the stars are, over a pulse
  engine::Curve ambienceHueOffsetCurve{"0"};     // added to the song's
  engine::Color targetColor{1, 1, 1, 1};
  float effectSpeed = 1;  // pulses a bar
  int cyclesUntilNext = 4;
  void Fields(engine::FieldVisitor& f);
};

// A song's light.
class SongProgressionEffectObject : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override;
  float ambienceHueOffset = 0;
  engine::Color startColor{1, 1, 1, 1};
  std::vector<BeatProgressionEffect> progressionEffectPatterns;  // at least one
};

// The loops of a song, in this order and all of the same length.
enum class BasementTrack : size_t { Beat, LeftEar, RightEar, LeftEye, RightEye };

class TrackSwitcherBundle : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("clips", clips), f("bpm", bpm), f("starPattern01", starPattern01);
  }
  void PreloadAll() const;
  void UnloadAll() const;
  bool IsLoaded() const;
  std::vector<engine::Ref<engine::AudioClip>> clips;
  float bpm = 120;
  engine::Ref<SongProgressionEffectObject> starPattern01;
};

class BasementSongSequencer : public Toolkit::MasterBehaviour {
 public:
  using Clip = engine::Ref<engine::AudioClip>;
  using Source = engine::Ref<engine::AudioSource>;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void LateTick() override;

  Source AddSource(const Clip& clip, bool loop);  // silent, and through the song's effects
  void SetAudioVolume(BasementTrack track, float volume);
  void SetMasterPitch(float pitch) { _masterPitch = pitch; }
  void SetFlangeDepth(float depth) { _flangeDepth = depth; }
  void SetMuffle(float amount) { _muffle = amount; }  // 0..1
  void HaltTrack() { _haltTrack = true; }             // runs down, as somebody leaves

  float GetMasterPitch() const { return _masterPitch; }
  float GetBeat() const { return beat_; }  // how many since the song began, with their fractions
  int GetCurrentTrack() const { return currentTrackBundle; }
  const TrackSwitcherBundle& GetSong() const {
    return *trackBundles[static_cast<size_t>(currentTrackBundle)];
  }
  static int Wrapped(int index, int count) { return index > count - 1 ? 0 : index < 0 ? count - 1 : index; }

  engine::Event<> OnBeat;
  engine::Event<const TrackSwitcherBundle&> OnStartSwitch;  // the next one
  engine::Event<> OnEndSwitch;

 private:
  void PutOn(const TrackSwitcherBundle& song);
  void Play(float playHead);
  void FollowBeat();
  void SetMixer(float seconds);
  void TryStart();
  void Whirl(const InteractionInstrumentSpin& spin);
  void EndWhirl(InteractionInstrumentSpin& spin);

  std::vector<engine::Ref<TrackSwitcherBundle>> trackBundles;
  engine::Ref<engine::AudioMixer> audioMixer;
  engine::Ref<engine::AudioGroup> mixerGroup;
  engine::Curve introLowpassCurve = engine::Curve::Ease(700, 22000);  // over the second after it wakes
  Clip transitionClip;
  int currentTrackBundle = 0;

  std::vector<Source> sources_;
  Source _transitionSource;
  float _masterPitch = 1, _flangeDepth = 0, _muffle = 0, _introLowpassT = 0, _transitionVolume = 0;
  float _exitT = 0, beat_ = 0;
  int nextTrackBundle_ = 0;
  bool _isReadyToStart = false, _isTransitioning = false, _haltTrack = false;
};

}  // namespace Creakhall
