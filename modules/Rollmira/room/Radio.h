#pragma once
// The radio on the counter. A tap tunes it to the next station; one of them is silent. Its speaker goes with
// the beat. Without music it isn't there.
#include "engine/particles/ParticleSystem.h"
#include "modules/Rollmira/tools/ToolGUI.h"
#include "toolkit/sound/AudioMarkerData.h"

namespace Rollmira {

struct MusicItem {
  engine::Ref<engine::AudioClip> clip;  // none: silence
  engine::Ref<Toolkit::AudioMarkerData> markerData;
  void Fields(engine::FieldVisitor& f) { f("clip", clip), f("markerData", markerData); }
  void MarkBeats() const;  // by the tempo, where no beats are written
};

class MusicList {
 public:
  void Fields(engine::FieldVisitor& f) { f("music", music); }
  const MusicItem* GetNext();  // none in an empty list
  const MusicItem* GetCurrent();
  void PreloadNext() const;
  int GetCurrentIndex() const { return currentListIndex_; }
  int GetListCount() const { return static_cast<int>(music.size()); }
  bool IsCurrentIndexSilent() const { return currentIndexIsSilent_; }

 private:
  std::vector<MusicItem> music;
  int currentListIndex_ = -1;
  bool currentIndexIsSilent_ = false;
};

class RadioGUI final : public ToolGUI {
 public:
  using Place = engine::Ref<engine::SceneObject>;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void Unsetup() override { ListenToBeat(false); }
  void OnPause(bool paused) override;
  void PressOnToolGUI(STTouch* touch) override;

 private:
  void PlayNextRadioStation();
  void PlayAudioClip(const MusicItem* musicItem);
  void SetFromToFrequencyPositions();
  void UpdateAudioState();
  void OnMusicBeat();
  void OnStationSelect();
  void ListenToBeat(bool listen);
  void ChangeRadioStationTick();
  void TouchTick();
  void OnBeatTick();
  void PlayInteractionAnimation(const char* clip, bool queueIdle);
  engine::Ref<engine::Animation> animationRef;
  float idleAnimationStartingTime = 0.5f;  // a share of the clip
  Place radioGroup, speakerTransform, channelTransform, wheelSideTransform, wheelFrontTransform;
  engine::Ref<engine::ParticleSystem> noteParticles;
  MusicList musicList;
  engine::Vector2 stationMinMax{-0.2f, 0.2f};  // of the needle, from its home
  engine::Vector2 volumeMinMax{0, -150};       // of the knob: silent, playing
  engine::Vector3 speakerOnBeatScale{1.1f, 1.1f, 1.1f}, initSpeakerScale_, initChannelLocalPos_;
  engine::Ref<Toolkit::AudioMarkerData> markers_;
  engine::Listening heard_;
  engine::Ref<STTouch> touch_;
  struct FromTo {
    float from = 0, to = 0, now = 0;
    void Aim(float target) { from = now, to = target; }
    void At(float share) { now = from + (to - from) * share; }
  } needle_, frequencyKnob_, volumeKnob_;
  float changingStationT_ = 0, onBeatT_ = 9, timeLastEmitted_ = 0, timeChangedSong_ = 0;
  size_t onBeatCurve_ = 0;
  bool touchOnCollider_ = false;
};

}  // namespace Rollmira
