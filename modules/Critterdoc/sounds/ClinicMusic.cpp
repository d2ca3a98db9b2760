/*
 * Chooses, starts and fades the clinic's music on three sources: one for the loop, one for the
 * intro and one for jingle and alarm. Choose or ChooseSnore only set what comes next; FadeIn
 * starts it through the routine FadeInMusic. Fades run under fixed names, and StopFades ends them
 * before a new one starts, as they move the same volumes. The parents' switch is kept in
 * music_enabled_ and renewed when PauseHandler calls.
 */
#include "modules/Critterdoc/sounds/ClinicMusic.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "modules/Critterdoc/sounds/PauseHandler.h"
#include "toolkit/sound/MusicSwitch.h"

using namespace engine;

namespace Critterdoc {

void ClinicMusic::Fields(FieldVisitor& f) {
  f("Music_SoundSource", Music_SoundSource), f("Music_Intro_SoundSource", Music_Intro_SoundSource),
      f("Music_JingleSource", Music_JingleSource), f("WaitingRoomMusic", WaitingRoomMusic),
      f("MinigameMusic", MinigameMusic), f("MinigameMusicIntro", MinigameMusicIntro), f("Jingle", Jingle),
      f("WakerKlocken", WakerKlocken), f("Snore", Snore), f("musicMinVolume", musicMinVolume),
      f("musicMaxVolume", musicMaxVolume);
}

void ClinicMusic::OnEnable() {
  heard_.To(PauseHandler::MusicSettingChangeCallback, this, &ClinicMusic::ChangeMusicSetting);
}

void ClinicMusic::Begin(CurrentLevelType level) {
  music_enabled_ = Toolkit::IsMusicOn();
  Choose(level);
  // Choose may have asked for an intro; the first start of a visit goes without.
  introMusic_ = false;
  if (music_enabled_) FadeIn(2.5f);
}

void ClinicMusic::Choose(CurrentLevelType level) {
  level_ = level;
  introMusic_ = level != CurrentLevelType::CharacterSelect;
  NextMusic = level == CurrentLevelType::Feeding || level == CurrentLevelType::Heal ? MinigameMusic
                                                                                    : WaitingRoomMusic;
}

// --- Starting and stopping

void ClinicMusic::StopFades() {
  StopRoutine("FadeInMusic");
  StopRoutine("FadeOutMusic");
}

void ClinicMusic::FadeIn(float fadeTime) {
  bool isSnore = NextMusic == Snore;
  // The snore sounds even with the music switched off.
  if (!music_enabled_ && !isSnore) return;
  StopFades();
  StartRoutine(FadeInMusic(fadeTime), "FadeInMusic");
}

void ClinicMusic::SetMusicFade(bool fadeIn, float fadeTime) {
  // Fading in goes by the kind chosen last, fading out by the one Game_Controller holds now.
  CurrentLevelType here = fadeIn ? level_ : Game_Controller::curLevelType;
  if (here != CurrentLevelType::CharacterSelect && !forceMusicFade) return;
  if (fadeIn) return FadeIn(fadeTime);
  if (!music_enabled_) return;
  StopFades();
  StartRoutine(FadeOutMusic(fadeTime), "FadeOutMusic");
}

Routine ClinicMusic::FadeInMusic(float fadeTime) {
  Music_SoundSource->Stop();
  // Only a start without intro rises from 0. The snore begins at full volume, and a loop after its
  // intro at the intro's volume.
  bool fades = !introMusic_ && NextMusic != Snore;
  Music_SoundSource->SetVolume(fades ? 0 : NextMusic == Snore ? 1 : musicMinVolume);
  if (introMusic_) {
    Music_Intro_SoundSource->SetVolume(musicMinVolume);
    Say(Music_Intro_SoundSource, MinigameMusicIntro);
    // Stopping the routine during this wait also keeps the loop from starting.
    co_await Seconds(LengthOf(MinigameMusicIntro));
  }
  Music_SoundSource->SetLoop(true);
  Say(Music_SoundSource, NextMusic);
  if (NextMusic == MinigameMusic) Music_SoundSource->SetTime(LengthOf(MinigameMusic) * NextQuarter());
  if (fades) co_await MoveVolume(musicMinVolume, fadeTime);
}

// A treatment is shorter than its music: each begins at another quarter, so that all of it is heard.
float ClinicMusic::NextQuarter() {
  constexpr int kQuarters = 4;
  // Gives 0, 0.25, 0.5, 0.75 and then 0 again. It counts starts of MinigameMusic, so feeding and
  // switching the music on again move it along, too.
  return static_cast<float>(treatments_++ % kQuarters) / kQuarters;
}

Routine ClinicMusic::MoveVolume(float to, float seconds) {
  float from = Music_SoundSource->Volume(), introFrom = Music_Intro_SoundSource->Volume();
  for (float t = 0; t < 1;) {
    // With frames of 0.02 seconds a fade of one second takes about 50 steps. The cap at 1 makes
    // the last step land on the target, and the lower bound keeps a fade of 0 seconds from
    // dividing by zero.
    t = std::min(t + Time::DeltaTime() / std::max(seconds, 0.01f), 1.f);
    Music_SoundSource->SetVolume(Lerp(from, to, t));
    Music_Intro_SoundSource->SetVolume(Lerp(introFrom, to, t));
    co_await NextFrame();
  }
}
// The sources play on at volume 0; Silence is what stops them.
Routine ClinicMusic::FadeOutMusic(float fadeTime) { return MoveVolume(0, fadeTime); }

void ClinicMusic::Silence() {
  // First the routines, or a waiting FadeInMusic would start the loop after the stop.
  StopFades();
  Music_SoundSource->Stop();
  Music_Intro_SoundSource->Stop();
}
void ClinicMusic::StopAll() {
  Silence();
  Music_JingleSource->Stop();
}

// Back from the background parents may have changed their mind.
void ClinicMusic::ChangeMusicSetting() {
  bool isOn = Toolkit::IsMusicOn();
  // An unchanged switch must not start the music afresh.
  if (isOn == music_enabled_) return;
  music_enabled_ = isOn;
  if (Game_Controller::gameIsDone) return;  // everybody snores
  isOn ? FadeIn(1) : Silence();
}

// --- The jingle

constexpr float kQuiet = 0.15f;

Routine ClinicMusic::Dip(float seconds) {
  // Music that is already quieter would get louder on the way to kQuiet. The wait takes as long as
  // the fade, so the caller's timing holds.
  if (music_enabled_ && Music_SoundSource->Volume() > kQuiet)
    co_await MoveVolume(kQuiet, seconds);
  else
    co_await Seconds(seconds);
}
Routine ClinicMusic::Rise(float seconds) {
  if (music_enabled_)
    co_await MoveVolume(musicMinVolume, seconds);
  else
    co_await Seconds(seconds / 3);
}
// Jingle and alarm share a source, so one replaces the other. Neither asks for the music switch.
void ClinicMusic::PlayJingle() { Say(Music_JingleSource, Jingle); }
void ClinicMusic::PlayAlarm() { Say(Music_JingleSource, WakerKlocken); }

void ClinicMusic::SetRadio(float share) {
  // With volumes of 0.5 and 0.8 a share of 0.5 gives 0.65; shares outside 0 to 1 go beyond the
  // two.
  if (NextMusic != Snore) Music_SoundSource->SetVolume(LerpUnclamped(musicMinVolume, musicMaxVolume, share));
}

}  // namespace Critterdoc
