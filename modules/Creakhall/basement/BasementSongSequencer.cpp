/*
 * Plays a song as a set of tracks started together at one play head, and exchanges it when the
 * brain is spun. Setup puts the first song on, and LateTick starts it once its clips are loaded. A
 * switch has two halves: StartSwitch loads the next song and tells the monster, and TryEndSwitch
 * puts it on after the spin, when it is loaded. HaltTrack lets the master sound run down.
 */
#include "modules/Creakhall/basement/BasementSongSequencer.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "modules/Creakhall/basement/Basement.h"
#include "modules/Creakhall/basement/Brain.h"
#include "modules/Creakhall/game/LevelManager.h"
#include "modules/Creakhall/game/Tracking.h"
#include "modules/Creakhall/saves/Achievements.h"
#include "modules/Creakhall/sounds/MusicPlayer.h"

using namespace engine;

namespace Creakhall {

// --- Songs

void BeatProgressionEffect::Fields(FieldVisitor& f) {
  f("effectCurve", effectCurve), f("ambienceHueOffsetCurve", ambienceHueOffsetCurve);
  f("targetColor", targetColor), f("effectSpeed", effectSpeed), f("cyclesUntilNext", cyclesUntilNext);
}

void SongProgressionEffectObject::Fields(FieldVisitor& f) {
  f("ambienceHueOffset", ambienceHueOffset), f("startColor", startColor);
  f("effectMaterial02AlphaMultiplier", effectMaterial02AlphaMultiplier);
  f("progressionEffectPatterns", progressionEffectPatterns);
}

void TrackSwitcherObject::Fields(FieldVisitor& f) {
  f("trackObject", trackObject), f("switchClip", switchClip), f("audioMarkerData", audioMarkerData);
}

void TrackSwitcherObject::Switch() const {
  trackObject->audioSource->SetClip(switchClip);
  trackObject->SetMarkers(audioMarkerData);
}

// Only asks for the clips; IsLoaded tells when they are there.
void TrackSwitcherBundle::PreloadAll() const {
  for (const TrackSwitcherObject& one : trackSwitcherObjects) one.switchClip->LoadData();
}

// To be called after the next song is put on, so that no track still has a clip that goes. From A
// and B to B and C, only A is unloaded.
void TrackSwitcherBundle::UnloadAllBut(const TrackSwitcherBundle& next) const {
  for (const TrackSwitcherObject& one : trackSwitcherObjects)
    if (std::ranges::find(next.trackSwitcherObjects, one.switchClip, &TrackSwitcherObject::switchClip) ==
        next.trackSwitcherObjects.end())
      one.switchClip->UnloadData();
}

void TrackSwitcherBundle::SwitchAll() const {
  for (const TrackSwitcherObject& one : trackSwitcherObjects) one.Switch();
}

bool TrackSwitcherBundle::IsLoaded() const {
  return std::ranges::all_of(trackSwitcherObjects, [](const TrackSwitcherObject& one) {
    return one.switchClip->State() == AudioClip::LoadState::kLoaded;
  });
}

// --- The sequencer

void BasementSongSequencer::Fields(FieldVisitor& f) {
  f("tracks", tracks), f("beatTrack", beatTrack), f("pitchTrack", pitchTrack);
  f("transitionTrackObject", transitionTrackObject), f("trackBundles", trackBundles);
  f("currentTrackBundle", currentTrackBundle), f("audioMixer", audioMixer);
  f("startMixerVolume", startMixerVolume), f("introLowpassCurve", introLowpassCurve);
  f("spinSwitch", spinSwitch), f("transitionSoundEffect", transitionSoundEffect);
  f("transitionVolumeFadeOutTime", transitionVolumeFadeOutTime);
  f("setAudioTimeAsPreviousBundle", setAudioTimeAsPreviousBundle);
}

void BasementSongSequencer::Setup() {
  // Comes before PutOn, which sets the clips on the tracks' audio sources.
  for (const Track& track : tracks) track->Prepare(Owner());
  beatTrack->Set(InstrumentValueType::Volume, 1);
  GetSong().PreloadAll();
  PutOn(GetSong());
  audioMixer->SetFloat("MasterVolume", startMixerVolume);
}

void BasementSongSequencer::Unsetup() {
  for (const Track& track : tracks) {
    track->SetMarkers(nullptr);
    track->audioSource = nullptr;
  }
}

void BasementSongSequencer::PutOn(const TrackSwitcherBundle& song) {
  song.SwitchAll();
  // The tempo comes from the beat track's markers. A song without them keeps the tempo before it,
  // at first 120.
  for (const TrackSwitcherObject& one : song.trackSwitcherObjects)
    if (one.trackObject == beatTrack && one.audioMarkerData) bpm_ = one.audioMarkerData->bpm;
}

void BasementSongSequencer::PlayTracks(float playHead) {
  for (const Track& track : tracks) track->Play(playHead);
}

float BasementSongSequencer::GetBeat() const {
  // At 120 beats a minute, 3.5 s into the clip is beat 7. Without a source it is 0.
  return beatTrack->audioSource ? beatTrack->audioSource->Time() * bpm_ / 60 : 0;
}

// Goes round at both ends: with four songs, 4 becomes 0 and -1 becomes 3.
int BasementSongSequencer::ClampedTrackBundleIndex(int index) const {
  const int last = static_cast<int>(trackBundles.size()) - 1;
  return index > last ? 0 : index < 0 ? last : index;
}

void BasementSongSequencer::LateTick() {
  const float seconds = Time::DeltaTime();
  if (isReadyToStart_)
    for (const Track& track : tracks) {
      track->PlayMarkers();
      track->Apply(Game::IsMusicEnabled());
    }
  // One or the other, as both set the lowpass of the mixer.
  haltTrack_ ? RunDown(seconds) : FollowIntro(seconds);
  isReadyToStart_ ? FollowSwitch(seconds) : TryStart();
}

// As long as the monster sleeps, its song sounds as if through a wall.
void BasementSongSequencer::FollowIntro(float seconds) {
  // The sum below is capped at exactly 1, so this comparison is sure to hold in the end. By then
  // the open filter has been set, and the mixer is left alone.
  if (introLowpassT_ == 1) return;
  if (Basement::Instance()->basementMonster->monsterInteraction.instrumentsAreActive)
    introLowpassT_ = std::min(introLowpassT_ + seconds, 1.0f);
  audioMixer->SetFloat("MasterLowpass", introLowpassCurve(introLowpassT_));
}

// Notes how the music sounds now, so that RunDown sinks from there without a jump.
void BasementSongSequencer::HaltTrack() {
  haltTrack_ = true;
  masterPitchOnExitCall_ = GetMasterPitch();
  audioMixer->GetFloat("MasterLowpass", masterLowpassOnExitCall_);
  audioMixer->GetFloat("MasterVolume", masterVolumeOnExitCall_);
}

void BasementSongSequencer::RunDown(float seconds) {
  // From pitch 1 the lowest point comes after 0.95 s, from -0.1 dB silence after about 1 s; the
  // lowpass falls from 22000 to 540 Hz in a third of a second.
  masterPitchOnExitCall_ = std::max(0.05f, masterPitchOnExitCall_ - seconds);
  masterLowpassOnExitCall_ = std::max(540.0f, masterLowpassOnExitCall_ - 66000 * seconds);
  masterVolumeOnExitCall_ = std::max(-80.0f, masterVolumeOnExitCall_ - 80 * seconds);
  audioMixer->SetFloat("MasterPitch", masterPitchOnExitCall_);
  audioMixer->SetFloat("MasterLowpass", masterLowpassOnExitCall_);
  audioMixer->SetFloat("MasterVolume", masterVolumeOnExitCall_);
}

// It goes on where the music of the house is.
void BasementSongSequencer::TryStart() {
  // Asked again each frame. Until the clips are there, the music of the house plays on, so there
  // is no gap.
  if (!GetSong().IsLoaded()) return;
  float playHead = 0;
  if (Ref<MusicPlayer> music = MusicPlayer::Instance(); music && music->IsPlaying()) {
    playHead = music->GetMusicTime();
    music->StopCurrentSong(false);
  }
  PlayTracks(playHead);
  isReadyToStart_ = true;
}

// --- From song to song

void BasementSongSequencer::FollowSwitch(float seconds) {
  if (spinSwitch->IsSpinning()) {
    transitionVolume_ = spinSwitch->GetCurrentSpinTime();
    // The spin lasts many frames, but the flag lets only the first one start a switch.
    if (!std::exchange(isTransitioning_, true)) StartSwitch();
  } else if (isTransitioning_ || transitionVolume_ > 0) {
    if (!isReadyToPlayNext_) TryEndSwitch();
    // While the next song isn't ready, the transition sound keeps its volume and covers the wait.
    if (!isReadyToPlayNext_) return;
    // Kept unclamped: a spin time of 3 with a fade of 1 s sounds at full volume for 2 s more and
    // then fades.
    transitionVolume_ = std::max(0.0f, transitionVolume_ - seconds / transitionVolumeFadeOutTime);
  }
  transitionTrackObject->Set(InstrumentValueType::Volume, Clamp01(transitionVolume_));
}

void BasementSongSequencer::StartSwitch() {
  switchDirection_ = spinSwitch->GetSpinDirection();
  isReadyToPlayNext_ = false;
  // TryEndSwitch works out the same number again, so currentTrackBundle and switchDirection_ must
  // not change between the two.
  const int next = ClampedTrackBundleIndex(currentTrackBundle + switchDirection_);
  const TrackSwitcherBundle& song = *trackBundles[static_cast<size_t>(next)];
  song.PreloadAll();
  AudioManager::PlayEffect(transitionSoundEffect);
  BasementMonster& monster = *Basement::Instance()->basementMonster;
  monster.monsterAnimation.SpinBrainReaction(next);
  monster.monsterInteraction.BrainReset();
  OnStartSwitch(song);
}

void BasementSongSequencer::TryEndSwitch() {
  const int next = ClampedTrackBundleIndex(currentTrackBundle + switchDirection_);
  const TrackSwitcherBundle &before = GetSong(), &song = *trackBundles[static_cast<size_t>(next)];
  if (!song.IsLoaded() || LevelManager::Instance()->IsTransitioning()) return;
  // Read before PutOn exchanges the clip, as it is the old song's place that is wanted.
  const float playHead = setAudioTimeAsPreviousBundle ? beatTrack->audioSource->Time() : 0;
  PutOn(song);
  before.UnloadAllBut(song);
  currentTrackBundle = next;
  PlayTracks(playHead);
  isTransitioning_ = false;
  isReadyToPlayNext_ = true;
  spinSwitch->canSpin = true;
  Log::Info("[Basement] Song " + std::to_string(currentTrackBundle));
  Tracking::OnBasementTrackChange(next);
  Tracking::CatchTouches("Brain Switch");
  Achievements::SetAchievementCompleted(Achievements::AchievementsList::trackSwitch);
  // Comes last, so that listeners already get the new song from GetSong and the brain can be spun
  // again.
  OnEndSwitch();
}

}  // namespace Creakhall
