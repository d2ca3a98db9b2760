#pragma once
// The music of one visit, through all scenes: the radio of the waiting rooms, the intro and the loop of the
// treatments, the snore of the night. Parents may switch it off; the snore belongs to the game.
#include "modules/Critterdoc/game/Game_Controller.h"
#include "modules/Critterdoc/sounds/Sounds.h"

namespace Critterdoc {

class ClinicMusic : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnEnable() override;
  void OnDisable() override { heard_.End(); }
  void Begin(CurrentLevelType level);

  // The next start plays what belongs to this kind of scene.
  void Choose(CurrentLevelType level);
  void ChooseSnore() { NextMusic = Snore; }
  void SetMusicFade(bool fadeIn, float fadeTime);  // only around the waiting rooms, unless it is forced
  void FadeIn(float fadeTime);
  void Silence();
  void PlayJingle();
  void PlayAlarm();
  // Only while there is music: down before the jingle, and up again after it.
  engine::Routine Dip(float seconds);
  engine::Routine Rise(float seconds);
  void SetRadio(float share);  // how near the radio is
  void StopAll();

  bool forceMusicFade = false;

 private:
  engine::Routine FadeInMusic(float fadeTime);
  engine::Routine FadeOutMusic(float fadeTime);
  engine::Routine MoveVolume(float to, float seconds);
  void ChangeMusicSetting();
  void StopFades();
  float NextQuarter();

  engine::Ref<engine::AudioSource> Music_SoundSource, Music_Intro_SoundSource, Music_JingleSource;
  engine::Ref<engine::AudioClip> WaitingRoomMusic, MinigameMusic, MinigameMusicIntro, Jingle, WakerKlocken,
      Snore;
  float musicMinVolume = 0.5f, musicMaxVolume = 0.8f;
  engine::Ref<engine::AudioClip> NextMusic;
  CurrentLevelType level_ = CurrentLevelType::None;
  bool introMusic_ = false, music_enabled_ = false;
  int treatments_ = 0;
  engine::Listening heard_;
};

}  // namespace Critterdoc
