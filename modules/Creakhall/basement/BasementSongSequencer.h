#pragma once
// The basement's music. A song is a handful of loops that run together, each as loud as the monster's parts
// want it; a spin of the brain leads to the next song. Where the loops are is the clock for all that dances.
#include "engine/animation/Curve.h"
#include "modules/Creakhall/basement/InstrumentTracks.h"
#include "toolkit/loop/MasterBehaviour.h"
#include "toolkit/sound/SABase.h"

namespace Creakhall {

class InteractionInstrumentSpin;

// Shown for some bars, then the next one.
struct BeatProgressionEffect {
  engine::Curve effectCurve{"0:1 0.5:0.2 1:1"};  // how bright the stars are, over a pulse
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
  float ambienceHueOffset = 0, effectMaterial02AlphaMultiplier = 0.5f;
  engine::Color startColor{1, 1, 1, 1};
  std::vector<BeatProgressionEffect> progressionEffectPatterns;  // at least one
};

// What a track plays in a song, and where its beats are.
struct TrackSwitcherObject {
  engine::Ref<InstrumentTrackObject> trackObject;
  engine::Ref<engine::AudioClip> switchClip;
  engine::Ref<Toolkit::AudioMarkerData> audioMarkerData;
  void Fields(engine::FieldVisitor& f);
  void Switch() const;
};

class TrackSwitcherBundle : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("trackSwitcherObjects", trackSwitcherObjects), f("starPattern01", starPattern01);
  }
  void PreloadAll() const;
  void UnloadAllBut(const TrackSwitcherBundle& next) const;  // what both play stays
  void SwitchAll() const;
  bool IsLoaded() const;
  std::vector<TrackSwitcherObject> trackSwitcherObjects;
  engine::Ref<SongProgressionEffectObject> starPattern01;
};

class BasementSongSequencer : public Toolkit::MasterBehaviour {
 public:
  using Track = engine::Ref<InstrumentTrackObject>;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Unsetup() override;
  void LateTick() override;

  void HaltTrack();  // runs down, as somebody leaves

  const Track& BeatTrack() const { return beatTrack; }
  float GetMasterPitch() const { return pitchTrack->Get(InstrumentValueType::MasterPitch); }
  float GetBeat() const;  // how many since the song began, with their fractions
  float GetBeatsPerMinute() const { return bpm_; }
  int GetCurrentTrack() const { return currentTrackBundle; }
  const TrackSwitcherBundle& GetSong() const {
    return *trackBundles[static_cast<size_t>(currentTrackBundle)];
  }
  int ClampedTrackBundleIndex(int index) const;

  engine::Event<const TrackSwitcherBundle&> OnStartSwitch;  // the next one
  engine::Event<> OnEndSwitch;

 private:
  void PlayTracks(float playHead);
  void PutOn(const TrackSwitcherBundle& song);
  void FollowIntro(float seconds);
  void RunDown(float seconds);
  void TryStart();
  void StartSwitch();
  void TryEndSwitch();
  void FollowSwitch(float seconds);

  std::vector<Track> tracks;  // in the order in which they are told how to sound
  Track beatTrack, pitchTrack, transitionTrackObject;
  std::vector<engine::Ref<TrackSwitcherBundle>> trackBundles;
  int currentTrackBundle = 0;
  engine::Ref<engine::AudioMixer> audioMixer;
  float startMixerVolume = -0.1f;                                     // dB
  engine::Curve introLowpassCurve = engine::Curve::Ease(700, 22000);  // Hz, over the second after it wakes
  engine::Ref<InteractionInstrumentSpin> spinSwitch;
  engine::Ref<Toolkit::SAEffect> transitionSoundEffect;
  float transitionVolumeFadeOutTime = 1;
  bool setAudioTimeAsPreviousBundle = false;

  float introLowpassT_ = 0, transitionVolume_ = 0, masterPitchOnExitCall_ = 1, masterLowpassOnExitCall_ = 0,
        masterVolumeOnExitCall_ = 0, bpm_ = 120;
  bool isReadyToStart_ = false, isTransitioning_ = false, isReadyToPlayNext_ = true, haltTrack_ = false;
  int switchDirection_ = 1;
};

}  // namespace Creakhall
